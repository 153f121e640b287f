/*
 * Runs the sheet before a battle: the stage with its monsters, rewards and cost, the player's
 * team, and who attacks first. A stage comes in through SetStageInfo or SetPhantomTowerStageInfo,
 * and both use TakeStage for the common part; if the user data is not there yet, the stage waits
 * in `_lateInitData` until ShowLateStage. The team comes in through SetTeamInfo, from the user
 * data or the arrow messages. The attack order depends on both team and stage, so either path
 * works it out again. A recommended character is swapped in by a packet to the server, not by
 * changing the team here.
 */
#include "game/screens/world/ready/UICommonSDReadyBattle.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/battle/screens/ready/UICommonSDReadyBattle_RecommendMode.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/packets/StagePackets.h"
#include "game/net/packets/UserPackets.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Monster.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/world/StageEntry.h"
#include "game/screens/world/ready/ReadyBattleParts.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/CostLabels.h"

using enum MessageID;

namespace {

constexpr int SlotsInView = 4;
constexpr int FirstClearFactor = 2;

// The count starts at 1 because a group is made when its first monster is met.
struct MonsterGroup {
    Ref<Data_Character_Monster> monster;
    int count = 1;
};

/// Those that are alike in kind, level and passive skills are counted together; a wave's boss stands alone.
std::vector<MonsterGroup> GroupMonsters(const Ref<Data_Stage>& stage) {
    std::vector<MonsterGroup> groups;
    for (const auto& [phase, team] : stage->MonsterTeams()) {
        // Null in a wave without a boss; no monster equals it then, and ID, level and passive
        // skills alone decide.
        const Ref<Data_Character_Monster> boss = team->HasBoss() ? team->BossInfo()->MonsterData : nullptr;
        for (const Ref<Data_Character_Monster>& monster : team->SlotCharacterList()) {
            // Three monsters with the same ID and skills, two of level 5 and one of level 6, give
            // two groups with counts 2 and 1. The last test keeps a boss apart from followers of
            // its own kind in the wave.
            const auto alike = std::ranges::find_if(groups, [&](const MonsterGroup& group) {
                const Ref<Data_Character_Monster>& other = group.monster;
                return other->ID() == monster->ID() && other->PassiveIDs == monster->PassiveIDs &&
                       other->Level == monster->Level && (other == boss) == (monster == boss);
            });
            if (alike == groups.end()) groups.push_back({monster});
            else ++alike->count;
        }
    }
    return groups;
}

List<Ref<Table_Stage_reward>> DropsOf(const Ref<Table_Stage>& stage) {
    return Table_Manager::Instance()->GetDataList(&Table_Stage_reward::id, stage->reward_table_id);
}

void Rewind(const Ref<ScrollView>& list) {
    // Four slots fit without scrolling; the fifth turns it on. The position goes back to the start
    // because the list may have been scrolled for an earlier stage.
    list->Horizontal = list->Content->GetChildCount() > SlotsInView;
    list->SetHorizontalPosition(0);
}

} // namespace

void UICommonSDReadyBattle::AwakeImpl() {
    using Key = UIStateInfoManager::Key;
    UIBase::AwakeImpl();
    // These keys steer a run of repeated battles; left in place, the values of the last run would
    // apply to the next one.
    for (const Key key : {Key::StageAutoNextPlay, Key::StageAutoNextPlayReward, Key::StageAutoNextPlayRewardShow,
                          Key::StageAutoNextPlayLevelUp})
        UIStateInfoManager::Remove(key);
    Sweep->SetActive(false);
    SendMessage(Request_GameEvent_List);
}

void UICommonSDReadyBattle::OnFirstFrame() {
    Start(LiftCurtain());
}

Task UICommonSDReadyBattle::LiftCurtain() {
    co_await NextFrame();
    SendMessage(Call_ChangeAction_Hide);
}

void UICommonSDReadyBattle::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_ReadyBattle_PreTeam_Click, Event_ReadyBattle_NextTeam_Click, Response_GameEvent_List,
                 Call_SweepButton_Active, Event_Recommend_Zovuraris_Click, Response_Net_Error});
}

