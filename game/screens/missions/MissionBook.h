#pragma once

#include "engine/object/Any.h"
#include "engine/object/List.h"

class Data_User;
class RewardClaim;

/// What a row of achievements or missions shows.
class MissionEntry : public Object {
public:
    /// The table that it comes from.
    enum class TypeCheck { Achievement, DailyMission, WeeklyMission, StageMission };

    int ID = 0;
    TypeCheck CheckType = TypeCheck::Achievement;
    int Type = 0; // the `Type_Achievement` that it counts
    int StageID = 0;
    String Name;
    String Explanation;
    int CurGage = 0;
    int MaxGage = 0;
    int RewardCurrencyID = 0;
    int RewardID = 0;
    int RewardCount = 0;
    int Trophy = 0;        // its grade, from 0
    int Point = 0;         // for the season pass
    bool Complete = false; // the target is reached; of the counted kinds, only until it is claimed
    bool Finish = false;   // claimed
    Ref<Data_User> UserData;
};

/// The rules and requests of the four kinds of missions, which the achievements screen and the season pass share.
class MissionBook {
public:
    using Kind = MissionEntry::TypeCheck;

    /// In the order in which they are listed.
    static List<Ref<MissionEntry>> Describe(Kind kind, const Ref<Data_User>& user);
    /// Brings the entry of a stage mission up to date.
    static void UpdateStageMission(const Ref<MissionEntry>& entry);
    static bool CanClaimAny(Kind kind, const Ref<Data_User>& user);

    static void Claim(Kind kind, int id, const Ref<RewardClaim>& claim);
    static void ClaimAll(Kind kind, const Ref<RewardClaim>& claim);
    /// Whether the packet is one of those two claims.
    static bool IsClaim(Kind kind, const Any& packet);

    /// Leads to where a `Type_Achievement` is earned, if it has such a place.
    static void GoToPlaceOf(int type);
};
