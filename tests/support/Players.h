#pragma once

#include "game/player/Data_User.h"

/// The two answers that make a player, as JSON.
struct PlayerAnswers {
    String login;
    String heroes;
};

/// "Wren", level 12, on the demo's tables. She owns the characters 1 to 5 and has pieces of 6; her first team is 1 to 4
/// and her other three are empty. She has some of every currency, a production that runs, and an opponent in each
/// arena.
PlayerAnswers DemoAnswers();

/// 300 characters and 2,000 items. Puts 300 rows in the place of `Table_Character`.
PlayerAnswers LargeAnswers();

/// As after the login, without a server. Like the login it stores the user id and posts `Event_InfoUpdate_Zovuraris`.
Ref<Data_User> MakePlayer(const PlayerAnswers& answers);

/// The player of `DemoAnswers`. Members of the given JSON object take the place of those of her login answer:
/// `DemoPlayer(R"({"level":1,"gold":0})")`.
Ref<Data_User> DemoPlayer(const String& changes = "{}");
