/*
 * Shows one reward as an icon, as a character's piece or token, or as a whole portrait, depending
 * on its currency. `Set` keeps the two ids, which both the picture and a later tap read, and then
 * draws picture and count. The state that the template gives the back plate is noted before
 * anything changes it, because an ordinary icon brings it back. `PlayAnimation` leads through
 * `Appear` to `PlayFx`, and the next `Set` switches the effects off again.
 */
#include "game/ui/widgets/UICommonRewardSlot.h"

#include "engine/anim/Animator.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/LogManager.h"
#include "game/core/messages/GoodsMessages.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"

namespace {

// An index of -1 or one past the end shows nothing, so callers need no check of their own.
void ShowEffect(const List<Ref<GameObject>>& effects, int index) {
    if (effects.HasIndex(index) && effects[index]) effects[index]->SetActive(true);
}

} // namespace

void UICommonRewardSlot::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    NoteBackOfTemplate();
    if (Init) Set(CurrencyID, ItemID, CountValue);
    if (Animator) Animator->SetEnabled(false);
}

void UICommonRewardSlot::OnDisable() {
    Tween::StopAllOf(GetGameObject());
}

void UICommonRewardSlot::OnClickImpl() {
    if (_currecyID == ID_Currency::Booster) return;
    const auto reward = New<Msg_ItemInfo>();
    reward->CurrentcyID = _currecyID;
    reward->ItemID = _itemID;
    OpenPopup(WindowUIName::ItemInfo, {{MessageID::Call_ItemInfo_Info, reward}}, Timing::AtOnce);
}

void UICommonRewardSlot::Set(int currecyID, int itemID, int count, bool countZeroVisible, bool countBelowOneVisible) {
    // `ShowPicture` reads `_backEnable` without asking whether it has a value, and this may run
    // before `AwakeImpl`.
    NoteBackOfTemplate();
    // A slot that is used again would otherwise keep the glow of its last reward.
    HideFx();
    _currecyID = currecyID;
    _itemID = itemID;
    ShowPicture();
    ShowCount(count, countZeroVisible, countBelowOneVisible);
}

void UICommonRewardSlot::ShowPicture() {
    // All three start hidden and a branch shows its own, so a character missing from the table
    // leaves no picture of the previous reward behind.
    Icon->GetGameObject()->SetActive(false);
    ZovuryeImage->GetGameObject()->SetActive(false);
    CharacterSlot->GetGameObject()->SetActive(false);

    switch (_currecyID) {
    case ID_Currency::ZovurariPiece:
    case ID_Currency::ZovurariAvatar: return ShowCharacterGood();
    case ID_Currency::Zovurari:
        if (const auto character = Table_Manager::Instance()->GetData<Table_Character>(_itemID)) {
            CharacterSlot->GetGameObject()->SetActive(true);
            // This form of `Set` passes 0 for level, awakening and rebirths, so the portrait tells
            // just the grade.
            CharacterSlot->Set(character->grade, character->image_key);
        }
        break;
    // Brings back a plate that a piece or token has hidden, or that `SetBack` has changed for a
    // while.
    default: SetBack(*_backEnable); ShowSprite(Icon, GameUtil::GetRewardSprite(_currecyID, _itemID));
    }
}

void UICommonRewardSlot::ShowCharacterGood() {
    SetBack(false);
    const auto character = Table_Manager::Instance()->GetData<Table_Character>(_itemID);
    if (!character) return;
    ZovuryeImage->GetGameObject()->SetActive(true);
    ZovuryeImage->Sprite = _currecyID == ID_Currency::ZovurariPiece
                               ? ResourceLoad::GetZovurariPieceImage(character->image_key)
                               : ResourceLoad::GetZovurariTokenImage(character->image_key);
    ZovuryeImageGrade->Sprite = SpriteOfStep(Sprites_Grade, character->grade);
}

