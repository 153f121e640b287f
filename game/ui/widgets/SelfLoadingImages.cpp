/*
 * Fills images by name, or hides those left without a picture. Two of the classes repeat their
 * check at creation, on enabling and on the first frame, so a name that is set late can still
 * count.
 */
#include "game/ui/widgets/SelfLoadingImages.h"

#include "engine/scene/GameObject.h"
#include "engine/ui/Image.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/ui/widgets/Pictures.h"

void UIResourceIcon::UpdateImage() {
    const Ref<Image> image = GetComponent<Image>();
    // A sprite that is there already is kept. After a failed load _loaded stays false, so the next
    // call tries again.
    if (_loaded || IconName.IsEmpty() || !image || image->Sprite) return;
    image->Sprite = ResourceLoad::GetIcon(IconName);
    _loaded = bool(image->Sprite);
}

void UIResourceIcon::OnCreate() {
    UpdateImage();
}

void UIResourceIcon::OnEnable() {
    UpdateImage();
}

void UIResourceIcon::OnFirstFrame() {
    UpdateImage();
}

void UIAssetBundleImage::UpdateImage() {
    const Ref<Image> image = GetComponent<Image>();
    // Loads nothing itself: a named image that has no sprite is switched off.
    if (!BackgroundName.IsEmpty() && image && !image->Sprite) GetGameObject()->SetActive(false);
}

void UIAssetBundleImage::OnCreate() {
    UpdateImage();
}

void UIAssetBundleImage::OnEnable() {
    UpdateImage();
}

void UIAssetBundleImage::OnFirstFrame() {
    UpdateImage();
}

void UIAssetBundleStoryImage::OnCreate() {
    if (const Ref<Image> image = GetComponent<Image>())
        ShowSprite(image, ResourceLoad::GetStoryBackgroundImage(BackgroundName));
}

void UICommonContentIcon::AwakeImpl() {
    UIBase::AwakeImpl();
    Icon->Sprite = ResourceLoad::GetIcon(GameUtil::GetContentIconName(ResourceType, KeyValue));
}
