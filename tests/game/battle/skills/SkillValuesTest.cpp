/*
 * Checks how the numbers in a skill description are found, filled in and handed back. The first
 * tests work over the message bus: a SkillValueManager in the scene takes in a character's values
 * and answers a question through the callback that the question carries, and Ask gathers those
 * answers. A manager must therefore exist, and the character's values must have been sent, before
 * anything is asked. The last tests go below the messages, to the comma-separated rows that become
 * graph variables and to the editor that writes such rows.
 */
#include "engine/text/Strings.h"
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/battle/skills/GraphRunner.h"
#include "game/battle/skills/MacroTypes.h"
#include "game/battle/skills/values/SkillValueManager.h"
#include "game/player/characters/Data_Character_Monster.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/BattleTables.h"
#include "game/tables/SkillTables.h"
#include "game/tables/Table_Manager.h"
#include "tests/support/LogWatch.h"
#include "tests/support/Players.h"
#include "tests/support/ScreenStage.h"

using enum MessageID;

namespace {

Ref<SkillValueManager> AddManager(bool inGame) {
    const auto manager = GameObject::Create("Values")->AddComponent<SkillValueManager>();
    manager->InGame = inGame;
    return manager;
}

/// The texts that the callback is given, in order.
List<String> Ask(MessageID how, int characterID, int skillID, int level, int rank, const String& text = nullptr) {
    const auto ask = New<Msg_BattleGetSkillValue>();
    ask->CharacterID = characterID;
    ask->SkillID = skillID;
    ask->SkillLevel = level;
    ask->SkillRank = rank;
    ask->SkillExplicationInfo =
        New<Data_Skill>(characterID, Type_Skill::Awaken, skillID, 0, level, nullptr)->GetSkillExplication(rank);
    if (!text.IsNone()) ask->SkillExplicationInfo->Text = text;
    // A text without a marker has nothing to fill in, so its list of values is emptied to match.
    if (!Strings::Contains(ask->SkillExplicationInfo->Text, "@")) ask->SkillExplicationInfo->ChangeValueList.Clear();
    const List<String> answers;
    // The callback holds a copy of the list, yet the caller sees what it adds, because copies of a
    // List share their contents.
    ask->Callback = Callback(nullptr, [answers](const String& answer) { answers.Add(answer); });
    Send(how, ask);
    return answers;
}

} // namespace

TEST(SkillValues, FillsADescriptionMarkerByMarker) {
    AddManager(false);
    Send(Event_Info_UserData, DemoPlayer());
    Send(Call_Info_SetCharcterSkillValue_ID, 1);
    Send(Call_Info_SetCharcterSkillValue_ID, 999);

    // Foxfire at rank 2 and level 4: 12000 + 3 x 600, 3500, two turns.
    const List<String> answers = Ask(Call_Info_GetSkillValue, 1, 102, 4, 2, "@1@ @2@ @3@");
    ASSERT_EQ(answers.Count(), 3);
    // Each marker brings one more answer, and only the last has all of them filled. Rates are
    // shown divided by 100, so 13800 gives 138 and 3500 gives 35, while the turns stay as they
    // are.
    EXPECT_EQ(answers.Last(), "138 35 2");
    EXPECT_THAT(Ask(Call_Info_GetSkillValue, 1, 102, 4, 2, "Sings."), testing::ElementsAre("Sings."));
    // The manager was added with InGame false, so a question meant for the battle gets no answer
    // at all.
    EXPECT_TRUE(Ask(Call_Info_GetInGameSkillValue, 1, 102, 4, 2).IsEmpty());

    // No values were sent for character 2, so the lookup logs an error and the callback is not
    // called.
    ExpectError("GetValue:2201");
    EXPECT_TRUE(Ask(Call_Info_GetSkillValue, 2, 201, 1, 1).IsEmpty());
}

TEST(SkillValues, EveryDemoSkillHasAllTheValuesOfItsDescription) {
    const auto inLobby = AddManager(false);
    // Both managers are needed, since the loop below asks each skill in the lobby's way and in the
    // battle's way.
    const auto inBattle = AddManager(true);
    const auto monster = Table_Manager::Instance()->GetDataList<Table_Enemy>().First();
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Skill_info>()) {
        if (!row->skill_prefab_name.Str().starts_with("Skill_")) continue;
        // The first enemy of the table is made to carry each skill in turn, so a skill is tested
        // whether or not any character owns it.
        const auto bearer = New<Data_Character_Monster>(monster, 1, 1, "", "");
        bearer->SkillList = {New<Data_Skill>(monster->id, Type_Skill::Active, row->id, 0, 1, bearer)};
        Send(Call_Info_SetCharcterSkillValue, bearer);
        for (const MessageID how : {Call_Info_GetSkillValue, Call_Info_GetInGameSkillValue})
            for (const int rank : {1, 2, 3}) {
                const List<String> answers = Ask(how, monster->id, row->id, 5, rank);
                // This must be an assertion that stops the test, because Last() below needs at
                // least one answer.
                ASSERT_FALSE(answers.IsEmpty()) << row->id;
                EXPECT_FALSE(Strings::Contains(answers.Last(), "@")) << answers.Last();
            }
    }
}

TEST(SkillValues, RowsApplyByAPartOfTheNameAndAreTyped) {
    // Values that are not whole numbers are logged, even True and Stat_HP, which are then
    // understood by their type.
    for (const char* text : {"True", "Stat_HP", "Stat_Nothing", "Odd_Prefix", "1.5"}) ExpectError(text);
    const auto object = GameObject::Create("Graph");
    const auto info = New<CharacterSkillValueInfo>();
    // A row applies if its first field is part of "Fox_Leap": Fox, Leap and the empty name do, Owl
    // does not. The lone "Fox" has no value to give, and the blank line ends the reading, so Late
    // is not loaded. The carriage return and the space before 12 do no harm.
    info->Load("Fox,Count, 12\r\nFox_Leap,Flag,True\nLeap,Kind,Stat_HP\nFox,Unknown,Stat_Nothing\nFox,Odd,Odd_Prefix\n"
               "Fox\nOwl,Other,1\n,Fraction,1.5\n\nFox,Late,1",
               "Fox_Leap", object);

    const Map<String, Any> values = object->GetComponent<GraphVariables>()->Values;
    EXPECT_EQ(Strings::Join(values.Keys(), " "), "Count Flag Kind Fraction");
    EXPECT_EQ(values["Count"], Any(12));
    EXPECT_EQ(values["Flag"], Any(true));
    EXPECT_EQ(values["Kind"], Any(Type_SkillEditor_Stat::Stat_HP));
    EXPECT_EQ(values["Fraction"], Any("1.5"));
    // A value that fits no type does not become a graph variable, but its text can still be read
    // from the info.
    EXPECT_EQ(info->GetValue("Odd"), "Odd_Prefix");
}

TEST(SkillValues, TheEditorWritesItsOwnRowsLast) {
    const auto editor = GameObject::Create("Skill_Nova")->AddComponent<BoltMacro_SkillEditor>();
    editor->SetValue("Power1", 5);
    const std::string saved = editor->GetSaveText();
    // The object's name becomes the first field of its rows. Only Power1 was set here, so
    // PowerPerLevel shows that values which were not touched are written too.
    EXPECT_TRUE(saved.ends_with("\nSkill_Nova,Power1,5\nSkill_Nova,PowerPerLevel,2400")) << saved;
    EXPECT_EQ(Strings::Split(saved, "\n").Count() + 5, editor->GetArrayData().Count());
}
