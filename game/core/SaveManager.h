#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

/// The small values that the device keeps between runs. A few belong to the device; all others belong to the user whose
/// id is stored, and are not written while there is none.
class SaveManager {
public:
    /// The store knows a key by its name: renaming one loses what players have saved.
    enum class Key {
        None,
        Developer,
        Date,
        Count,
        DID,
        UserID,
        Credential,
        AccountID,
        AccountType,
        ZovurariProductMat,
        Option_v3,
        InGame_SpeedUp,
        InGame_Auto_v2,
        InGame_AI,
        LogIndex,
        CellSkipDay,
        CellSkip,
        LastPlayedWorldID,
        Lobby_Image,
        Lobby_BGM,
        Lobby_Character,
        ZovurariFavorite,
        ContentInfo,
        ContentInfo_normal,
        ContentInfo_high,
        LobbyBackItem,
        MainCharacterSize,
        MainCharacterPos,
        MainCharacterRot,
        InGameToolTip,
        NewFormations,
        NewZovuraris,
        ReadyAwakeZovuraris,
        ReadyRebirthZovuraris,
        ReadyZovuraris,
        CheckOpenContents,
        CheckOpenContents_Awaken,
        CheckOpenContents_ResultPopup,
        CheckEnterTutorial,
        EvaluationCount,
        EvaluationComplete,
        EvaluationDayComplete,
        ReadNotice,
        NewNotice,
        GoalEventCheck,
        TradeToken_Check_R,
        TradeToken_Check_SR,
        TradeToken_Check_SSR,
        Inducement_ID,
        Inducement_Time,
        EnableGachas,
        New_ShopGoods_Special,
        New_ShopGoods_Gacha,
        New_ShopGoods_Growth,
        New_ShopGoods_Awake,
        New_ShopGoods_Currency,
        New_ShopGoods_Comet,
        New_ShopGoods_Booster,
        AssetQuality,
        AssetQualityChange,
        PvP3vs3Test,
        NoticeCheckNextMidNight,
        CheckedNotice,
        LastLoginTime,
        NoShowNoticeIDs,
        RandomShopNextOpenDate,
        RandomShopCheckNextOpenDate,
        NewCheck_Event_Roulette,
        NewCheck_Event_Trade,
        ApplicationFocusDate,
        New_LobbyBack,
        New_LobbyBGM,
        StageRecommendCharacter,
        StageLevelOpenCheck,
        WenJuanOpenCount,
    };

    /// Stands before the keys of the device, as the user id does before the others.
    static inline const String SaveVersion = "zaduri_z6";

    /// Empty when nothing is stored. `Credential` is kept enciphered for this device, and reads as empty on another.
    static String GetString(Key key);
    static void SetString(Key key, const String& value);

    static int GetInt(Key key, int defalutValue = 0);
    static void SetInt(Key key, int value);

    /// For a user's values that are kept for each object: a key's name, followed by the object's id.
    static int GetInt(const String& key, int defalutValue = 0);
    static void SetInt(const String& key, int value);

    static bool HasKey(Key key);
    static void DeleteKey(Key key);

    /// Of the device and of every user.
    static void DeleteAll();

    // A list is one text with "#" between its items.
    static List<String> GetStringList(Key key);
    static bool ContainsStringListItem(Key key, const String& value);

    /// Unless the list already has it.
    static void AddStringListItem(Key key, const String& value);

    /// Removes every equal item; false when there was none.
    static bool RemoveStringFromList(Key key, const String& value);
};
