#pragma once

#include "engine/scene/GameObject.h"

class Image;
class Label;

/// Who a player is in an arena.
class ArenaPlayerLabels : public Component {
public:
    Ref<Label> Name;
    Ref<Label> GuildName;           // may be none
    Ref<GameObject> GuildNameGroup; // likewise; hidden for a player without a guild
    Ref<Label> Level;
    Ref<Label> Rank;   // the grade's name
    Ref<Label> Rating; // may be none
    Ref<Image> RankGradeIcon;

protected:
    void ShowPlayer(const String& name, const String& guildname, int level, int grade, int rating);
};

class UIPvPUserInfo : public ArenaPlayerLabels {
public:
    Ref<Label> TotalPowers;

    // One for each of the group arena's teams; they show only when those are given.
    List<Ref<GameObject>> TeamPowers;
    List<Ref<Label>> TeamPowerTexts;

    void Set(const String& name, const String& guildname, int level, int power, int grade, int rating);
    void Set(const String& name, const String& guildname, int level, int power1, int power2, int power3, int grade,
             int rating);

protected:
    void OnCreate() override;
};

class UIPvP3vs3UserInfo : public ArenaPlayerLabels {
public:
    Ref<Label> Power;

    void Set(const String& name, const String& guildname, int level, int power, int grade, int rating);

protected:
    void OnCreate() override;
};
