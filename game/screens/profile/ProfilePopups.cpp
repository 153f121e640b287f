/*
 * Handles the popups that change the player's name and portrait. The name popup checks the text
 * locally, sends it only if no fault is found, and closes once the server accepts it. The portrait
 * popup lists the player's enabled characters, follows the selection through messages and sends
 * the chosen id on confirmation. Both stay open if the server refuses.
 */
#include "game/screens/profile/ProfilePopups.h"

#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/text/SlangChecker.h"
#include "game/net/ErrorCode.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

// Both limits are allowed: names of 2 and of 8 characters pass, 1 and 9 do not.
constexpr int ShortestName = 2;
constexpr int LongestName = 8;

bool InTutorial() {
    return TutorialDataManager::Instance()->IsTutorialPlay;
}

void Tell(const String& key) {
    ShowToast(TextManager::GetText(key), Timing::AtOnce);
}

} // namespace

void UIUserInfo_ChangeName::AwakeImpl() {
    UIBase::AwakeImpl();
    // Exactly one of the two layouts is shown, depending on whether the tutorial is running.
    Tutorial->SetActive(InTutorial());
    Normal->SetActive(!InTutorial());
}

void UIUserInfo_ChangeName::AddMessageListener() {
    UIBase::AddMessageListener();
    // Both buttons lead to the same handler, so either one submits the name.
    ChangeButton1->Clicked.Add(this, &UIUserInfo_ChangeName::ChangeName);
    ChangeButton2->Clicked.Add(this, &UIUserInfo_ChangeName::ChangeName);
}

void UIUserInfo_ChangeName::SetUserData(const Ref<Data_User>&) {
    ShowPlaceholder();
}

void UIUserInfo_ChangeName::OnFrame() {
    // Checked each frame, so the placeholder gives way as soon as the field gains focus and
    // returns when it loses it.
    ShowPlaceholder();
}

String UIUserInfo_ChangeName::PresentName() const {
    return InTutorial() || !_userData ? "" : _userData->UserName;
}

void UIUserInfo_ChangeName::ShowPlaceholder() {
    Input->Placeholder->SetText(Input->HasFocus() ? "" : PresentName());
}

// Gives the text key of the first fault found, or a null string if there is none; the caller tests
// for that with IsNone. The order decides which message a name with several faults gets.
String UIUserInfo_ChangeName::FindFault(const String& name) const {
    if (name.IsEmpty()) return "ui_please_inputname";
    if (name == PresentName()) return "ui_same_name";
    if (name.Length() < ShortestName || name.Length() > LongestName) return "ui_change_name_error1";
    if (New<SlangChecker>(name)->CheckSlang()) return "ui_contain_slang";
    if (!GameUtil::CheckingEnableText(name)) return "ui_change_name_error2";
    return nullptr;
}

void UIUserInfo_ChangeName::ChangeName() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // Trimmed before the checks, so spaces around the name neither count towards its length nor
    // make the present name look new.
    const String name = Strings::Trim(Input->GetText());
    if (const String fault = FindFault(name); !fault.IsNone()) return Tell(fault);

    const auto packet = New<Network::Packet_Name>();
    packet->Request->name = name;
    // Holds on to the packet, because the response code is read from it after this method has
    // returned.
    const auto onRefused = [packet] {
        if (packet->ResponseCode == Network::ErrorCode::kNameAlreadyTaken) Tell("ui_change_name_error3");
    };
    _request->Send(packet, {this, &UIUserInfo_ChangeName::OnAccepted}, {this, onRefused});
}

void UIUserInfo_ChangeName::OnAccepted() {
    CloseScreen();
    Tell("ui_name_changed");
    if (InTutorial()) SendMessageImmediate(Event_Tutorial_NameChangeEnd);
}

// The portrait

void UIChangeHero_List::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Evenet_HeroChange_SelectChange, Request_HeroChange_Change});
}

void UIChangeHero_List::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    // Data that holds no id keeps the current selection.
    if (msgID == Evenet_HeroChange_SelectChange) Select(data.As<int>().value_or(_curSelId));
    if (msgID == Request_HeroChange_Change) Confirm();
}

void UIChangeHero_List::SetUserData(const Ref<Data_User>& userData) {
    for (const Ref<Data_Character_Zovurari>& character : userData->Zovuraris) {
        if (!character->IsEnable()) continue;
        const auto choice = New<SelectInfo>();
        choice->ZovurariData = character;
        // Marks the portrait in use when the list is built; unlike IsSelected, it does not move
        // with a tap.
        choice->IsEquiped = character->ID() == userData->ProfileHeroID;
        _choices.Add(choice);
    }
    // Comes before Refill, so the slots are first filled with the present portrait already
    // selected.
    Select(userData->ProfileHeroID);
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, _choices);
}

void UIChangeHero_List::Select(int id) {
    _curSelId = id;
    // Sets the flag on every choice, which also clears the previous selection. An id that is not
    // in the list leaves none selected.
    for (const Ref<SelectInfo>& choice : _choices) choice->IsSelected = choice->ZovurariData->ID() == id;
    UpdateInfos();
}

void UIChangeHero_List::Confirm() {
    const auto packet = New<Network::Packet_ProfileHero>();
    // Without a tap this is still the present portrait, since the selection starts there.
    packet->Request->profile_hero_id = _curSelId;
    // The screen closes from the callback, not at the time of sending.
    _request->Send(packet, {this, [] { CloseScreen(); }});
}
