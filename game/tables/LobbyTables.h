#pragma once

#include "game/tables/Table_Base.h"

/// A background of the lobby.
class Table_Background_img_info : public Table_Base {
public:
    int index = 0;
    String name;    // text key
    String explain; // text key
    String thumbnail;
    String resource;
    String reward_effect_name;
    String icon_name;
    String iimit_string;    // text key, shown while locked
    int navigation_get = 0; // Type_Navigation
};

/// A choice for the lobby.
class Table_Lobby_back_info : public Table_Base {
public:
    int index = 0;
    int type = 0; // 2 is music
    String name;  // text key
    String thumbnail;
    String resource; // of music the track
};
