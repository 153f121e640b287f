/*
 * Describes the calls that claim rewards tied to the user: levels, premium levels, progress,
 * returning, stories and subscriptions. Each is a POST, and the target, where there is one, is
 * part of the path. Alongside the rewards, several answers return a marker of what has been
 * claimed, either one number or a list of ids, which the receiver can use to keep its own state in
 * step.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"
#include "game/net/records/ItemInfo.h"
#include "game/net/records/UserInfoRewardRelated.h"

namespace Network {

class Packet_LevelReward : public Packet<Packet_LevelReward> {
public:
    struct Encrypted : UserInfoRewardRelated {
        // One number stands for all claims so far: with 10, the levels up to 10 are done. The
        // premium rewards below use a list of ids instead, so the two need different checks.
        int level_reward = 0; // claimed up to this level
        List<Ref<RewardInfo>> rewards;
    };

    Packet_LevelReward() : Packet(PacketID::LevelReward, "POST", "/user/level-reward") {}
    Ref<Encrypted> Response;
};

class Packet_UserLevelPremiumReward : public Packet<Packet_UserLevelPremiumReward> {
public:
    struct Encrypted : UserInfoRewardRelated {
        List<int> level_preward_ids;
        List<Ref<RewardInfo>> rewards;
    };

    // The target level goes into the path, so each packet claims for one level: 20 gives
    // "/user/level-premium-reward/20".
    explicit Packet_UserLevelPremiumReward(int targetLevel)
        : Packet(PacketID::UserLevelPremiumReward, "POST", PathWith("/user/level-premium-reward/{}", targetLevel)),
          TargetLevel(targetLevel) {}

    int TargetLevel;
    Ref<Encrypted> Response;
};

class Packet_AstronReward : public Packet<Packet_AstronReward> {
public:
    // Has no list of rewards; what the call brings shows in the cash value.
    struct Encrypted : Object {
        int astron_progress = 0;
        int cash = 0;
    };

    Packet_AstronReward() : Packet(PacketID::AstronReward, "POST", "/user/astron-reward") {}
    Ref<Encrypted> Response;
};

class Packet_UserWalcomBackReward : public Packet<Packet_UserWalcomBackReward> {
public:
    struct Request_UserWalcomBackReward : Packet_Base::Request {
        // Left empty when no offer was picked, so that no tag, not even 0, is sent as a choice by
        // mistake.
        std::optional<int> select; // the tag of the offer picked
    };
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        // Optional, so a handler can tell an answer without this value from one that sets it to 0.
        std::optional<int> welcome_back_reward;
    };

    Packet_UserWalcomBackReward() : Packet(PacketID::UserWalcomBackReward, "POST", "/user/welcome-back-reward") {}

    Ref<Request_UserWalcomBackReward> Request = New<Request_UserWalcomBackReward>();
    Ref<Encrypted> Response;
};

class Packet_UserStories : public Packet<Packet_UserStories> {
public:
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
        // A list, although the call names one story, so a handler must not expect a single id.
        List<int> story_reward_ids;
    };

    explicit Packet_UserStories(int storyId)
        : Packet(PacketID::UserStories, "POST", PathWith("/user/stories/{}", storyId)), StoryId(storyId) {}

    int StoryId;
    Ref<Encrypted> Response;
};

class Packet_UserSubscriptions : public Packet<Packet_UserSubscriptions> {
public:
    // Carries no subscription state of its own beyond the rewards and the inherited fields.
    struct Encrypted : UserInfoRewardRelated {
        List<Ref<RewardInfo>> rewards;
    };

    explicit Packet_UserSubscriptions(int subscriptionId)
        : Packet(PacketID::UserSubscriptions, "POST", PathWith("/user/subscriptions/{}", subscriptionId)),
          SubscriptionId(subscriptionId) {}

    int SubscriptionId;
    Ref<Encrypted> Response;
};

} // namespace Network
