/*
 * Fills the two popups that list the steps of awakening and of rebirth. Each subclass names the
 * message that brings its character, builds the step texts from its table and passes them with the
 * reached count to ShowLadder, which switches the faces and writes the labels.
 */
#include "game/screens/characters/upgrade/UpgradeLadders.h"

#include "engine/ui/Label.h"
#include "game/screens/characters/CharacterMarks.h"
#include "game/screens/characters/upgrade/AwakeningTab.h"
#include "game/screens/characters/upgrade/RebirthTab.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"

void UpgradeLadder::WriteSteps(const List<Ref<Label>>& labels, const List<Ref<Label>>& twins,
                               const List<String>& steps) {
    // With five steps and three labels only three are written; with fewer steps than labels the
    // rest keep their text. The twins are not counted, so they must be at least as many as the
    // labels.
    for (int step = 0; step < std::min(steps.Count(), labels.Count()); ++step) {
        labels[step]->SetText(steps[step]);
        twins[step]->SetText(steps[step]);
    }
}

void UpgradeLadder::ShowLadder(const List<String>& steps, int reached) {
    ShowGradeMark(GradeIcon, GradeMarkSprites, *_currentZovurari);
    ZovurariName->SetText(_currentZovurari->Name());
    // With two steps reached, faces 0 and 1 show as enabled and the others as disabled. Both lists
    // run by the same index and need the same length.
    for (int step = 0; step < Enables.Count(); ++step) {
        Enables[step]->SetActive(step < reached);
        Disables[step]->SetActive(step >= reached);
    }
    WriteSteps(AwakeInfos1, AwakeInfos2, steps);
}

List<String> UICharacterInfo_Upgrade_AwakenInfo::DescribeSteps() {
    const auto rows = Table_Manager::Instance()->GetDataList<Table_Advancement>();
    List<String> steps;
    // Row 0 is left out, so that entry 0 describes the first awakening and fits the count in
    // Awaken.
    for (int row = 1; row < rows.Count(); ++row)
        steps.Add(UICharacterInfo_Upgrade_Awaken::DescribeStep(rows[row]->advancement_id));
    return steps;
}

List<MessageID> UICharacterInfo_Upgrade_AwakenInfo::CharacterMessages() const {
    return {MessageID::Event_CharacterInfo_AwakenInfo};
}

void UICharacterInfo_Upgrade_AwakenInfo::UpdateInfo() {
    ShowAwakenMark(AwakeMark, AwakenSprites, *_currentZovurari);
    ShowLadder(DescribeSteps(), _currentZovurari->Awaken);
}

List<MessageID> UICharacterInfo_Upgrade_RebirthInfo::CharacterMessages() const {
    return {MessageID::Event_CharacterInfo_RebirthInfo};
}

void UICharacterInfo_Upgrade_RebirthInfo::UpdateInfo() {
    const int grade = int(_currentZovurari->Grade());
    List<String> steps;
    // No row is skipped here, so the rows must come in order of rebirth, starting with the first,
    // to match the reached count.
    for (const auto& row : Table_Manager::Instance()->GetDataList(&Table_Breaking_limits::char_grade, grade))
        steps.Add(UICharacterInfo_Upgrade_Rebirth::DescribeStep(row));
    ShowStars(Stars, _currentZovurari->Rebirth, true);
    ShowLadder(steps, _currentZovurari->Rebirth);
}
