#pragma once

#include "game/tables/Table_Base.h"

/// What opens a content: an account level, or a cleared stage.
enum class Type_ContentOpenLimit { Account = 1, Stage };

/// One step of a tutorial.
class Table_Tutorial : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int tutorial_type = 0;
    int tutorial_id = 0; // the tutorial that it belongs to
    int guide_type = 0;
    String guide_stringkey; // text key
    String guide_ui;
    String start_event_key;
    String touch_event_key;
    String story;
};

/// A page of help.
class Table_Help : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int help_type = 0;
    int help_form = 0;    // its layout
    String help_title;    // text key
    String help_resource; // a picture
    String help_explain;  // text key
};

/// Links to pages of help. The client does not read it.
class Table_Help_navigation : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int help_id = 0;
};

/// When a feature opens, and how that is told.
class Table_Contents_open_info : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    String name;               // a note of the designers
    int priority = 0;          // higher notices come first; none at 0 or less
    int limit_type = 0;        // Type_ContentOpenLimit
    int limit_value = 0;       // that level or stage
    String limit_string;       // text key, shown while locked
    String open_string;        // text key
    int result_navigation = 0; // Type_Navigation
    int tooltip_id = 0;
    int enter_tutorial_id = 0;
};

/// The guidance on first entering a feature.
class Table_Contents_enter_info : public Table_Base {
public:
    static constexpr int KeyColumn = 0;

    int id = 0;
    int tooltip_id = 0;
    int enter_tutorial_id = 0;
    int next_tutorial_id = 0;
    String open_string; // text key
};
