/*
 * Reveals a list of characters one after another on animated cards. Set stores the list and
 * ShowCurrent shows the entry at `_curIndex`, or calls back when there is none left. A new
 * character first plays its entrance; OnFrame notices the end of it, clears IsNew and shows the
 * same entry again on its result card. From there OnClickSkip moves on by one, while
 * OnClickSkipOld first shortens the list. `_curAni` is null whenever no card is being shown, and
 * the input handlers check it before they touch the list.
 */
#include "game/screens/gacha/UICommonGachaCharacterProduction.h"

#include "engine/anim/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/scenes/InputEventController.h"
#include "game/screens/gacha/UICommonIntroductionCharacter.h"
#include "game/tables/CharacterTables.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

UICommonGachaCharacterProduction::CharInfo::CharInfo(const Ref<Table_Character>& charTable, bool isNew)
    : CharTable(charTable), IsNew(isNew) {}

void UICommonGachaCharacterProduction::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Event_UI_Hide);
    Button_SKip->Clicked.Add(this, &UICommonGachaCharacterProduction::OnClickSkip);
    Button_SkipOld->Clicked.Add(this, &UICommonGachaCharacterProduction::OnClickSkipOld);
}

void UICommonGachaCharacterProduction::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID != Event_UI_Hide || data.As<String>() != WindowUIName::GachaReward) return;
    GetGameObject()->SetActive(false);
    HideCards();
}

void UICommonGachaCharacterProduction::Set(const List<Ref<CharInfo>>& listChar, const IntroduceEndCallback& callback,
                                           bool IsGacha) {
    // Entries without a table row are dropped here, so the rest of the code can use CharTable
    // unchecked. If none remain, ShowCurrent calls back at once.
    _listChar = listChar.FindAll([](const Ref<CharInfo>& info) { return bool(info->CharTable); });
    _callback = callback;
    _isGacha = IsGacha;
    _isInit = false;
    _curIndex = 0;
    SkipOld->SetActive(false);
    ShowCurrent();
}

void UICommonGachaCharacterProduction::ShowCurrent() {
    // Stays null past the last character, where `_curIndex` is outside the list and OnFrame must
    // not read it.
    _curAni = nullptr;
    if (!_listChar.HasIndex(_curIndex)) {
        SkipOld->SetActive(false);
        InputEventController::Release(this);
        // Taken out before the call, so that a callback which calls Set again keeps its new
        // callback.
        return std::exchange(_callback, nullptr)();
    }

    InputEventController::HoldBackKey(this); // it would close the owner's screen, and end the reveal
    const Ref<CharInfo> info = _listChar[_curIndex];
    // Affiliations count from 1 and the lists from 0: affiliation 2 uses entry 1. Values outside
    // the lists fall to the first or last house.
    const int house = std::clamp(info->CharTable->affiliation - 1, 0, Animators_Result.Count() - 1);
    HideCards();
    _curAni = (info->IsNew ? Animators_New : Animators_Result)[house];
    _curAni->GetGameObject()->SetActive(true);
    // The same card may have played to its end for an earlier character, and OnFrame goes by its
    // normalised time.
    _curAni->Restart();
    SendMessage(Call_Audio_PlayGacha, info->IsNew ? Audio::ui_gacha_get_first : Audio::ui_gacha_get_base);

    const Ref<Sprite> background = ResourceLoad::GetStoryBackgroundImage(StoryBackgroundNames[house]);
    StoryBackground1[house]->Sprite = StoryBackground2[house]->Sprite = background;
    _curAni->GetComponentInParent<UICommonIntroductionCharacter>()->Set(info->CharTable);
    if (!info->IsNew) OfferSkipOld();
}

void UICommonGachaCharacterProduction::HideCards() {
    for (const List<Ref<Animator>>& cards : {Animators_New, Animators_Result})
        for (const Ref<Animator>& card : cards) card->GetGameObject()->SetActive(false);
}

void UICommonGachaCharacterProduction::OfferSkipOld() {
    // Offered once for each Set, with the first result card, and just for a gacha. The flag is set
    // even when the button stays hidden.
    if (!std::exchange(_isInit, true)) SkipOld->SetActive(_isGacha);
}

void UICommonGachaCharacterProduction::OnFrame() {
    // A normalised time of 1 means that the clip has played through once.
    if (!_curAni || !_listChar[_curIndex]->IsNew || _curAni->GetNormalizedTime() < 1) return;
    _listChar[_curIndex]->IsNew = false;
    ShowCurrent();
}

void UICommonGachaCharacterProduction::OnClickSkip() {
    if (!_curAni || _listChar[_curIndex]->IsNew) return;
    ++_curIndex;
    // Sent before the next card is shown, since that card may start a voice of its own.
    SendMessage(Call_Audio_Stop_Voice_LastOne);
    ShowCurrent();
}

void UICommonGachaCharacterProduction::OnClickSkipOld() {
    SkipOld->SetActive(false);
    if (!_curAni) return;

    // The current entry stays at the front so that OnClickSkip can step from it. With an old A on
    // show, then old B, new C and old D, the list becomes A and C, and the step leads to C. If the
    // current entrance is still playing, OnClickSkip refuses; the entrance goes on with the
    // shortened list.
    const List<Ref<CharInfo>> kept = {_listChar[_curIndex]};
    for (int index = _curIndex + 1; index < _listChar.Count(); ++index)
        if (_listChar[index]->IsNew) kept.Add(_listChar[index]);
    _listChar = kept;
    _curIndex = 0;
    OnClickSkip();
}
