/*
 * Fills the popup of one stage and starts its battle. The entry that comes with `Event_Stage_Info`
 * is kept, and the display is worked out from it again whenever the user data changes; before it
 * has come, `SetStageInfo` does nothing. The chosen team index serves both the leader's figure and
 * the start request, and the running event both the displayed cost and the check of the hearts.
 * The notice class stands apart: it fades its image and then sends `Event_Battle_Start`.
 */
#include "game/screens/world/UIStage_StageWindow.h"

#include "engine/anim/Tween.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/world/StageEntry.h"
#include "game/screens/world/UIStage_List_Item.h"
#include "game/screens/world/WorldViews.h"
#include "game/screens/world/details/StageRewardPopups.h"
#include "game/screens/world/ready/UICommonSDReadyBattle.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

namespace {

// The notice's timing, in seconds.
constexpr float NoticeDelay = 0.3f;
constexpr float NoticeFade = 0.5f;
constexpr float NoticeStay = 1;

} // namespace

void UIStage_StageWindow::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Stage_Info, Event_Change_Team_Index, Event_ReadyBattle_StartBattle, Response_GameEvent_List});
}

void UIStage_StageWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Stage_Info:
        _info = data.As<UIStage_List_Item::StageInfo>();
        // Set before `SetStageInfo`, which draws this team's leader. A team chosen for an earlier
        // stage is dropped here in favour of the one last played.
        _curTeamIndex = _userData->LastPlayedTeamIndex;
        return SetStageInfo();
    // Data without an int falls back to team 0.
    case Event_Change_Team_Index: _curTeamIndex = data.As<int>().value_or(0); return SetCharacterInfo();
    case Event_ReadyBattle_StartBattle: return OnClickStart();
    // Only stored here. The cost is worked out from it when `SetStageInfo` or `OnClickStart` next
    // asks.
    case Response_GameEvent_List: _eventInfo = FindRunningEvent(data, Type_GameEvent::HeartReduce); break;
    default: break;
    }
}

void UIStage_StageWindow::UpdateUserData(const Ref<Data_User>& userData) {
    // The entry holds its own reference to the user, and the leader is read through it, so it has
    // to be replaced before the redraw.
    if (_info) _info->DataUser = userData;
    SetStageInfo();
}

void UIStage_StageWindow::SetStageInfo() {
    if (!_info) return;
    Window->SetActive(true); // first, since hidden figures take no animation
    const Ref<Table_Stage> row = _info->DataStage->TableData;
    ShowPlace(row);
    SetCharacterInfo();
    TMP_Rareness->SetText(GameUtil::GetStageDifficulty(row->stage_degree));

    // Immediate, so that an answer given within the call sets `_eventInfo` before the cost below
    // is calculated from it.
    SendMessageImmediate(Request_GameEvent_List);
    ReadyBattle->SetActivePoint(CalculateActivePoint(row), row->need_energy);
    ReadyBattle->SetStageInfo(row, _info->DataUser, true);

    using Node = UIStage_List_Item::Node;
    // Being cleared outranks being the boss, so the last stage has the boss picture only until it
    // is won. The enum's value is the index into `Sprites_Node`: Cleared 0, Open 1, Boss 3.
    // Reordering either one alone would mix up the pictures.
    const Node node = _info->DataStage->IsCleared() ? Node::Cleared : _info->IsBossStage ? Node::Boss : Node::Open;
    Image_Node->Sprite = Sprites_Node[int(node)];
    Image_Box->Sprite = ResourceLoad::GetIcon(row->info_reward_box);
}

void UIStage_StageWindow::ShowPlace(const Ref<Table_Stage>& stage) {
    const bool isEvent = stage->world_id == GameDefine::WorldID_Halloween;
    // The event has no world looked up for it. Without a world, the stage's own name takes the
    // place of the world's and the number stays empty; with one, the fifth stage of world 2 reads
    // "2 - 5".
    const auto world = isEvent ? nullptr : Table_Manager::Instance()->GetData<Table_World>(stage->world_id);
    TMP_WorldName->SetText(TextManager::GetText(world ? world->local_name : stage->stage_name));
    TMP_StageName->SetText(world ? Format("{0} - {1}", world->id, _info->Index) : "");
    ShowSprite(Image_Affiliation, SpriteOfStep(Sprites_Affiliation, world ? world->local_affiliation : 0));
    SendMessage(Call_SweepButton_Active, !isEvent);
}

void UIStage_StageWindow::SetCharacterInfo() {
    // A change of team can arrive before any stage has, hence the check.
    if (_info) ShowLeader(_info->DataUser->GetTeamByIndex(_curTeamIndex), Character, TMP_Level, TMP_Name);
}

int UIStage_StageWindow::CalculateActivePoint(const Ref<Table_Stage>& stage) const {
    // `_eventInfo` is null until an event list has been answered.
    return GameUtil::CalculatEventValue(stage->need_energy, _eventInfo);
}

void UIStage_StageWindow::OnClickStart() {
    // Looked up again by id, so that the checks below use the user's present record and not the
    // one the entry was made with. Nothing happens if there is none.
    const Ref<Data_Stage> stage = _info ? _info->DataUser->GetStageData(_info->DataStage->StageID) : nullptr;
    if (!stage) return;
    // The event's daily limit is tested before the hearts. With a limit of 3, a third play already
    // made would refuse the next one with the toast, and no request would go out.
    if (stage->WorldID == GameDefine::WorldID_Halloween &&
        _info->DataUser->DailyPlayEventStage >= GameDefine::MaxHalloweenEventPlayCount)
        return ShowToast(TextManager::GetText("ui_event_halloween_cantenter"), Timing::AtOnce);
    if (HasHeartsFor(_userData, CalculateActivePoint(stage->TableData)))
        RequestStageStart(_userData, stage->StageID, _curTeamIndex,
                          GameAnalyticsManager::ResourceItemID::BasicStartGame);
}

void UIStage_StageWindow::OnClickMonsters() {
    OpenPopup(WindowUIName::StageMonster, {{Event_StageMonster_StageInfo, _info->DataStage}});
}

void UIStage_StageWindow::OnClickRewards() {
    OpenPopup(UIStageRewardWindow::ScreenName, {{Event_StageReward_StageInfo, _info->DataStage}});
}

void UIStageNotice::AwakeImpl() {
    MessageListener::AwakeImpl();
    // Done on waking, so that the image does not show during the delay before its fade.
    NoticeImage->SetAlpha(0);
}

void UIStageNotice::OnFirstFrame() {
    Start(Play());
}

Task UIStageNotice::Play() {
    co_await NextFrame();
    co_await Seconds(NoticeDelay);
    // The fade in takes 0.5 s, the image stays for 1 s and fades out in 0.5 s, so the battle is
    // let go about 2 s after this point. The task itself ends here; the sequence's completion
    // sends the message.
    Tween::Sequence(
        {Tween::Fade(NoticeImage, 1, NoticeFade), Tween::Fade(NoticeImage, 0, NoticeFade).WithDelay(NoticeStay)})
        .OnComplete(this, [this] { SendMessage(Event_Battle_Start); });
}
