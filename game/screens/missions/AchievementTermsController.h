#pragma once

#include "game/core/bus/MessageListener.h"

class Data_User;
class Msg_EventMissionInfo;
class Table_Achievement_terms;

namespace Network {
class EventMissionInfo;
class Packet_StageComplete;
} // namespace Network

/// The progress of the event missions, for their panels. It counts along with the server, so that progress shows at
/// once; the server's next list of missions replaces whatever it has counted.
class AchievementTermsController : public MessageListener {
public:
    // What a mission counts, with its parameters.
    static constexpr int World_Skill = 1;         // stages of a world that are finished with a skill
    static constexpr int Stage_Skill = 2;         // uses of a skill
    static constexpr int World_Character = 100;   // stages of a world that are played with a character
    static constexpr int Stage = 101;             // plays of a stage
    static constexpr int Stage_Monster = 102;     // monsters of a kind
    static constexpr int Character_Level = 200;   // the level of a character
    static constexpr int Character_Awaken = 201;  // the awakening of a character
    static constexpr int Equipment_Level = 202;   // the level of an item
    static constexpr int Character_Enchant = 203; // enchants on the items of a character
    static constexpr int Skill_Level = 204;       // the level of a skill

    /// Whether a chain holds this mission.
    bool CheckAddedAchievement(int id) const;
    void AddNextAchievement(const Ref<Table_Achievement_terms>& row, const List<Ref<Table_Achievement_terms>>& chain);

    // Each changes every mission of that kind and those parameters.
    void AddAchievement(int condition, int conditionValue1, int conditionValue2, int count);
    void SetAchievement(int condition, int conditionValue1, int value);
    void SetAchievementValueAdd(int condition, int conditionValue1, int value);

    /// For each chain, its first step that is not claimed.
    Ref<Msg_EventMissionInfo> CreateEventMissionInfo() const;
    Ref<Network::EventMissionInfo> GetEventMissionInfo(int id) const;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void BuildIndexes();
    void OnAnswer(const Any& answer);
    void CountGrowth(const Any& answer);
    void CountStage(const Ref<Network::Packet_StageComplete>& packet);
    /// Makes those that are missing. Without a second parameter, that is not compared.
    List<Ref<Network::EventMissionInfo>> GetRecords(int condition, int value1, std::optional<int> value2);
    bool CanClaimAny() const;

    Ref<Data_User> _userData;
    bool _requestNet = false;                                       // a panel waits for the server's list
    Map<int, List<Ref<Table_Achievement_terms>>> _achievementTerms; // by kind
    Map<int, List<Ref<Table_Achievement_terms>>> _mainAchievements; // the chains, by the id of their first step
};
