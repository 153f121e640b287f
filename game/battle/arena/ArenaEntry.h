#pragma once

#include "game/battle/arena/ArenaPart.h"
#include "game/player/arena/Data_PvPEnemy.h"
#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/UIButtonBase.h"

class Msg_BattlePvPReady;
class Msg_BattleStaistics;

/// The three matches of the group arena. Each is fought in a scene of its own, so this lives in the screen state.
class ArenaSeries {
public:
    static void Reset();

    /// The match that is being fought, from 0; after the last, their number.
    static int GetMatch();

    /// None for a match that has not been fought.
    static std::optional<bool> GetOutcome(int match);

    static int CountWins();
    static int GetPlayTime();

    /// The stored list itself, which is made if there is none.
    static List<Ref<Msg_BattleStaistics>> GetStatistics();

    static void EndMatch(bool win, int seconds);
};

/// The way into an arena battle: first the versus screen, and once that says `Event_PvPBattle_LoadingReady`, the scene.
class ArenaEntry {
public:
    /// Without one the player is told so.
    static bool CheckTicket(const Ref<Data_User>& user, bool pvp3vs3);

    /// In the group arena, of the current match.
    static void ShowVersus(const Ref<Data_User>& user, const Ref<Data_PvPEnemy>& enemy, bool pvp3vs3);

    /// Readies the teams of both sides.
    static Ref<Msg_BattlePvPReady> CreateReady(const Ref<Data_User>& user, const Ref<Data_PvPEnemy>& enemy,
                                               bool pvp3vs3);

    static void LoadBattle(const Ref<Msg_BattlePvPReady>& ready);
};

/// A button that pays for a battle and leads into it.
class ArenaChallengeButton : public ArenaPart<UIButtonBase> {
protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    /// Locks the input until the battle has loaded or the server has refused. Does nothing while one is under way.
    void Challenge(const Ref<Network::Packet_Base>& packet);

    /// A request that names the opponent.
    template <class Packet>
    Ref<Packet> Against() const {
        const auto packet = New<Packet>();
        packet->Request->enemy_id = _enemyData->UserID;
        return packet;
    }

    Ref<Data_PvPEnemy> _enemyData;

private:
    void OnAccepted();

    Ref<PendingRequest> _request = New<PendingRequest>();
    bool _start = false; // the server has accepted
};
