#pragma once

#include "engine/math/Color.h"
#include "engine/math/Geometry.h"
#include "engine/object/Enum.h"
#include "engine/text/DateTime.h"
#include "game/core/GameTypes.h"

class Data_User;
class GameEventInfo;
class Image;
class Sprite;
class Table_Stage;
enum class Type_Affiliation;

namespace Network {
struct Game_events;
class Packet_GameEvents;
} // namespace Network

/// Conversions, look-ups and small rules that the whole game shares. Each group of them has a source file in util/.
/// A whole-number rate counts parts of 10,000.
class GameUtil {
public:
    /// Of one frame of a character's animation.
    static constexpr float SecondPerFrame = 0.0333f;

    // Numbers, in groups of three.

    static String ToNumberText(int number);
    static String NumberToText(int number);
    static String ToPowerText(int number);
    static String ToGoldText(int number);
    static String ToDiamondText(int number);
    static String ToKeyText(int number);
    static String ToPieceText(int number);
    static String ToHeartText(int number);
    static String ToPvPRatingText(int number);
    static String ToRankText(int rank);
    static String ToLevelText(int level);
    static String ToSweepTicket(int count);

    // Rates and lengths.

    static float ToRate(int value);

    /// Despite its name, `ms` counts ten-thousandths of a second.
    static float ToSeconds(int ms);

    /// Rounded up.
    static int ToPercent(int tenThousandValue);
    static float ToPercent_Float(int tenThousandValue);
    static int ToRate_CeilPercent(int value);

    /// That share of the value, rounded down.
    static int ConvertRate(int value, int rate);

    /// The whole hundredths in the value.
    static int FloatToInt_F2(float value);

    /// 1 is "100%"; rounded down.
    static String RateToPercentString(float rate);

    /// 1239 is "13%", "12.3%" and "12.39%".
    static String ToPercentString_Int(int tenThousandValue);
    static String ToPercentString_Float1(int tenThousandValue);
    static String ToPercentString_Float2(int tenThousandValue);

    /// To world units.
    static float BlockToSpace(float block);
    static float ConvertPixelToSpace(float px);

    // Clocks.

    /// 3661 is "01:01:01" in the first form and "01:01" in the others. The third shows the last minute as bare seconds.
    static String ToTimeString_Type1(int second);
    static String ToTimeString_Type2(int second);
    static String ToTimeString_Type3(int second);

    /// Sets the server's clock by the setting answer that has just been stored.
    static void UpdateServerTime();

    /// What the server's wall clock shows now; the device's until a setting answer has told.
    static DateTime GetServerTime();
    static int GetTimestamp();

    /// When an id of the server was made, in UTC; the start of 1970 for an id that does not tell.
    static DateTime UnixTimeToDateTime(const String& gameID);

    // Chance, texts and the engine.

    /// 0 to 9999.
    static int Random10000();
    static float Random1();

    /// One of the pieces between "#".
    static String GetRandomText(const String& text);

    /// With the key "##", "ab##cd##ef" gives "ab", "##cd##" and "ef". A span that is never closed is plain text.
    static List<String> SplitByKey(const String& key, const String& text);

    /// From "#RRGGBB"; white for anything else.
    static Color HexCodeToColor(const String& hexCode, float alpha);

    template <class T>
    static List<T> GetListOfEnum() {
        return EnumValues<T>();
    }

    /// Throws `FormatError` for an unknown name.
    template <class T>
    static T StringToEnum(const String& stringValue) {
        if (const EnumMember* member = TypeOf<T>().FindEnumMember(stringValue)) return static_cast<T>(member->value);
        throw FormatError(fmt::format("\"{}\" is no member of {}", stringValue, TypeOf<T>().GetName()));
    }

    /// An object, or that of a component, outlives the loading of scenes and keeps its parent meanwhile.
    static void MakeDontDestroyOnLoadNoWarn(const Ref<Object>& target);
    static void ApplicationQuit();
    static void DoFadeInOut(const Ref<Image>& image, float duration);

    /// In decimal, and in hexadecimal.
    static String Crc16(const Bytes& data);
    static String Crc32(const Bytes& data);

    // What the player may type.

    /// For the names of players and teams.
    static bool CheckingEnableText(const String& txt);

    /// For a guild's name, or for notices and greetings.
    static bool CheckingEnableChatText(const String& txt, bool isName);

    /// Whether any one character would pass these.
    static bool CheckRegex(const String& txt);
    static bool CheckRegexChat(const String& txt, bool isName);

    // Things by kind and id. Content resources without a row give none; rewards, whose kind is an `ID_Currency`, give
    // the empty text.

    static String GetContentIconName(Type_ContentResources type, int key);
    static String GetContentName(Type_ContentResources type, int key);
    static String GetContentExplanation(Type_ContentResources type, int key);
    static String GetContentNavigation(Type_ContentResources type, int key);
    static String GetContentUseNavigation(Type_ContentResources type, int key);
    static String UserGradeToText(int grade);