void UICommonSDReadyBattle::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_ReadyBattle_PreTeam_Click: return OnClickPreTeam();
    case Event_ReadyBattle_NextTeam_Click: return OnClickNextTeam();
    case Call_SweepButton_Active: return SetSweepButton(data.As<bool>().value_or(false));
    // Data without a number becomes slot -1, which the HasIndex test in
    // RecommendModeChangeZovurari turns away.
    case Event_Recommend_Zovuraris_Click: return RecommendModeChangeZovurari(data.As<int>().value_or(-1));
    case Response_Net_Error: // no battle is coming that would free the input
        if (data.Is<Network::Packet_StageStart>()) SendMessageImmediate(Call_InputEvent_Unlock);
        break;
    case Response_GameEvent_List:
        _eventTowerInfo = FindRunningEvent(data, Type_GameEvent::HeartReduceTower);
        // The copy matters: SetStageInfo takes its stage by reference, and ClearStageInfo, which
        // it can reach, sets `_curStageTable` to null.
        if (_curStageTable) SetStageInfo(Ref(_curStageTable), nullptr, _isEnterAble);
        break;
    default: break;
    }
}

void UICommonSDReadyBattle::SetUserData(const Ref<Data_User>& userData) {
    SetTeamInfo(userData->LastPlayedTeamIndex);
    ShowLateStage();
}

void UICommonSDReadyBattle::UpdateUserData(const Ref<Data_User>&) {
    // Keeps the team the player has moved to, where SetUserData starts from the last one played.
    SetTeamInfo(_curTeamIndex);
    ShowLateStage();
    ShowPlaysLeft();
}

void UICommonSDReadyBattle::ShowLateStage() {
    // The waiting stage is taken out before it is shown, so a later update of the user data does
    // not show it a second time.
    if (const Ref<Table_Stage> stage = std::exchange(_lateInitData, nullptr))
        SetStageInfo(stage, _userData, _isEnterAble);
}

// The stage

void UICommonSDReadyBattle::SetActivePoint(int curActivePoint, int defaltActivePoint) {
    // Stored, not drawn: ShowCost reads both when TakeStage runs, so this call has to come before
    // SetStageInfo.
    _curActivePoint = curActivePoint;
    _defaltActivePoint = defaltActivePoint;
}

void UICommonSDReadyBattle::SetStageInfo(const Ref<Table_Stage>& stage, const Ref<Data_User>& userData,
                                         bool isEnterAble) {
    if (userData) {
        // Worked out before `_userData` is replaced, as its being null marks the first user data.
        // The sheet then starts with the last played team; later it keeps the chosen one.
        const int team = _userData ? _curTeamIndex : userData->LastPlayedTeamIndex;
        _userData = userData;
        // This compares the team with the former stage's power and recommendation. TakeStage and
        // CheckRecommendation below repeat both for the new stage, so they must follow.
        SetTeamInfo(team);
    }
    if (!TakeStage(stage, isEnterAble)) return;
    // The three calls below read `_curStageTable`, so it has to be set before them, and after
    // TakeStage has found data for the stage.
    _curStageTable = stage;
    ShowDungeonReward();
    ShowPlaysLeft();
    CheckRecommendation();

    const bool isDungeon = stage->stage_type == int(Type_Stage::Astron);
    // Stages that are neither dungeon nor Halloween leave the panel where it stands, as do sheets
    // without one.
    if (!AttackInfo || (!isDungeon && stage->world_id != GameDefine::WorldID_Halloween)) return;
    Vector3 position = AttackInfo->GetLocalPosition();
    position.x = isDungeon ? SweepModePosX : NonSweepModePosX;
    AttackInfo->SetLocalPosition(position);
}

