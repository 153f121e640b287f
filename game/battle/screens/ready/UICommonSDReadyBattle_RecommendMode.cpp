/*
 * Shows the character that a stage asks for. `SetStageInfo` gives the hint once for a stage and
 * remembers that in the saved data, while `CheckRecommendCharacter` compares a team with the stage
 * and sets the dimming of the start button. Both use `ShowCharacter`, which also stores the id.
 */
#include "game/battle/screens/ready/UICommonSDReadyBattle_RecommendMode.h"

#include "game/core/SaveManager.h"
#include "game/player/Data_User.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"

void UICommonSDReadyBattle_RecommendMode::CheckRecommendCharacter(const Ref<Table_Stage>& stageTable,
                                                                  const Ref<Data_User>& user, int curTeamIndex) {
    StartButtonDim->SetActive(false);
    RecommendCharacter->SetActive(false);
    // `ShowCharacter` has to succeed before the team is compared, since the comparison below reads
    // the `RecommendCharacterID` that it sets.
    if (stageTable->need_character_id < 1 || !ShowCharacter(stageTable->need_character_id)) return;

    const Ref<Data_Team_Zovurari> team = user->GetTeamByIndex(curTeamIndex);
    const Ref<Data_Stage> stage = user->GetStageData(stageTable->id);
    // Having no team at all counts as lacking the character.
    const bool isMissing = !team || !team->ZovurariIDs.Contains(RecommendCharacterID);
    // A cleared stage no longer gets the hint, but its start button is dimmed all the same.
    Fingers->SetActive(isMissing && !(stage && stage->IsCleared()));
    StartButtonDim->SetActive(isMissing);
}

int UICommonSDReadyBattle_RecommendMode::GetNeedCharacterID() const {
    return RecommendCharacterID;
}

void UICommonSDReadyBattle_RecommendMode::SetStageInfo(const Ref<Table_Stage>& stageTable, const Ref<Data_User>& user) {
    constexpr auto Seen = SaveManager::Key::StageRecommendCharacter;
    _userData = user;
    for (const Ref<GameObject>& part : {Fingers, RecommendCharacter, StartButtonDim}) part->SetActive(false);

    const String stageID = std::to_string(stageTable->id);
    if (stageTable->need_character_id < 1 || SaveManager::ContainsStringListItem(Seen, stageID)) return;
    // Noted at once, so the next call for this stage returns above with every part hidden.
    SaveManager::AddStringListItem(Seen, stageID);
    Fingers->SetActive(true);
    ShowCharacter(stageTable->need_character_id);
}

bool UICommonSDReadyBattle_RecommendMode::ShowCharacter(int id) {
    const auto character = Table_Manager::Instance()->GetData<Table_Character>(id);
    // Without a row, the slot and the stored id keep their former values.
    if (!character) return false;
    RecommendCharacterSlot->Set(character->grade, character->image_key);
    RecommendCharacterID = id;
    RecommendCharacter->SetActive(true);
    return true;
}
