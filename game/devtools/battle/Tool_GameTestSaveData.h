#pragma once

#include "engine/device/Device.h"
#include "engine/device/InputEvent.h"
#include "game/core/TextManager.h"

/// A member's name is that of the map.
enum class Name_IngameBackground {
    Map_Arena,
    Map_Beach,
    Map_Cave,
    Map_Desert,
    Map_Forest,
    Map_Grassland,
    Map_Jungle,
    Map_Snowfield,
    Map_Song,
    Map_Square,
    Map_PhantomTowerLow,
    Map_PhantomTowerMiddle,
    Map_PhantomTowerHigh,
    Map_DailyMine,
    Map_DailyFountain,
    Map_DailyWareHouse,
    Map_ZettaSquare,
    Map_ZettaDesert,
    Map_ZettaSnowfield,
    Map_Halloween,
};

/// What a developer has set up for test battles. It is stored as JSON, with the names of enum members.
class Tool_GameTestSaveData : public Object {
public:
    class ZovurariInfo : public Object {
    public:
        int ID = 0; // 0 or less: an empty slot
        int Level = 1;
        int Rebirth = 0;
        int Awaken = 0;
        // These count for opponents only.
        int Active1SkillLevel = 1;
        int Active2SkillLevel = 1;
        int AwakenSkillLevel = 1;
    };

    class ZovurariTeamInfo : public Object {
    public:
        int FormationID = 1;
        int FormationLevel = 1;
        int LeaderSlotIndex = 0;
        List<Ref<ZovurariInfo>> TestCharacters;

        ZovurariTeamInfo();
        /// To the characters 1 to 4.
        void Reset();
    };

    class MonsterInfo : public Object {
    public:
        int ID = 0;
        int Level = 1;
        int PosX = 0; // on the grid, from 1
        int PosY = 0;
        String PassiveIDs; // joined by '#'
    };

    class MonsterTeamInfo : public Object {
    public:
        List<Ref<MonsterInfo>> TestCharacterInfo;

        MonsterTeamInfo();
        /// To a single monster.
        void Reset();
        Ref<MonsterInfo> AddCharacter(int id, int level, int posX, int posY);
    };

    class PlayOptionInfo : public Object {
    public:
        enum class Play { SkillTest, Normal, TestStage, AITest, PvPTest, PvPSkillTest };

        int StageID = 1;      // for `Normal`
        int TestStage_ID = 1; // whose placement rows make the waves
        int TestStage_MonsterTeamPower = 0;
        int TestStage_StageLevel = 1;
        int TestStage_StageSkillLevel = 1;
        String TestStage_PhaseAiType = "ai_pve_enemy_base"; // one for each wave, joined by '#'
        bool Flip = false;
        bool Invincibility_Ally = false;
        bool Invincibility_Enemy = false; // opponents and monsters alike
        bool NotAttack_Enemy = false;
        Play PlayType = Play::SkillTest;
        bool AIPvPAutoPlay = false;
        TextManager::Language Language = TextManager::Language::KO;
    };

    class ShortcutsInfo : public Object {
    public:
        /// The `Test_` commands of `BattleCharacterController`.
        enum class FuncType {
            Death,
            Purify,
            Damage,
            Heal,
            Freeze,
            Stun,
            Devine,
            DotHeal,
            Defile,
            DotFire,
            AwakenGageUp,
            AwakenGageDown,
            AttackUp,
            AttackDown,
            CardRankUp,
            CardRankDown,
            BlockAttack,
            BlockRecovery,
            BlockAwaken,
            Skill1,
            Skill2,
            Skill3,
            ImmunCondition,
            Hax,
        };

        class Info : public Object {
        public:
            ShortcutsInfo::FuncType FuncType = ShortcutsInfo::FuncType::Death;
            ::KeyCode KeyCode = ::KeyCode::None;
            int GroupID = 2; // a `CharacterGroupID`
            int Slot = 0;
            int Turn = 1; // or the amount, count or rank
        };

        List<Ref<Info>> ShortcutsInfoList;
    };

    static inline const String SaveFileName = "tool_data_v2.txt";

    Name_IngameBackground MapName = Name_IngameBackground::Map_Forest;
    String AIFile1 = "";
    String AIFile2 = "";
    String AIFile3 = "";
    int CurrentAllyTeamIndex = 0;
    int CurrentEnemyTeamIndex = 0;
    int CurrentMonsterTeamIndex = 0;
    List<Ref<ZovurariTeamInfo>> AllyTeamList;
    List<Ref<ZovurariTeamInfo>> EnemyTeamList;
    List<Ref<MonsterTeamInfo>> MonsterTeamList;
    Ref<PlayOptionInfo> Option = New<PlayOptionInfo>();
    Ref<ShortcutsInfo> Shortcuts = New<ShortcutsInfo>();
    SystemLanguage ToolLanguage = SystemLanguage::Chinese;

    static String FileSavePath();

    /// Lists that are empty then get their defaults. Without a file that can be read, only the teams are set back.
    void Load();
    /// A failure is logged, and leaves the old file whole.
    void Save();
    void DeleteSaveFile();

    Ref<ZovurariTeamInfo> GetAllyTeamInfo(int index) const;
    Ref<ZovurariTeamInfo> GetEnemyTeamInfo(int index) const;
    /// None beyond the list. A team without a monster is given one.
    Ref<MonsterTeamInfo> GetMonsterTeamInfo(int index);

private:
    void FillDefaults();
};