void UICommonSDReadyBattle::SetPhantomTowerStageInfo(const Ref<Table_Stage>& stage, const Ref<Data_User>& userData) {
    _userData = userData;
    if (!TakeStage(stage, bool(userData))) return;
    // The tower shows its rewards until the stage is cleared. This path skips ShowDungeonReward
    // and ShowPlaysLeft, so what they may have switched on for another stage is switched off by
    // hand.
    RewardList->GetGameObject()->SetActive(!_curStageData->IsCleared());
    GoldReward->SetActive(false);
    DailyCount->SetActive(false);
    SendMessage(Call_SweepButton_Active, false);
}

/// Shows what every kind of stage has. False when nothing can be shown, or not yet.
bool UICommonSDReadyBattle::TakeStage(const Ref<Table_Stage>& stage, bool isEnterAble) {
    // No stage hides the whole sheet, whereas ClearStageInfo empties it and leaves it in view.
    GetGameObject()->SetActive(bool(stage));
    if (!stage) return false;
    // Kept before the user data is checked, because ShowLateStage passes it on when the waiting
    // stage gets its turn.
    _isEnterAble = isEnterAble;
    if (!_userData) {
        _lateInitData = stage;
        return false;
    }
    _curStageData = _userData->GetStageData(stage->id);
    if (!_curStageData) {
        ClearStageInfo();
        return false;
    }
    // The power must be set before ShowAttackOrder, which compares the team with it; likewise
    // `_curStageData` before the monster and reward lists.
    _enermyPowre = stage->stage_atkpower;
    EnermyPower->SetText(GameUtil::ToPowerText(_enermyPowre));
    Image_Background->Sprite = ResourceLoad::GetUIResourceImage(stage->info_background);
    ShowCost();
    ShowAttackOrder();
    SetMonsterList();
    SetRewardList();
    AllowEntry(isEnterAble);
    return true;
}

void UICommonSDReadyBattle::ClearStageInfo() {
    // With no table, ShowPlaysLeft, CheckRecommendation and the reply about events leave the
    // emptied sheet alone.
    _curStageTable = nullptr;
    _curStageData = nullptr;
    MonsterList->Content->DestroyChildren();
    RewardList->Content->DestroyChildren();
    _enermyPowre = 0;
    EnermyPower->SetText("0");
    EnterCost->SetCost(0, 0, false);
    // Fits the power of 0 set above, which a team of any power from 0 up matches.
    FirstAttack->SetActive(true);
    SecondAttack->SetActive(false);
    DailyCount->SetActive(false);
    AllowEntry(false);
}

void UICommonSDReadyBattle::ShowCost() {
    // A full cost of 10 and a present cost of 7 are passed as 10 and 7 with the mark for a
    // reduction; when both are 10, the second number is 0 and the mark is off.
    const bool reduced = _curActivePoint != _defaltActivePoint;
    EnterCost->SetCost(_defaltActivePoint, reduced ? _curActivePoint : 0, reduced);
    Normal->SetActive(_curActivePoint != 0);
    Free->SetActive(_curActivePoint == 0);
}

void UICommonSDReadyBattle::SetMissionCost(int cost) {
    // Does not touch the stored points, so the next ShowCost draws over it; call it after the
    // stage has been set.
    EnterCost->SetCost(cost, GameUtil::CalculatEventValue(cost, _eventTowerInfo), bool(_eventTowerInfo));
}

void UICommonSDReadyBattle::AllowEntry(bool allowed) {
    Dim->SetActive(!allowed);
    ButtonStartBattle->SetEnabled(allowed);
}

void UICommonSDReadyBattle::ShowPlaysLeft() {
    // New user data can arrive before there is a stage.
    if (!_curStageTable) return;
    const bool isDungeon = _curStageTable->stage_type == int(Type_Stage::Astron);
    DailyCount->SetActive(isDungeon || _curStageTable->world_id == GameDefine::WorldID_Halloween);
    // The text is filled in for other stages too, but stays hidden with `DailyCount`. Dungeon and
    // Halloween stages each have their own daily limit.
    TMP_DailyCount->SetText(Format(TextManager::GetText("ui_battleable_count"),
                                   GameUtil::GetStageRemainingPlayCount(_userData, _curStageTable->id),
                                   isDungeon ? GameDefine::MaxAstronTicket : GameDefine::MaxHalloweenEventPlayCount));
}

