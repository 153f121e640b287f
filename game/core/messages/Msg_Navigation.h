#pragma once

#include "engine/object/Any.h"
#include "game/core/Type_Navigation.h"

/// Where to take the player, with a value for the screen there.
class Msg_Navigation : public Object {
public:
    Msg_Navigation(Type_Navigation navigation, int value) : Navigation(navigation), Value(value) {}

    Type_Navigation Navigation;
    int Value;
};

/// Where to take the player for a tutorial.
class Msg_NavigationGotoTutorial : public Object {
public:
    Type_Navigation Navigation = Type_Navigation::Lobby;
    int TooltipID = 0;
    int TutorialID = 0;
    int NextTutorialID = 0;
};

/// Where to take the player to be shown what has just been unlocked.
class Msg_NavigationGotoUnlockContents : public Object {
public:
    Type_Navigation Navigation = Type_Navigation::Lobby;
    int Tooltip = 0;
    int TutorialID = 0;
};
