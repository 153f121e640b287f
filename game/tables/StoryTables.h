#pragma once

#include "game/tables/Table_Base.h"

/// A chapter.
class Table_Story : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String chapter_name;     // text key
    String title_name;       // text key
    String image;            // of a character's story also that character's image_key
    int story_type = 0;      // 1 the main story, 2 a character's
    int story_condition = 0; // the account level or the awakening step that opens it
    String story_low_num;    // its Table_Story_low episodes, joined by "#"
    String low_condition;    // what opens each of them, in the same order
};

/// An episode.
class Table_Story_low : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    // For `story_type`.
    static constexpr int Scene = 0;
    static constexpr int Battle = 1;

    int id = 0;
    int story_type = 0;
    String title_name; // text key
    String image;
    String story_file_name; // the scenario
    int stage_story_id = 0; // its battle in Table_Stage_story
    String story_file_name_2;
    int reward_type = 0, reward_id = 0, reward_count = 0;
};

/// A battle inside an episode, fought with given characters; the first of them leads.
class Table_Stage_story : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int stage_set_turn_frist = 0; // not 0: the enemies begin
    String stage_set_map;
    int stage_enemy_placement_id = 0; // the stage_id of its Table_Stage_enemy_placement rows
    int stage_set_lv = 0;             // of the enemies
    int stage_set_skill_lv = 0;
    String stage_set_ai_phase;
    int sorvl_set_lv = 0;
    int sorvl_set_skill_lv = 0;
    int sorvl_set_rebirth_grade = 0; // the limit-break level
    int sorvl_set_equipment_grade = 0;
    int sorvl_set_1_id = 0;
    String sorvl_set_1_slot;
    int sorvl_set_1_passive_add = 0; // takes the place of its first passive skill
    int sorvl_set_2_id = 0;
    String sorvl_set_2_slot;
    int sorvl_set_2_passive_add = 0;
    int sorvl_set_3_id = 0;
    String sorvl_set_3_slot;
    int sorvl_set_3_passive_add = 0;
    int sorvl_set_4_id = 0;
    String sorvl_set_4_slot;
    int sorvl_set_4_passive_add = 0;
};

/// The clips of one speaker. Scenarios name them by field, so the fields' names are part of the content.
class Table_Story_Voice : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String char_name; // as scenarios name the speaker
    String common_1, common_2;
    String laugh_1, laugh_2;
    String angry_1, angry_2;
    String surprise_1, surprise_2;
    String sad_1, sad_2;
    String opposition_1, opposition_2;
    String greet_1, greet_2;
    String skill_1_1, skill_1_2, skill_1_3;
    String skill_2_1, skill_2_2, skill_2_3;
    String skill_3_1, skill_3_2;
    String d_common_1, d_common_2;
    String d_laugh_1, d_laugh_2;
    String d_angry_1, d_angry_2;
    String d_surprise_1, d_surprise_2;
    String d_sad_1, d_sad_2;
    String d_opposition_1, d_opposition_2;
    String d_greet_1, d_greet_2;

    /// None for a name that is no text field.
    String GetText(const String& fieldName) const;
};
