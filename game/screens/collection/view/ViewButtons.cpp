/*
 * Handles the view's buttons, most of which only send a message and leave the work to its
 * receiver. The paging buttons send the character now shown, and the view changes when a new one
 * is delivered in answer. The custom gacha message drives two things: its number shows or hides
 * the paging buttons, and its mere arrival reveals the button that chooses a character. The voice
 * button alone keeps a position of its own, which starts over with each character.
 */
#include "game/screens/collection/view/ViewButtons.h"

#include "engine/text/Strings.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

using Voice = Table_Voice;

// The order here is the order in which the lines play. A further column needs only an entry here,
// since `OnCharacter` walks the whole array.
constexpr String Voice::* VoiceColumns[] = {
    &Voice::ingame_hit,  &Voice::ingame_start, &Voice::ingame_move, &Voice::skill_1,  &Voice::skill_2,
    &Voice::ingame_dead, &Voice::ingame_win,   &Voice::ingame_lose, &Voice::ui_base,  &Voice::ui_exceed,
    &Voice::ui_lvup,     &Voice::ui_choice,    &Voice::ui_get,      &Voice::etc_logo, &Voice::etc_name,
    &Voice::etc_legion,  &Voice::etc_intro,
};

} // namespace

Any UICollection_CharacterInfo_Button_Tap::GetChoice() const {
    // `UICollection_CharacterInfoTap` reads this back as its own `Tap` enum. A plain number would
    // not match and would leave the tab unchanged.
    return Tap;
}

void CollectionPagingButton::AddMessageListener() {
    CollectionButton::AddMessageListener();
    AddListener(Call_CollectionCharacterInfo_CustomGacha);
}

void CollectionPagingButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    CollectionButton::OnMessage(msgID, sender, data);
    if (msgID == Call_CollectionCharacterInfo_CustomGacha) GetGameObject()->SetActive(data.As<int>() > 0);
}

// The shown character goes along as the starting point from which the receiver finds its
// neighbour.
void UICollection_CharacterInfo_Button_Left::OnClickImpl() {
    SendMessage(Event_CollectionCharacterInfo_PrevCharacter, _currentZovurari);
}

void UICollection_CharacterInfo_Button_Right::OnClickImpl() {
    SendMessage(Event_CollectionCharacterInfo_NextCharacter, _currentZovurari);
}

void UICollection_CharacterInfo_Button_CustomGacha::AddMessageListener() {
    CollectionButton::AddMessageListener();
    AddListener(Call_CollectionCharacterInfo_CustomGacha);
}

void UICollection_CharacterInfo_Button_CustomGacha::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    CollectionButton::OnMessage(msgID, sender, data);
    if (msgID != Call_CollectionCharacterInfo_CustomGacha) return;
    // The number in the message is not looked at, so even 0 reveals this button. The flag is not
    // cleared again, and later refreshes keep the button visible.
    _customGacha = true;
    UpdateInfo();
}

void UICollection_CharacterInfo_Button_CustomGacha::UpdateInfo() {
    // Until the message has come the flag is false, so a refresh hides the button.
    GetGameObject()->SetActive(_customGacha);
}

void UICollection_CharacterInfo_Button_CustomGacha::OnClickImpl() {
    SendMessage(Event_Gacha_OnClick_Character);
}

void UICollection_CharacterInfo_Button_Story::UpdateInfo() {
    Dim->SetActive(!_currentZovurari->IsEnable());
}

void UICollection_CharacterInfo_Button_Story::OnClickImpl() {
    // `Dim` is the lock as well as the look: while it covers the button, a click does nothing. The
    // filter selects character stories in general, and the current character is not passed on.
    if (!Dim->IsActive())
        SetScreen(WindowUIName::Story, {{Event_Story_FilterChange, UIStory_TabControl_StoryFilter::Character}});
}

void UICollection_CharacterInfo_Button_Voice::OnCharacter() {
    // The index must go back with the list, since the next character may have fewer lines and the
    // old index could lie past their end. A character without a voice row keeps an empty list, and
    // clicks then do nothing.
    _index = 0;
    _voices.Clear();
    const Ref<Voice> row = Table_Manager::Instance()->GetData<Voice>(_currentZovurari->ID());
    if (!row) return;
    // A cell may hold several lines parted by `#`: cells `a#b` and `c` give the three entries a, b
    // and c.
    for (const auto column : VoiceColumns) _voices.AddRange(Strings::Split((*row).*column, "#"));
}

void UICollection_CharacterInfo_Button_Voice::OnClickImpl() {
    if (_voices.IsEmpty()) return;
    SendMessage(Call_Audio_Voice_LastOne, _voices[_index]);
    // Wraps after the last line: with three lines the clicks play 0, 1, 2 and then 0 again.
    _index = (_index + 1) % _voices.Count();
}
