/*
 * Fills the window that lists a stage's monsters: one view for the boss and a fixed set of views
 * for the other kinds. A message that carries a `Data_Stage` reaches SetInfo, which passes the
 * boss and the sorted-out minions to ShowMonster. That helper hides a view without a monster and
 * lets the others look up name and picture by ID in `Table_Enemy`.
 */
#include "game/screens/world/details/UIStageMonsterWindow.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/TextManager.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/teams/Data_Team_Monster.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/BattleTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/Pictures.h"

namespace {

/// One of each kind, in the order in which they are met.
List<Ref<Data_Character_Monster>> MinionsOf(const Ref<Data_Stage>& stage) {
    List<Ref<Data_Character_Monster>> minions;
    for (const auto& [phase, team] : stage->MonsterTeams()) {
        for (const Ref<Data_Character_Monster>& monster : team->SlotCharacterList()) {
            if (team->HasBoss() && monster == team->BossInfo()->MonsterData) continue;
            // The first monster met with an ID stands for its kind, so its level is the one shown:
            // level 5 in one wave and level 8 in a later one give a single entry with level 5.
            if (!minions.Exists([&](const auto& other) { return other->ID() == monster->ID(); })) minions.Add(monster);
        }
    }
    return minions;
}

void ShowMonster(const Ref<UIStageMonsterInfo>& view, const Ref<Data_Character_Monster>& monster) {
    view->GetGameObject()->SetActive(bool(monster));
    if (monster) view->Set(monster->ID(), monster->Level);
}

} // namespace

void UIStageMonster_Button_SkillInfo::SetMonsterID(int monsterID) {
    _monsterID = monsterID;
}

void UIStageMonsterInfo::Set(int id, int level) {
    const auto enemy = Table_Manager::Instance()->GetData<Table_Enemy>(id);
    // Without a table row the name is empty and the picture null, while level and ID are still
    // set.
    MonsterName->SetText(enemy ? TextManager::GetText(enemy->name) : "");
    MonsterLevel->SetText(FormatValue(level));
    ShowSprite(MonsterImage, enemy ? ResourceLoad::GetCharacterPotraitImage(enemy->image_key) : nullptr);
    SkillInfoButton->SetMonsterID(id);
}

void UIStageMonsterWindow::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Event_StageMonster_StageInfo);
}

void UIStageMonsterWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // The type of the data decides here, not the message ID; anything but a stage is ignored.
    if (const auto stage = data.As<Data_Stage>()) SetInfo(stage);
}

void UIStageMonsterWindow::SetInfo(const Ref<Data_Stage>& stage) {
    ShowMonster(BossInfo, stage->BossMonsterData());
    const auto minions = MinionsOf(stage);
    // The views set the limit: with three views, five kinds lose the last two, and two kinds leave
    // the third view hidden.
    for (int index = 0; index < MonsterInfos.Count(); ++index)
        ShowMonster(MonsterInfos[index], minions.HasIndex(index) ? minions[index] : nullptr);
}
