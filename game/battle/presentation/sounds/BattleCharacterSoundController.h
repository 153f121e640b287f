#pragma once

#include "engine/object/Map.h"
#include "game/battle/presentation/sounds/SoundQueue.h"
#include "game/core/bus/MessageListener.h"

class BattleCharacter;
class Data_Skill;
class Data_SkillSound;
class Msg_BattleSoundSkillHit;

/// Plays the sounds of one fighter's skills and entrance, as its file in "Data/SkillSound" lists them.
class BattleCharacterSoundController : public MessageListener {
public:
    using Data_Audio = SoundQueue::Data_Audio;

    enum class Type_SkillAudio { Effect = 1, Voice, Hit };

    /// 1 to `MaxHit` stand for that hit on one target, and `Hit` for those without a row of their own.
    enum class Type_Event {
        Hit = 0,
        SkillBegin = 30,
        ProjectileStart,
        ProjectileCollision,
        ProjectileDestroy,
        MoveBegin,
        MoveEnd,
        MoveBackBegin,
        MoveBackEnd,
        CelAniBegin,
        CelAniEnd,
        AnimationBegin,
        AnimationEvent_Hit,
        AppearDirection,
        Condition_Start = 1000,
        Condition_Apply,
        Condition_End,
    };

    static constexpr int MaxHit = 15;

    void Set(const Ref<BattleCharacter>& character);
    void SetSpeed(bool speedUp);

    /// `checkCount` is the number of the hit, for `Hit`.
    void ReadySound_Skill(int eventType, int checkCount);
    Ref<Msg_BattlePlaySound> CreateSoundMsg(const Ref<Data_SkillSound>& sound) const;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void LoadSounds();
    void CollectAppearDirectionMacros();

    void BeginSkill(const Ref<Data_Skill>& skill);
    void EndSkill();
    void CountHit(const Ref<Msg_BattleSoundSkillHit>& hit);
    void Answer(Type_Event event, int hitNumber);
    void PlayEntrance(const String& macroName);

    /// Takes the rows whose `Type` this is.
    void ChooseSituation(int situation);

    bool _speedUp = false;
    bool _celAnimaitonSkip = false;
    Ref<BattleCharacter> _character;
    Ref<Data_Skill> _currentSkillData;
    List<Ref<Data_SkillSound>> _characterSounds;
    Map<int, List<Ref<Data_SkillSound>>> _currentSkillSounds; // by event
    Ref<SoundQueue> _queue;
    Map<Ref<BattleCharacter>, int> _hitCheck;
    bool _skillPlay = false;
    bool _gameEnd = false;
    float _timeSpeed = 1;
    List<String> _appearDirectionMacros;
};