void UICommonSDReadyBattle::SetMonsterList() {
    MonsterList->Content->DestroyChildren();
    const Ref<Data_Character_Monster> boss = _curStageData->BossMonsterData();
    for (const MonsterGroup& group : GroupMonsters(_curStageData)) {
        const auto slot = Instantiate<UIReadyBattle_EnermySlot>(MonsterSlot, MonsterList->Content);
        // The mark goes to the stage's boss. The boss of another wave has its own group but looks
        // like an ordinary monster.
        slot->SetSlot(group.monster, group.count, group.monster == boss);
        // Groups come in the order of the waves, so a boss from the last wave would otherwise
        // stand at the end of the row.
        if (group.monster == boss) slot->GetGameObject()->MoveToFirst();
    }
    Rewind(MonsterList);
}

void UICommonSDReadyBattle::SetRewardList() {
    RewardList->Content->DestroyChildren();
    std::vector<std::pair<int, int>> shown;
    const auto add = [&](int kind, int id) {
        // Slots show no count, so rows that differ in nothing but the amount would look alike: (1,
        // 10), (1, 10) and (1, 11) give two slots.
        if (std::ranges::count(shown, std::pair(kind, id)) > 0) return;
        shown.emplace_back(kind, id);
        Instantiate<UIReadyBattle_List_ItemReward>(RewardSlot, RewardList->Content)->SetReward(kind, id);
    };
    const Ref<Table_Stage> stage = _curStageData->TableData;
    // The character is given for the first clear, so it is listed ahead of the drops and left out
    // once the stage is cleared.
    if (!_curStageData->IsCleared() && stage->reward_character_id > 0)
        add(ID_Currency::ZovurariAvatar, stage->reward_character_id);
    for (const Ref<Table_Stage_reward>& drop : DropsOf(stage)) add(drop->reward_type, drop->reward_id);
    Rewind(RewardList);
}

void UICommonSDReadyBattle::ShowDungeonReward() {
    const auto drops = DropsOf(_curStageTable);
    const int id = _curStageTable->id;
    // Both ends of the ID range count. A stage without drops falls back to the list, because First
    // and Last below need at least one row.
    const bool showsRange = id >= GameDefine::StageID_Ether && id <= GameDefine::StageID_Tower && !drops.IsEmpty();
    GoldReward->SetActive(showsRange);
    RewardList->GetGameObject()->SetActive(!showsRange);
    if (!showsRange) return;

    // Has to run before the sort, which changes which row comes first; the slot shows the first
    // row in the table's order.
    AstronSlot->SetReward(drops.First()->reward_type, drops.First()->reward_id);
    drops.Sort([](const auto& a, const auto& b) { return a->reward_count < b->reward_count; });
    // After sorting, the ends are the smallest and the largest amount: 300, 100 and 200 give "100
    // ~ 300".
    GoldRange->SetText(Format("{0:N0} ~ {1:N0}", drops.First()->reward_count, drops.Last()->reward_count));
    ClearBonus->SetActive(!_curStageData->IsCleared());
    // The factor is merely put into the text; the range above is shown without it.
    FirstClearBonus->SetText(Format(TextManager::GetText("ui_first_clrear_multiple"), FirstClearFactor));
}

// Who attacks first

bool UICommonSDReadyBattle::CheckSweepAttackOrder() const {
    const Ref<Data_Team_Zovurari> team = _userData ? _userData->GetTeamByIndex(_curTeamIndex) : nullptr;
    // Equal power is enough to attack first: 1000 against 1000 gives true. Without user data or a
    // team the answer is false.
    return team && team->Power() >= _enermyPowre;
}

void UICommonSDReadyBattle::ShowAttackOrder() {
    const bool first = CheckSweepAttackOrder();
    FirstAttack->SetActive(first);
    SecondAttack->SetActive(!first);
    SendMessage(Call_SweepBack_Active, first);
}

