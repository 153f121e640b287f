/*
 * Draws one stage of the path and, separately, the panel of the tutorial stage. A list item
 * receives its StageInfo from UIStage_List, derives from it and its predecessor whether the stage
 * is cleared, next or locked, and sets every part of the slot accordingly. The tutorial panel has
 * no path around it, so it builds a StageInfo of its own. Both hand that info to the same ready
 * popup, and the stage record alone to the reward popup.
 */
#include "game/screens/world/UIStage_List_Item.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/world/Data_Stage.h"
#include "game/screens/world/WorldViews.h"
#include "game/tables/BattleTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/figures/UICommonSDImage.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

constexpr Color BeatenTint = Color::Grey;

} // namespace

void UIStage_List_Item::AwakeImpl() {
    UIListItemBase::AwakeImpl();
    // Both reward buttons lead to the same popup, whichever box they belong to.
    Button_FirstRewardDown->Clicked.Add(this, &UIStage_List_Item::OnClickFirstReward);
    Button_FirstRewardUp->Clicked.Add(this, &UIStage_List_Item::OnClickFirstReward);
    Button_Enter->Clicked.Add(this, &UIStage_List_Item::OnClickEnter);
}

void UIStage_List_Item::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    _info = _data.As<StageInfo>();
    // Data of another kind leaves the slot as it was drawn last.
    if (!_info) return;

    const Ref<Table_Stage> row = _info->DataStage->TableData;
    // Stages are named by world and position, such as 3 - 4 for the fourth slot of world 3. The
    // event's stages have names of their own in the table.
    TMP_StageName->SetText(row->world_id == GameDefine::WorldID_Halloween
                               ? TextManager::GetText(row->stage_name)
                               : Format("{0} - {1}", row->world_id, _info->Index));
    TMP_Rareness->SetText(GameUtil::GetStageDifficulty(row->stage_degree));
    for (const Ref<Image>& box : Images_Box) box->Sprite = ResourceLoad::GetIcon(row->info_reward_box);
    ShowState();
}

void UIStage_List_Item::ShowState() {
    const bool cleared = _info->DataStage->IsCleared();
    // Next means not cleared, with the stage before it cleared or absent. If only the first of
    // three is cleared, the second is next and the third is locked.
    const bool next = !cleared && (!_info->DataPreStage || _info->DataPreStage->IsCleared());
    const Node node = cleared ? Node::Cleared : !next ? Node::Locked : _info->IsBossStage ? Node::Boss : Node::Open;

    // The sprites are indexed by the enumerator, so Sprites_Node has to be filled in the order of
    // Node.
    Image_Node->Sprite = Sprites_Node[int(node)];
    Image_Node->GetGameObject()->SetActive(!next);
    // Cleared stages can be played again; only locked ones refuse entry.
    Button_Enter->SetEnabled(cleared || next);
    Clear->SetActive(cleared);
    Box_Up->SetActive(false);
    Box_Down->SetActive(!cleared);
    CharacterInfo->SetActive(next);
    SD_LockedMonster->GetGameObject()->SetActive(!next);
    // The next stage shows the player's leader facing its boss. Cleared and locked stages share
    // the other figure and differ in animation and tint.
    if (next) {
        ShowLeader(_info->DataUser->LastPlayedTeam(), SD_Character, TMP_Level, TMP_Name);
        ShowBoss(SD_Monster, "Idle");
    } else {
        ShowBoss(SD_LockedMonster, cleared ? "Condition" : "Idle");
        // White is set explicitly, so a slot that showed a cleared stage before does not keep the
        // grey.
        SD_LockedMonster->SetColor(cleared ? BeatenTint : Color::White);
    }
}

void UIStage_List_Item::ShowBoss(const Ref<UICommonSDImage>& figure, const String& animation) {
    const Ref<Data_Character_Monster> boss = _info->DataStage->BossMonsterData();
    ShowCharacterFigure(figure, boss, animation);
    const auto enemy = boss ? Table_Manager::Instance()->GetData<Table_Enemy>(boss->ID()) : nullptr;
    // Without a boss or its enemy row the figure keeps the scale it had.
    if (!enemy) return;
    const float size = GameUtil::ToRate(enemy->stage_enemy_size);
    figure->GetTransform()->SetLocalScale({-size, size, 1}); // it faces left
}

void UIStage_List_Item::OnClickFirstReward() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    OpenPopup(WindowUIName::StageReward, {{Event_StageReward_StageInfo, _info->DataStage}});
}

void UIStage_List_Item::OnClickEnter() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // The popup gets the whole info and not just the stage, so the predecessor, the index and the
    // user travel along.
    OpenPopup(WindowUIName::Stage_Ready, {{Event_Stage_Info, _info}});
}

// Its buttons make their own sound.
void UIStage_List_Item::OnClickAudio() {}

void UIStage_Tutorial::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_Stage_Tutorial_Info);
    Button_FirstRewardDown->Clicked.Add(this, &UIStage_Tutorial::OnClickFirstReward);
    Button_Enter->Clicked.Add(this, &UIStage_Tutorial::OnClickEnter);
}

void UIStage_Tutorial::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // Opens the ready popup just as the Enter button does, but without the click sound.
    if (msgID == Event_Stage_Tutorial_Info) EnterStageInfo();
}

void UIStage_Tutorial::SetStageInfo(const Ref<Data_Stage>& info, const Ref<Data_User>& userData) {
    // Without a record the panel keeps its previous stage.
    if (!info) return;
    _info = info;
    // Predecessor, index and boss mark are left at their defaults, since this stage stands outside
    // any path.
    _stageInfo = New<UIStage_List_Item::StageInfo>();
    _stageInfo->DataStage = info;
    _stageInfo->DataUser = userData;

    TMP_StageName->SetText(TextManager::GetText(info->TableData->stage_name));
    // The difficulty label is fixed here, while list items derive theirs from the stage's degree.
    TMP_Rareness->SetText(TextManager::GetText("ui_stage_difficulty0"));
    Image_Box->Sprite = ResourceLoad::GetIcon(info->TableData->info_reward_box);
    ShowLeader(userData->LastPlayedTeam(), SD_Character, TMP_Level, TMP_Name);
    Button_Enter->SetEnabled(true);
}

void UIStage_Tutorial::EnterStageInfo() {
    // Null until SetStageInfo has received a record; a message or click before that opens nothing.
    if (_stageInfo) OpenPopup(WindowUIName::Stage_Ready, {{Event_Stage_Info, _stageInfo}});
}

void UIStage_Tutorial::OnClickFirstReward() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    if (_info) OpenPopup(WindowUIName::StageReward, {{Event_StageReward_StageInfo, _info}});
}

void UIStage_Tutorial::OnClickEnter() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    EnterStageInfo();
}
