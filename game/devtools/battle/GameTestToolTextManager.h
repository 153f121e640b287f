#pragma once

#include "engine/device/Device.h"
#include "engine/object/Map.h"

/// The battle test tool's own labels, in Korean and Chinese. All are empty until `Load`.
class GameTestToolTextManager : public Object {
public:
    enum class Key {
        // clang-format off
        PlacementCharacters, Awaken, Rebirth, ShortCut, ToolOption, SavePath, GameOption, GameOptionSpeed,
        GameOptionAutoPlay, GameOptionReset, StageID, MapName, MonsterPower, StageLevel, StageSkillLevel, AIFiles,
        Placement, Team1, Team2, Team3, EnmeyPlacement, EnmeyTeam1, EnmeyTeam2, EnmeyTeam3, Flip, AllyAI, EnmeyAI,
        WorldName, StageName, StagePower, OptionTitle, Option1, Option2, Option3, ModeSelection, Mode1, Mode2, Mode3,
        Mode4, Mode5, Mode6, TeamPower, MonsterID, Add, Monsters, Level, Power, Attack, PhysicalDefense, MagicDefense,
        HP, Critical, CriticalValue, CriticalDefence, Resist, Focus, Luck, ConditionDead, ConditionPurify,
        ConditionDamage, ConditionHeal, ConditionFreeze, ConditionStun, ConditionDevine, ConditionDotHeal,
        ConditionDefile, ConditionDotFire, ConditionBlockAttack, ConditionBlockRecovery, ConditionBlockAwaken,
        ConditionAwakenGageUp, ConditionAwakenGageDown, ConditionAttackUp, ConditionAttackDown, ConditionCardRankUp,
        ConditionCardRankDown, ConditionSkill1, ConditionSkill2, ConditionSkill3, ConditionImmunCondition,
        ConditionHax, FormationPreview, OptionPlaySpeed, OptionResoulutionQuality, OptionSavingPower,
        OptionProduceSkip, OptionVolumeBGM, OptionMuteBGM, OptionVolumeEffectSE, OptionMuteEffectSE,
        OptionVolumeVoice, OptionMuteVoice, OptionLanguage, IngameGetCard, IngameUseCard, IngameTurnOver,
        IngameSkillLevel, IngameCardRank, IngameSkill, IngameSpecialSkill,
        // clang-format on
    };

    static Ref<GameTestToolTextManager> Instance();

    /// Reads lines of "key,Korean,Chinese" from the working folder, up to the first that is faulty, and takes the
    /// language of the saved set-up.
    void Load();
    /// Any language but Korean gets the Chinese texts.
    void SetBaseLanguage(SystemLanguage language);
    SystemLanguage CurrentLanguage() const;
    String GetText(Key key) const;

private:
    void ReadLine(const String& line);

    Map<Key, String> _korean;
    Map<Key, String> _chinese;
    Map<Key, String> _current = nullptr;
    SystemLanguage _currentLanguage = SystemLanguage::Chinese;
};