void UICommonSDReadyBattle::SetSweepButton(bool shown) {
    Sweep->SetActive(shown);
    Back->SetActive(!shown);
    // The state is sent along with showing the button, so it fits the present team and stage.
    if (shown) SendMessage(Call_SweepBack_Active, CheckSweepAttackOrder());
}

// The team

void UICommonSDReadyBattle::SetTeamInfo(int index) {
    _curTeamIndex = index;
    const Ref<Data_Team_Zovurari> team = _userData->GetTeamByIndex(index);
    if (!team) return;
    TeamName->SetText(team->Name());
    TeamPower->SetText(GameUtil::ToPowerText(team->Power()));
    UIPhantomTower_CharacterInfo::ShowTeam(Infos, team);
    ShowAttackOrder();
    CheckRecommendation();
}

void UICommonSDReadyBattle::OnClickNextTeam() {
    // SetTeamInfo stores the new index, so it runs before the message that reports it; listeners
    // such as the quick battle start their fight with that index.
    SetTeamInfo(StepTeamIndex(_userData, _curTeamIndex, 1));
    SendMessage(Event_Change_Team_Index, _curTeamIndex);
}

void UICommonSDReadyBattle::OnClickPreTeam() {
    SetTeamInfo(StepTeamIndex(_userData, _curTeamIndex, -1));
    SendMessage(Event_Change_Team_Index, _curTeamIndex);
}

void UICommonSDReadyBattle::CheckRecommendation() {
    const auto recommendation = GetComponent<UICommonSDReadyBattle_RecommendMode>();
    // The component is optional, and SetTeamInfo can run before a stage is known.
    if (recommendation && _curStageTable)
        recommendation->CheckRecommendCharacter(_curStageTable, _userData, _curTeamIndex);
}

void UICommonSDReadyBattle::RecommendModeChangeZovurari(int slot) {
    const auto recommendation = GetComponent<UICommonSDReadyBattle_RecommendMode>();
    const Ref<Data_Team_Zovurari> team = _userData->GetTeamByIndex(_curTeamIndex);
    if (!recommendation || !team || !team->ZovurariIDs.HasIndex(slot)) return;
    // The server would take a character that is not owned, or stands twice, for a forgery.
    const Ref<Data_Character_Zovurari> newcomer = _userData->GetZovurari(recommendation->GetNeedCharacterID());
    if (!newcomer || !newcomer->IsEnable() || team->ZovurariIDs.Contains(newcomer->ID())) return;

    // The swap is made on a copy, so the team on show stays as it is until new user data brings
    // the server's state.
    const Ref<Data_Team_Zovurari> changed = team->Copy();
    changed->SetZovurariList(_userData->Zovuraris);
    changed->SetSlot(slot, newcomer->ID());
    const auto members = changed->Zovuraris();
    Ref<Data_Character_Zovurari> leader = team->Leader();
    // The leader stays unless the swap has put him out. Otherwise the highest level leads, and on
    // a tie the earlier slot: levels 12, 30 and 30 choose the second.
    if (!leader || !members.Contains(leader)) {
        // The newcomer has just taken a slot, so the search finds at least one member to start the
        // comparison with.
        leader = members[SetRecommendLeaderIndex(changed)];
        for (const Ref<Data_Character_Zovurari>& member : members)
            if (member && member->Level > leader->Level) leader = member;
    }

    const auto packet = New<Network::Packet_Team>();
    packet->Request->index = _curTeamIndex;
    // The request describes the whole team, so the unchanged name goes with the new slots and the
    // leader.
    packet->Request->team->name = team->Name();
    packet->Request->team->hero_ids = changed->ZovurariIDs;
    packet->Request->team->leader_hero_id = leader->ID();
    SendMessage(Request_Net_Packet, packet);
    recommendation->Fingers->SetActive(false);
}

/// The first slot that is taken.
int UICommonSDReadyBattle::SetRecommendLeaderIndex(const Ref<Data_Team_Zovurari>& team) const {
    return team->Zovuraris().FindIndex([](const auto& member) { return bool(member); });
}
