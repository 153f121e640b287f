/*
 * Writes costs and counts into labels and marks by colour or sprite what the player cannot afford.
 * The material labels all end in Write, which picks between the label's own colour and the one for
 * a shortage or a spent counter.
 */
#include "game/ui/widgets/CostLabels.h"

#include "engine/scene/GameObject.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/ui/dialogs/Dialogs.h"

namespace {

constexpr Color Lacking = Color::Red;
constexpr Color Exhausted = {0.2745f, 0.2745f, 0.2745f, 1};

String Ratio(int part, int whole) {
    return GameUtil::ToNumberText(part) + "/" + GameUtil::ToNumberText(whole);
}

} // namespace

bool CheckMaterial(const Data_User& user, int itemID, int count) {
    if (user.GetItemCount(itemID) >= count) return true;
    ShowToast(Format(TextManager::GetText("ui_popup_lackmaterial"), GameUtil::GetRewardName(ID_Currency::Item, itemID)),
              Timing::AtOnce);
    return false;
}

void UIMaterialString::Set(int needCount) {
    Write(GameUtil::ToNumberText(needCount), needCount > 0, Lacking);
}

// Note the order: a need of 5 and a possession of 3 gives "3/5", in red.
void UIMaterialString::Set(int needCount, int possessionCount) {
    Write(Ratio(possessionCount, needCount), possessionCount >= needCount, Lacking);
}

void UIMaterialString::SetCost(int needCount, int currentCost) {
    Write(GameUtil::ToNumberText(needCount), currentCost >= needCount, Lacking);
}

// With a maximum of 5, a rising counter turns grey at "5/5" and a falling one at "0/5".
void UIMaterialString::SetCount(int maxCount, int currentCount, bool IsAsc) {
    Write(Ratio(currentCount, maxCount), IsAsc ? currentCount < maxCount : currentCount > 0, Exhausted);
}

void UIMaterialString::SetText(const String& text) {
    if (const Ref<Label> label = GetComponent<Label>()) label->SetText(text);
}

void UIMaterialString::OnCreate() {
    NoteColor();
}

// Notes the colour once only. A second time it could take the red or grey of an earlier writing
// for the label's own.
void UIMaterialString::NoteColor() {
    if (const Ref<Label> label = GetComponent<Label>(); label && !_originColor) _originColor = label->GetColor();
}

void UIMaterialString::Write(const String& text, bool isFine, Color otherwise) {
    const Ref<Label> label = GetComponent<Label>();
    if (!label) return;
    // A writing can come before OnCreate, and the colour must be known before it is overwritten
    // and read below.
    NoteColor();
    label->SetText(text);
    label->SetColor(isFine ? *_originColor : otherwise);
}

void UIMaterialImage::Set(bool enable) {
    GetComponent<Image>()->Sprite = Sprites[enable ? 0 : 1];
    if (TargetButton) TargetButton->SetEnabled(enable);
}

void UIMaterialImage::Set(int needCost, int standardCost) {
    Set(standardCost >= needCost);
}

// A usual cost of 0 stays as it is even during an event. Without a change the event's part is
// switched off and its label keeps the old text.
void UICommonEnterCost::SetCost(int defaultCost, int eventCost, bool isEvent) {
    const bool changed = isEvent && defaultCost != 0;
    DefaultCost->SetText(FormatValue(defaultCost));
    DefaultCost->SetColor(changed ? EventColor : Color::White);
    CostEvnet->SetActive(changed);
    if (changed) EventCost->SetText(FormatValue(eventCost));
}
