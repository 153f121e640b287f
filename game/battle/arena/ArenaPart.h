#pragma once

// What the parts of the two arenas share, in the battle and around it.

#include "engine/object/List.h"
#include "engine/object/String.h"

class Data_PvPEnemy;
class Data_PvPStanding;
class Data_Team_Characters;
class Data_User;
class Image;
class Label;
class UICommonTeamInfo;

/// A component that is written once for both arenas. It serves that of one team, unless its class is a `GroupTwin`.
template <class Base>
class ArenaPart : public Base {
protected:
    bool _pvp3vs3 = false;
};

/// `class UIPvP3vs3_Button_History : public GroupTwin<UIPvP_Button_History> {};`
template <class Part>
class GroupTwin : public Part {
protected:
    GroupTwin() { this->_pvp3vs3 = true; }
};

/// Reads the player and the opponents alike, whichever the arena.
class ArenaTeams {
public:
    static Ref<Data_PvPStanding> GetStanding(const Ref<Data_User>& user, bool pvp3vs3);

    // In fighting order. An opponent's teams are made anew; one that it lacks is empty.
    static List<Ref<Data_Team_Characters>> OfPlayer(const Ref<Data_PvPStanding>& standing);
    static List<Ref<Data_Team_Characters>> OfEnemy(const Ref<Data_PvPEnemy>& enemy, bool pvp3vs3);

    static int SumPower(const List<Ref<Data_Team_Characters>>& teams);

    /// Empty for a team without a leader.
    static String GetLeaderKey(const Ref<Data_Team_Characters>& team);
};

/// The pictures that most arena screens show. What has no picture is hidden, and a place without a member is blank.
class ArenaViews {
public:
    static void ShowGradeIcon(const Ref<Image>& icon, int grade);
    static void ShowPortrait(const Ref<Image>& portrait, const String& resourceKey);
    static void ShowPortraitOf(const Ref<Image>& portrait, int characterID);
    static void ShowTeam(const Ref<UICommonTeamInfo>& row, const Ref<Data_Team_Characters>& team);
    static void ShowTeams(const List<Ref<UICommonTeamInfo>>& rows, const List<Ref<Label>>& powers,
                          const List<Ref<Data_Team_Characters>>& teams);
};
