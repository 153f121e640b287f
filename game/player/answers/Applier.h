#pragma once

#include "engine/text/Format.h"
#include "game/core/UIStateInfoManager.h"
#include "game/net/records/UserInfoRewardRelated.h"
#include "game/player/Data_User.h"
#include "game/player/OrDefault.h"
#include "game/player/UserController.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/answers/AnswerTable.h"

namespace Internal {

/// The base of a family of answers, whose methods apply one kind each. One is made for every answer.
class Applier {
public:
    explicit Applier(UserController& controller);

protected:
    using Currency = GameAnalyticsManager::Currency;
    using ItemType = GameAnalyticsManager::ResourceItemType;
    using Reason = GameAnalyticsManager::ResourceItemID;
    using Event1 = GameAnalyticsManager::Event1;
    using Event2 = GameAnalyticsManager::Event2;

    void SetReward(Network::UserInfoRewardRelated& answer);
    void Count(Type_Achievement achievement, int value = 0);
    /// Tells the account platform.
    void Track(const String& eventName);
    /// Tells a battle's result screen where the player and these characters stand, before they gain anything.
    void SendPreInfos(const List<Ref<Network::HeroInfo>>& heroes);
    /// Leaves the diamonds for a new best grade, or that there are none, for an arena's result screen.
    void NoteGradeReward(std::optional<int> diamonds, UIStateInfoManager::Key key, Reason reason);

    int GoldSpent() const { return _goldBefore - user.Gold; }
    int DiamondsSpent() const { return _diamondsBefore - user.Diamond; }

    UserController& controller;
    Data_User& user;
    GameAnalyticsManager& analytics;

private:
    Ref<Data_User> _kept; // whatever the listeners to an immediate message do
    int _goldBefore;
    int _diamondsBefore;
};

template <class Family, class Taken>
void Invoke(void (Family::*method)(Taken&), UserController& controller, const Ref<Network::Packet_Base>& packet) {
    const Ref<Object> answer = packet->ResponseData();
    const Ref<Taken> taken = std::derived_from<Taken, Network::Packet_Base> ? packet.As<Taken>() : answer.As<Taken>();
    if (taken && (answer || std::same_as<Taken, Network::Packet_Base>)) (Family{Applier(controller)}.*method)(*taken);
}

/// A method as a step of an `AnswerTable`. It takes the answer's record, or the packet if it needs the request too, and
/// is not called with one of another class.
template <auto Method>
void By(UserController& controller, const Ref<Network::Packet_Base>& packet) {
    Invoke(Method, controller, packet);
}

} // namespace Internal
