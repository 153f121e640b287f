/*
 * Shows one character's figure, illustration and base facts, and runs the tabs below them.
 * `OnCharacter` refills the view for each character, and the illustration follows in a delayed
 * call. The first showing of the view chooses the profile tab by message, which
 * `UICollection_CharacterInfoTap` answers. That class builds a page only when its tab is first
 * needed, so it remembers the last character and sends it again for the page that missed it.
 */
#include "game/screens/collection/view/UICollection_CharacterInfo.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/screens/characters/CharacterMarks.h"
#include "game/tables/CharacterTables.h"
#include "game/ui/figures/UICommonIllustImage.h"
#include "game/ui/figures/UICommonSDImage.h"
#include "game/ui/stack/WindowUIName.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

void UICollection_CharacterInfo::AwakeImpl() {
    CollectionView::AwakeImpl();
    // Stays hidden until `ShowIllust` has given it a picture.
    Illust->GetGameObject()->SetActive(false);
}

void UICollection_CharacterInfo::AddMessageListener() {
    CollectionView::AddMessageListener();
    AddListener(Event_UI_Showed);
}

void UICollection_CharacterInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    CollectionView::OnMessage(msgID, sender, data);
    if (msgID != Event_UI_Showed || data.ToString() != WindowUIName::Collection_CharacterInfo) return;
    // `std::exchange` returns the old flag, so the profile tab is chosen at the first showing
    // only. Later showings keep the tab that was last open.
    if (!std::exchange(_isInit, true))
        SendMessageImmediate(Event_CollectionCharacterInfo_ChangedTap, UICollection_CharacterInfoTap::Tap::Profile);
}

void UICollection_CharacterInfo::OnCharacter() {
    ClearNewMark(*_currentZovurari);
    SendMessageImmediate(Call_Info_SetCharcterSkillValue, _currentZovurari);
    SetBaseInfo();
    UpdateInfo();
}

void UICollection_CharacterInfo::UpdateInfo() {
    ShowGradeMark(Grade, GradeMarkSprites, *_currentZovurari);
}

void UICollection_CharacterInfo::SetBaseInfo() {
    const Data_Character_Zovurari& character = *_currentZovurari;
    Name->SetText(character.Name());
    CV->SetText(character.TableData->cv);
    AffiliationBack->Sprite = SpriteOfStep(AffiliationImages, int(character.AffiliationType()));
    CommonSDImage->SetSDCharacter(0, character.SDResourceName(), character.SDSubResourceName1(),
                                  character.SDSubResourceName2());
    CommonSDImage->SetColor(GetTint());

    // A delayed call, since a task would end while the new screen is switched off.
    Illust->GetGameObject()->SetActive(false);
    // Paging quickly can bring a new character while the last wait is still pending. Stopping it
    // leaves a single `ShowIllust` to come, so the fade is not started twice.
    _illustWait.Stop();
    _illustWait = After(this, 0, Clock::Real, &UICollection_CharacterInfo::ShowIllust);
}

// Reads `_currentZovurari` when it runs, not when it was scheduled. The alpha goes to 0 after the
// colour is set and before the tween starts, so the picture does not flash at full strength ahead
// of its 0.2 second fade.
void UICollection_CharacterInfo::ShowIllust() {
    Illust->GetGameObject()->SetActive(true);
    Illust->SetIllustraion(_currentZovurari->ResourceKey(), false, false, false);
    Illust->SetColor(GetTint());
    Illust->SetAlpha(0);
    Illust->SetAlphaByTween(1, IllustFadeInDuration, Ease::Linear);
}

// Used for the small figure and the illustration alike, so that both turn black together for a
// character that is not owned.
Color UICollection_CharacterInfo::GetTint() const {
    return _currentZovurari->IsEnable() ? Color::White : Color::Black;
}

void UICollection_CharacterInfoTap::AddMessageListener() {
    LazyTabs::AddMessageListener();
    AddListener({Event_CollectionCharacterInfo_ChangedTap, Call_CollectionCharacterInfo_SetZovurariData});
}

void UICollection_CharacterInfoTap::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    LazyTabs::OnMessage(msgID, sender, data);
    // Data that is not a `Tap` falls back to the current tab, which `ChangeTap` then ignores.
    if (msgID == Event_CollectionCharacterInfo_ChangedTap) ChangeTap(data.As<Tap>().value_or(_currentTap));
    if (msgID == Call_CollectionCharacterInfo_SetZovurariData)
        _currentZovuraireData = data.As<Data_Character_Zovurari>();
}

void UICollection_CharacterInfoTap::ChangeTap(Tap tap) {
    if (tap == _currentTap) return;
    _currentTap = tap;
    // The lambda takes `tap` by value, because `_currentTap` may already be another tab when the
    // delayed call runs.
    if (ShowTab(int(tap))) After(this, 0, Clock::Real, [this, tap] { CreateTapWindow(tap); });
    SendMessage(Call_ChangeAction_Hide);
}

// The character is sent again only if `BuildPage` reports success and a character is known.
// Without one, the page waits for the next character message.
void UICollection_CharacterInfoTap::CreateTapWindow(Tap tap) {
    if (BuildPage(int(tap), tap == Tap::Profile ? TapWindow1Name : TapWindow2Name) && _currentZovuraireData)
        SendMessageImmediate(Call_CollectionCharacterInfo_SetZovurariData, _currentZovuraireData);
}
