#pragma once

#include "engine/device/Analytics.h"
#include "game/tables/Type_Affiliation.h"

class Data_User;
class Table_Stage;

namespace Network {
class Packet_StageComplete;
class Packet_StageQuick;
class Packet_StageStart;
class RewardInfo;
} // namespace Network

/// Turns what happens in the game into the events of the analytics service. It sends nothing until it is enabled.
class GameAnalyticsManager : public Object {
public:
    // The service is sent the names of these members: renaming one splits its statistics.
    enum class Currency {
        Comet,
        Meteor,
        Gold,
        Stamina,
        ArenaTicket,
        ArenaCoin,
        GuildCoin,
        DailyAddTicket,
        CommonToken,
        MakeKit
    };
    enum class ResourceItemType {
        Play,
        PlayReward,
        Purchase,
        PurchaseNormal,
        Reward,
        Decomposition,
        Recruit,
        Scout,
        House,
        Manager,
        Equip
    };
    enum class ResourceItemID {
        BasicStartGame,
        BasicNextGame,
        BasicRepeatGame,
        DailyStartGame,
        DailyNextGame,
        DailyRepeatGame,
        TowerStartGame,
        GuildRequestGame,
        TowerNextGame,
        Exchange,
        Goods,
        Package,
        Period,
        CometExchange,
        AccountRank,
        AccountLevel,
        AccountLevelPass,
        Achievement,
        DailyMission,
        WeeklyMission,
        Mission,
        EventGoal,
        EventAttendance,
        EventNewbie,
        EventPeriodATD,
        GuildDaily,
        GuildDailyBox,
        GuildATDBox,
        GuildDonation,
        LocalBuilding,
        LocalSearch,
        PvPPlay,
        PvP3vs3Play,
        PvPRankAchive,
        PvP3vs3RankAchive,
        PvPPlayCount,
        PvPPoint,
        PvPWeek,
        StoryShow,
        Mail,
        Start,
        Result,
        Enhance,
        ScrollHead,
        ScrollTail,
        BasicOne,
        BasicTen,
        CustomOne,
        CustomTen,
        CharacterLevelup,
        SkillLevelup,
        Advancement,
        Limit,
        HireSlotPurchase,
        HireImmediately,
        BattleRecall,
        BasicBattle,
        DailyBattle,
        TowerBattle,
        Book,
        Stamina,
        Meteor
    };
    enum class Progression01 { Arena, Arena3vs3, Lab, Equip, DownLoadData, Login };
    enum class Progression02 {
        Fight,
        Sweep,
        Rosemary,
        Dornmark,
        Fernsong,
        Quorreensa,
        Tessarian,
        CharacterID,
        EnchantHead,
        EnchantTail,
        EquipType
    };
    enum class Progression03 {
        LeftEnemy,
        CenterEnemy,
        RightEnemy,
        RuneId,
        EnchantHead,
        EnchantTail,
        EquipType,
        EnchantItem,
        EnhanceItem
    };
    // The first and the second step of a design event.
    enum class Event1 {
        AccountPop,
        Event,
        Teams,
        Management,
        Lab,
        Recruit,
        Scout,
        Book,
        Battle,
        Search,
        SearchReward,
        Guild,
        Option,
        App,
        Story,
        Shop
    };
    enum class Event2 {
        RankReward,
        Greeting,
        Profile,
        History,
        HistoryBook,
        MonthAttend,
        Newbie,
        AccountLevelUp,
        SevenDay,
        PeriodAttend,
        Main,
        CharacterID,
        TeamSelect,
        SorvelChange,
        LeaderChange,
        FormationChange,
        AutoChange,
        FormationLevelUp,
        NameChange,
        Choice,
        EnchantScroll,
        Decomposition,
        House,
        Help,
        Slot,
        Start,
        Record,
        Random,
        Immediately,
        Free,
        NormalOne,
        NormalTen,
        Limit,
        CustomOne,
        CustomTen,
        Treasure,
        Remains,
        Hangar,
        Spring,
        DailyMisstion,
        PersonReward,
        AttendReward,
        Infomation,
        Leave,
        RecallItem,
        RecallMeteor,
        Reset,
        Lock,
        Move,
        DetailAlly,
        DetailEnemy,
        Speed,
        Auto,
        Repeat,
        Sweep,
        Lobby,
        StarLight,
        Bosster,
        Meteor,
        Package,
        Shop,
        Exchange,
        Storage
    };

    /// Of a label that is made from a screen's name.
    static constexpr int MaxLength = 16;

    static Ref<GameAnalyticsManager> Instance();

    // What a screen notes before its request, for the report of the answer.
    ResourceItemID GameStartType = ResourceItemID::BasicStartGame;
    String Request_VaultID;
    int Request_ItemID = 0;
    bool Gach_Custom = false;
    Progression03 PvPEnemy = Progression03::CenterEnemy;
    Type_Affiliation LabRuneAffiliation = Type_Affiliation::None;
    int LabRunePage = 0;
    int LabRuneID = 0;
    int EquipmentCharacterID = 0;
    int EquipmentPercent = 0;
    int StoryID = 0;
    int CharacterInfoID = 0;
    int BuildingIndex = 0;

