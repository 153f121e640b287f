#pragma once

#include "game/ui/lists/UIListItemBase.h"

class Image;
class UICommonCharacterSlot;
class UICommonTeamInfo;
class UIPvPUserInfo;

namespace Network {
class BattleTeamInfo;
class PublicTeamInfo;
} // namespace Network

/// Another player with its teams, as the history and the rankings list it.
class ArenaPlayerInfo : public Object {
public:
    class CharacterInfo : public Object {
    public:
        String ResourceKey;
        int Level = 0;
        int Grade = 0;
        int Awaken = 0;
        int Rebirth = 0;
        bool Leader = false;
    };

    class TeamInfo : public Object {
    public:
        int TeamPower = 0;
        int TeamLeaderID = 0;
        List<Ref<CharacterInfo>> CharacterInfos; // none for an empty place, and for a character without a row

        void ShowMembers(const Ref<UICommonTeamInfo>& row) const;
    };

    String UserResourceKey;
    String UserName;
    String GuildName = "";
    int UserLevel = 0;
    int UserGrade = 0;
    int UserRating = 0;
    List<Ref<TeamInfo>> TeamInfos;

    // As many as the arena has, so that a record with too few is shown like the others.
    void SetTeams(const List<Ref<Network::BattleTeamInfo>>& teams, bool pvp3vs3);
    void SetTeams(const List<Ref<Network::PublicTeamInfo>>& teams, bool pvp3vs3);

    /// From either of the server's records of a player.
    template <class Record>
    void SetPlayer(const Record& player) {
        UserResourceKey = GetResourceKey(player.profile_hero_id);
        UserName = player.name;
        UserLevel = player.level;
        UserGrade = player.grade;
        UserRating = player.rating;
    }

private:
    static String GetResourceKey(int characterID);
};

/// Shows the members of a player's one team, or the leaders of its three.
class ArenaPlayerRow : public UIListItemBase {
public:
    Ref<Image> UserImage;
    Ref<UIPvPUserInfo> PvPvUserInfo;
    Ref<UICommonTeamInfo> CommonTeamInfo;
    Ref<GameObject> PvP1vs1;
    Ref<GameObject> PvP3vs3;
    List<Ref<UICommonCharacterSlot>> PvP3vs3InfoSlots;

protected:
    void ShowPlayer(const Ref<ArenaPlayerInfo>& player);
};
