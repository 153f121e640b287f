/*
 * Four listeners that surround the stage list and follow the lobby's messages without calling one
 * another. Entering a world changes the background and makes each difficulty tab work out whether
 * it exists, is locked and is chosen. Several handlers go by the type of the message's data
 * instead of its ID, so data of another type passes without effect. The tabs take their progress
 * from the user's data and their gates from the stage table through StageEntry.
 */
#include "game/screens/world/StageLobbyParts.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/world/Data_Stage.h"
#include "game/player/world/Data_World.h"
#include "game/screens/world/StageEntry.h"
#include "game/screens/world/WorldViews.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/navigation/UIStage_List_WorldInfo.h"

using enum MessageID;

namespace {

String OpeningText(Type_Stage type) {
    switch (type) {
    case Type_Stage::Beginner: return TextManager::GetText("unlock_string_mod_beginner");
    case Type_Stage::Expert: return TextManager::GetText("unlock_string_mod_expert");
    case Type_Stage::Veteran: return TextManager::GetText("unlock_string_mod_master");
    // Other types have no opening text, which leaves only the bracketed world name in the popup.
    default: return "";
    }
}

} // namespace

void UIStage_Window::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Stage_Info, Event_Stage_Back});
}

void UIStage_Window::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Any other message has to leave here, because the two lines below would switch off both
    // windows for it.
    if (msgID != Event_Stage_Info && msgID != Event_Stage_Back) return;
    ListWindow->SetActive(msgID == Event_Stage_Back);
    StageWindow->SetActive(msgID == Event_Stage_Info);
}

void UIStage_Background::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_StageLobby_Enter, Event_Stage_Tutorial});
}

void UIStage_Background::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // World entry and tutorial carry different data, so at most one of these two conditions holds
    // for a message.
    if (const auto world = data.As<UIStage_List_WorldInfo>())
        Image_Backgroud->Sprite = GetWorldBackground(world->WorldID);
    if (const auto stage = data.As<Table_Stage>()) Image_Backgroud->Sprite = GetWorldBackground(stage->world_id);
}

void UIStage_Button_Filter::AddMessageListener() {
    OnOffTab::AddMessageListener();
    AddListener(Event_StageLobby_Enter);
}

void UIStage_Button_Filter::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    OnOffTab::OnMessage(msgID, sender, data);
    if (const auto world = data.As<UIStage_List_WorldInfo>()) EnterWorld(world->WorldID);
}

Any UIStage_Button_Filter::GetChoice() const {
    return Type;
}

void UIStage_Button_Filter::ShowChosen(bool chosen) {
    // A locked tab shows neither On nor Off, and the base must not bring one of them back under
    // the lock.
    if (!_isLock) OnOffTab::ShowChosen(chosen);
}

void UIStage_Button_Filter::EnterWorld(int worldID) {
    // A world without stages of this difficulty has no tab for it.
    GetGameObject()->SetActive(bool(FindLastStage(worldID, Type)));
    // The lock is settled before the choice is shown, since ShowChosen reads _isLock.
    CheckLock(worldID);
    const Ref<Data_World> world = _userData->GetWorldData(worldID);
    // The tab of the next stage to clear is lit, the same stage by which the list picks its
    // filter. Without such a stage the tabs keep their state.
    if (const auto next = world ? world->GetNotClearedStage() : nullptr) ShowChosen(next->StageType == Type);
}

void UIStage_Button_Filter::CheckLock(int worldID) {
    // The gate is the final stage of the type one below, so the values of Type_Stage must follow
    // the order in which difficulties open.
    const Ref<Table_Stage> gate = FindLastStage(worldID, Type_Stage(int(Type) - 1));
    if (!gate) return;
    _isLock = !HasCleared(_userData, gate);
    Lock->SetActive(_isLock);
    // An open tab leaves On and Off to ShowChosen.
    if (!_isLock) return;
    On->SetActive(false);
    Off->SetActive(false);
}

void UIStage_Button_Filter::OnClickLock() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    ShowToast(TextManager::GetText("stage_difficulty_locked"));
}

void UIStageOpen::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_StageOpen_Info);
}

void UIStageOpen::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (const auto stage = data.As<Table_Stage>()) Show(stage);
}

void UIStageOpen::Show(const Ref<Table_Stage>& firstStage) {
    Window->SetActive(true);
    // The first stage of the new difficulty is all the popup needs: its row names both the world
    // and the difficulty.
    const auto world = Table_Manager::Instance()->GetData<Table_World>(firstStage->world_id);
    if (!world) return;
    Icon->Sprite = ResourceLoad::GetIcon(world->local_image);
    Backgroud->Sprite = GetWorldBackground(world->id);
    Name->SetText(
        Format("[{0}] {1}", TextManager::GetText(world->local_name), OpeningText(Type_Stage(firstStage->stage_type))));
}