    static Ref<Sprite> GetRewardSprite(int rewardType, int itemID);
    static String GetRewardName(int rewardType, int itemID);
    static String GetRewardExplanation(int rewardType, int itemID);

    /// Where it is to be had and where it is used: the numbers of `Type_Navigation`, as the tables list them.
    static String GetNavigation(int rewardType, int itemID);
    static String GetUseNavigation(int rewardType, int itemID);

    /// The image key of a character, or else of an enemy.
    static String GetCharacter_ResourceKey(int id);
    static String GetZovurariImageNumber(const String& imageKey);
    static String GetMonsterImageNumber(const String& imageKey);

    // The player's progress.

    static bool IsEnableCondtents(Type_Contents condtent, const Ref<Data_User>& userData);
    static String GetTextCondtentLockNotice(Type_Contents condtent);

    /// Opens the guide or the help page of an `ID_EnterTutorial` on the first visit; false when nothing is shown.
    static bool CheckAndGoTutorial(int tutorialID);

    static int GuildMaxExpToGuildLevel(int guildTotalExp);
    static int GetPreGuildLevelTotalExp(int guildLevel);
    static Type_Attribution GetBonusStatByPage(Type_Affiliation affiliationType, int page);
    static int GetBonusStatValueByPage(Type_Affiliation affiliationType, int page);

    /// The step of awakening that opens an ability.
    static int GetAwakeFromEnableAbility(Type_OpenAbility_Awake type);

    // Stages and events.

    /// 100 stands for no limit.
    static int GetStageRemainingPlayCount(const Ref<Data_User>& userData, int stageID);
    static Ref<Table_Stage> GetNextStageData(const Ref<Data_User>& userData, int stageID);

    /// Automatic play repeats a stage, but climbs the tower.
    static Ref<Table_Stage> GetAutoNextPlayStageData(const Ref<Data_User>& userData, int stageID);

    /// `userData` may be none.
    static int CalculateStageEnergy(const Ref<Data_User>& userData, const Ref<Table_Stage>& stageTableData,
                                    const List<Ref<GameEventInfo>>& events);

    /// A cost in energy after the event's discount, rounded up.
    static int CalculatEventValue(int beforeValue, const Ref<Network::Game_events>& gameEvent);

    /// By the device's clock. An event whose dates cannot be read never runs.
    static bool GameEventActiveCheck(const Ref<Network::Game_events>& gameEvent);
    static bool GameEventActiveCheck(const Ref<Network::Packet_GameEvents>& packet, int eventIndex);

    /// The gold for the count-th new list of opponents; the first is free.
    static int GetPvPListRefleshCost(int count);

    // Labels and icons.

    static String GetStatName(Type_Attribution att);
    static String GetFormationStatText(Type_Attribution attribution, int value);

    /// With `point`, a rate has two decimals.
    static String ToStatValueString(Type_Attribution att, int value, bool point);

    /// The enchantment's share follows in brackets and in colour.
    static String ToStatValueString(Type_Attribution att, int value, int enchant);
    static String GetEncantColorAppliedName(int index, const String& stringKey);
    static String ToSpeedText(int speed);
    static String ToAwakenText(int awaken);

    /// The arena's tiers have five grades each.
    static int PvPGradeToNumber(int grade);
    static String PvPGradeToText(int grade);
    static String GetTrophyIconName(int index);
    static int GetSweepCheckPower(int power);
    static int GetEquipmentImageGradeFromLevel(int level);

    /// The number of a line goes behind it.
    static String GetZovurari_SpeechTextKey(const String& imageKey);
    static String GetZovurari_LoginSpeechTextKey(const String& imageKey);
    static String GetSkillSoundName(const String& imageKey);
    static String GetStageDifficulty(int stagedegree);

    /// None for a kind without an icon.
    static String GetCardAttributionToIconName(Type_SkillAttribution skillAttribution);
    static String GetCardAttributionToCardIconName(Type_SkillAttribution skillAttribution, int rank);
    static String GetSkillTypeName(Type_Skill skillType);

    // Battles.

    /// In world units.
    static Vector3 GetCharacterLocalPosition(int slotX, int slotY);
    static Type_BattleText Convert_AttackTypeToFontType(Type_Attack attackType, bool critical);

    /// Graphs count these kinds as the game does.
    static Type_Attack Convert_Editor_AttackType(int attackType);
    static Type_Attribution Convert_Editor_Attackattribution(int attribution);
    static int Convert_Editor_Attackattribution(Type_Attribution attribution);
    static Type_Attribution Convert_Attackattribution(int attribution);

    static Type_ConditionGroup ToConditionGroup(Type_Condition condition);

    /// For an unknown name the first throws `FormatError`; the second logs that and gives `none`.
    static Type_Condition ToConditionType(const String& name);
    static Type_Condition StringToConditionType(const String& conditionName);

    /// The developers' own label, for logs.
    static String CoditionToKorean(Type_Condition condition);
};