    /// Starts the service in either case.
    void Init(bool enable);
    void SetUserID(const String& userID);

    void ProgressionEvent_Login(ProgressionStatus state);
    void ProgressionEvent_Download(ProgressionStatus state);
    void ProgressionEvent_Tutorial(ProgressionStatus state, int number);
    void ProgressionEvent_Lab(ProgressionStatus state, int level);
    void ProgressionEvent_PvP(ProgressionStatus state, Progression02 progression02, int power);
    void ProgressionEvent_PvP3vs3(ProgressionStatus state, Progression02 progression02, int power);
    /// Only the worlds' three difficulties, the dungeons and the tower are reported.
    void ProgressionEvent_Stage(ProgressionStatus state, const Ref<Table_Stage>& stageData, int power);
    void ProgressionEvent_Stage(ProgressionStatus state, const String& world, const String& level, const String& stage,
                                int power);
    /// Its number, from 1, among the stages of its world and difficulty, of its dungeon, or of the tower.
    int GetStageLevel(const Ref<Table_Stage>& stageData) const;

    // Of each pair the first names the character, and the second one of the materials. The type is the slot.
    void ProgressionEvent_EquipmentEnchant_Equipment1(ProgressionStatus state, int equipmentType);
    void ProgressionEvent_EquipmentEnchant_Equipment2(ProgressionStatus state, int equipmentType, int itemID,
                                                      int count);
    void ProgressionEvent_EquipmentEnchant_Head1(ProgressionStatus state, int enchantID);
    void ProgressionEvent_EquipmentEnchant_Head2(ProgressionStatus state, int enchantID, int itemID, int count);
    void ProgressionEvent_EquipmentEnchant_Tail1(ProgressionStatus state, int enchantID);
    void ProgressionEvent_EquipmentEnchant_Tail2(ProgressionStatus state, int enchantID, int itemID, int count);

    // An amount below 1 is not reported.
    void AddResource(Currency currency, int amount, ResourceItemType itemType, ResourceItemID itemName);
    void RemoveResource(Currency currency, int amount, ResourceItemType itemType, ResourceItemID itemName);
    void AddResource_Reward(const List<Ref<Network::RewardInfo>>& rewards, ResourceItemID itemName);

    void SetStartPvP();
    void SetStartPvP3vs3();
    void SetEndPvP(const Ref<Data_User>& userData, const Ref<Data_User>& preUserData);
    void SetEndPvP3vs3(const Ref<Data_User>& userData, const Ref<Data_User>& preUserData);
    /// The hearts spent; `userData` must not have taken the answer's yet.
    void SetStartStaget(const Ref<Table_Stage>& stage, const Ref<Network::Packet_StageStart>& packetStageStart,
                        const Ref<Data_User>& userData);
    void SetEndStage(const Ref<Table_Stage>& stage, const Ref<Network::Packet_StageComplete>& packetStageComplete,
                     const Ref<Data_User>& userData, const Ref<Data_User>& preUserData);
    void SetEndStage_Quick(const Ref<Table_Stage>& stage, const Ref<Network::Packet_StageQuick>& packetStageQuick,
                           const Ref<Data_User>& userData, const Ref<Data_User>& preUserData);

    /// "ui1:uI2:value", or "ui1:uI2In" without a value.
    void DesignEvent(const String& ui1, const String& uI2, const String& value);
    void DesignEvent(Event1 ui1, Event2 uI2, const String& value);
    void DesignEvent(const String& value1, const String& value2, const String& value3, const String& value4);
    /// The screen of this name has opened.
    void DesignEvent_UI(const String& ui);
    void DesignEvent_Item(int id, int amount);
    void DesignEvent_Gacha(int type, int value);
    void DesignEvent_Tutorial(int id);
    void DesignEvent_ADGacha(int type, int value);
    void DesignEvent_AF(const String& eventName);

    /// A purchase, at the price of the shop's table.
    void BusinessEvent(const String& productID);

    /// A film has been watched for the free draw.
    void AdEvent();

private:
    void SendProgression(ProgressionStatus state, const List<String>& steps, std::optional<int> score = {});
    void SendResource(ResourceFlow flow, Currency currency, int amount, ResourceItemType itemType,
                      ResourceItemID itemName);
    void SendDesign(const String& eventId, std::optional<int> value = {});
    void SendEquipmentWork(ProgressionStatus state, const String& work);
    void SendEquipmentMaterial(ProgressionStatus state, const String& work, int itemID, int count);
    void SendArenaGain(int coins, ResourceItemID reason);
    void SendStageGains(const Ref<Table_Stage>& stage, const Ref<Data_User>& userData,
                        const Ref<Data_User>& preUserData);

    bool _enable = false;
};