void UICommonRewardSlot::ShowCount(int count, bool countZeroVisible, bool countBelowOneVisible) {
    // With both flags on, 0 is written in red and 5 in white. With the defaults 0 leaves the text
    // empty and 1 is shown. With `countBelowOneVisible` off, 1 is still written, but its label is
    // disabled.
    const bool lacking = count == 0 && countZeroVisible;
    Count->SetText(count > 0 || lacking ? GameUtil::ToNumberText(count) : "");
    Count->SetColor(lacking ? Color::Red : Color::White);
    Count->SetEnabled(count > 1 || countBelowOneVisible);
}

void UICommonRewardSlot::NoteBackOfTemplate() {
    // The first call alone counts; a later one could take a plate that has been switched since for
    // the template's choice.
    if (!_backEnable) _backEnable = Back->IsActive();
}

void UICommonRewardSlot::SetEnableBack(bool enable) {
    _backEnable = enable;
    SetBack(enable);
}

void UICommonRewardSlot::SetBack(bool enable) {
    // This may be the first call of all, and the next line overwrites the template's state.
    NoteBackOfTemplate();
    Back->SetActive(enable);
}

void UICommonRewardSlot::SetEnable(bool isEnable) {
    // Overrides the colour from `ShowCount`, so even a red 0 turns white or grey until the next
    // `Set`.
    Icon->SetColor(isEnable ? Color::White : Color::Grey);
    Count->SetColor(isEnable ? Color::White : Color::Grey);
}

void UICommonRewardSlot::PlayAnimation(int delayIndex, Type_FxGrade grade) {
    // Comes first: should this be what sets the slot up, `AwakeImpl` disables the animator now and
    // not after `Appear` has enabled it.
    GetGameObject()->SetActive(true);
    if (!Animator) return;
    // A wait left from an earlier call would make the slot appear a second time.
    _appearance.Stop();
    // Index 0 appears within this call, while index 3 stays hidden for three delays of the real
    // clock.
    if (delayIndex < 1) return Appear(grade);
    Window->SetActive(false);
    _appearance =
        After(this, delayIndex * GameDefine::Animation_Reward_ShowDelay, Clock::Real, [this, grade] { Appear(grade); });
}

void UICommonRewardSlot::Appear(Type_FxGrade grade) {
    Window->SetActive(true);
    Animator->SetEnabled(true);
    // One that is already under way has to start over, or a repeated appearance would begin in the
    // middle.
    if (Animator->IsRunning()) Animator->Restart();
    PlayFx(grade);
}

void UICommonRewardSlot::PlayFx(Type_FxGrade grade) {
    if (Fxs.IsEmpty() || !FxDim) return;
    FxDim->SetActive(true);
    SendMessage(MessageID::Call_Audio_PlayFX, Audio::ui_effect_get);
    // `Noraml` gives index 0 and `Epic` gives 2. `None` gives -1, so it borrows the first burst
    // but gets no glow.
    const int strength = static_cast<int>(grade) - 1;
    ShowEffect(Fxs, grade == Type_FxGrade::None ? 0 : strength);
    ShowEffect(AfterFxs, strength);
}

void UICommonRewardSlot::HideFx() {
    if (FxDim) FxDim->SetActive(false);
    for (const List<Ref<GameObject>>& effects : {Fxs, AfterFxs})
        for (const Ref<GameObject>& effect : effects)
            if (effect) effect->SetActive(false);
}

void UICommonRewardSlot::EnableRewardFX(bool isEnable) {
    // The marker is made at the first request and then kept, so later calls merely switch it.
    // Switching off one that was never made does nothing.
    if (isEnable && !_fxRewardGet && FxRewardGetObject) _fxRewardGet = Instantiate(FxRewardGetObject, GetGameObject());
    if (_fxRewardGet) _fxRewardGet->SetActive(isEnable);
    else if (isEnable) LogManager::LogError("EnableRewardFX NULL!!");
}
