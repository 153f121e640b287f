/*
 * Chooses the sounds for one fighter's skills and entrance. Set loads all its sound rows; the
 * beginning of a skill or an entrance then narrows them down to one situation, grouped by the
 * event that triggers them. Each later message of the skill looks up its group and passes the rows
 * as candidates to the queue, which OnFrame moves forward in time. Once the finishing action
 * begins, messages and frames are ignored for good.
 */
#include "game/battle/presentation/sounds/BattleCharacterSoundController.h"

#include <set>

#include "engine/text/Strings.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/presentation/CelAniSkipManager.h"
#include "game/battle/units/BattleCharacterMonster.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Msg_BattlePlaySound.h"
#include "game/core/GameDefine.h"
#include "game/core/SaveManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/skills/Data_Skill.h"
#include "game/player/skills/Data_SkillSound.h"
#include "game/tables/BattleTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

namespace {

using Type_Event = BattleCharacterSoundController::Type_Event;

/// The messages that say nothing but that their moment has come.
constexpr std::pair<MessageID, Type_Event> Moments[] = {
    {MessageID::Event_BattleSound_SkillAnimationBegin, Type_Event::AnimationBegin},
    {MessageID::Event_BattleSound_SkillProjectileStart, Type_Event::ProjectileStart},
    {MessageID::Event_BattleSound_SkillProjectileCollision, Type_Event::ProjectileCollision},
    {MessageID::Event_BattleSound_SkillProjectileDestroy, Type_Event::ProjectileDestroy},
    {MessageID::Event_BattleSound_SkillMoveBegin, Type_Event::MoveBegin},
    {MessageID::Event_BattleSound_SkillMoveEnd, Type_Event::MoveEnd},
    {MessageID::Event_BattleSound_SkillMoveBackBegin, Type_Event::MoveBackBegin},
    {MessageID::Event_BattleSound_SkillMoveBackEnd, Type_Event::MoveBackEnd},
    {MessageID::Event_BattleSound_SkillCelAniBegin, Type_Event::CelAniBegin},
    {MessageID::Event_BattleSound_SkillCelAniEnd, Type_Event::CelAniEnd},
    {MessageID::Event_BattleSound_SkillAnimationEventHit, Type_Event::AnimationEvent_Hit},
};

/// The `Type` of the rows for one occasion.
struct Situation {
    // The same occasion has separate rows for normal and raised speed. The default 0 stands for no
    // rows at all.
    int normal = 0;
    int fast = 0;

    int At(bool speedUp) const { return speedUp ? fast : normal; }
};

constexpr int AwakenSkillIndex = 2;
constexpr Situation FirstSkill = {1, 5};
constexpr Situation SecondSkill = {2, 6};
constexpr Situation AwakenWithCutIn = {3, 7};
constexpr Situation AwakenWithoutCutIn = {4, 8};
constexpr Situation Entrance = {9, 10};
constexpr Situation SecondEntrance = {11, 12};

// Index 2 with the cut-in skipped gives {4, 8}, so rows of type 8 at raised speed. An index above
// 2 gives zeros and the skill stays silent.
Situation SituationOf(int skillIndex, bool cutInSkipped) {
    switch (skillIndex) {
    case 0: return FirstSkill;
    case 1: return SecondSkill;
    case AwakenSkillIndex: return cutInSkipped ? AwakenWithoutCutIn : AwakenWithCutIn;
    default: return {};
    }
}

// Any other kind of character, or a lower grade, has no cut-in. Only for the two grades named here
// is the skip setting asked.
bool ShowsCutIn(const Ref<Data_Character>& character) {
    const auto hero = character.As<Data_Character_Zovurari>();
    if (!hero || (hero->Grade() != Type_ZovurariGrade::SSR && hero->Grade() != Type_ZovurariGrade::UR)) return false;
    return !CelAniSkipManager::Instance()->IsSkip(hero->ID());
}

} // namespace

void BattleCharacterSoundController::AwakeImpl() {
    MessageListener::AwakeImpl();
    _queue = New<SoundQueue>(this);
}

// The character is stored first because both loaders read its data. The speed comes from the save,
// as the message about it only reports later changes.
void BattleCharacterSoundController::Set(const Ref<BattleCharacter>& character) {
    _character = character;
    LoadSounds();
    if (character.As<BattleCharacterMonster>()) CollectAppearDirectionMacros();
    SetSpeed(SaveManager::GetInt(SaveManager::Key::InGame_SpeedUp) == 1);
}

void BattleCharacterSoundController::LoadSounds() {
    const String text = ResourceLoad::GetSkillSoundData(_character->Data->SkillSoundName());
    // Carriage returns are removed first, or the last cell of each line would end in one. Lines
    // with too few cells, such as an empty last line, are passed over.
    for (const String& line : Strings::Split(Strings::Replace(text, "\r", ""), "\n")) {
        const List<String> cells = Strings::Split(line, ",");
        if (cells.Count() < Data_SkillSound::CellCount) continue;
        const auto sound = New<Data_SkillSound>(cells);
        sound->UpdateResourceName();
        _characterSounds.Add(sound);
    }
}

// Gathers the entrance macros from every placement of every enemy that shares this fighter's
// image. The set drops duplicates and sorts the names, so a macro's index does not depend on the
// order of the table rows; PlayEntrance relies on that.
void BattleCharacterSoundController::CollectAppearDirectionMacros() {
    const Ref<Table_Manager> tables = Table_Manager::Instance();
    std::set<std::string> names;
    for (const auto& enemy : tables->GetDataList(&Table_Enemy::image_key, _character->Data->ResourceKey()))
        for (const auto& placement : tables->GetDataList(&Table_Stage_enemy_placement::enemy_id, enemy->id))
            if (!placement->appear_direction_macro.IsEmpty()) names.insert(placement->appear_direction_macro);
    _appearDirectionMacros = {names.begin(), names.end()};
}

// Rows already chosen stay as they are, so a change during a skill affects its rows only from the
// next skill or entrance on.
void BattleCharacterSoundController::SetSpeed(bool speedUp) {
    _speedUp = speedUp;
    _timeSpeed = speedUp ? GameDefine::InGame_SpeedUp_Value : GameDefine::InGame_Speed_Value;
}

void BattleCharacterSoundController::AddMessageListener() {
    MessageListener::AddMessageListener();
    using enum MessageID;
    AddListener({Event_Battle_SetGameSpeedUp, Event_BattleSound_SkillBegin, Event_BattleSound_SkillEnd});
    // OnMessage walks the same table, so a new moment needs only a new pair in Moments.
    for (const auto& [message, event] : Moments) AddListener(message);
    AddListener({Event_BattleSound_SkillHit, Event_BattleSound_AppearDirection, Event_Battle_BeginFinishAction});
}

void BattleCharacterSoundController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (_gameEnd || !_character) return;
    switch (msgID) {
    case MessageID::Event_Battle_SetGameSpeedUp:
        if (const auto speedUp = data.As<bool>()) SetSpeed(*speedUp);
        return;
    case MessageID::Event_BattleSound_SkillBegin:
        if (const auto skill = data.As<Msg_BattleReadySkillSound>(); skill && skill->Character == _character)
            BeginSkill(skill->SkillData);
        // Reached for every fighter's skill, but Answer stays silent unless this controller has a
        // skill in play. BeginSkill must run before it, so that the rows are there for the first
        // event.
        return Answer(Type_Event::SkillBegin, 0);
    case MessageID::Event_BattleSound_SkillEnd: return EndSkill();
    case MessageID::Event_BattleSound_SkillHit: return CountHit(data.As<Msg_BattleSoundSkillHit>());
    case MessageID::Event_BattleSound_AppearDirection:
        if (const auto entrance = data.As<Msg_BattleSoundAppearDirection>(); entrance && entrance->Target == _character)
            PlayEntrance(entrance->MacroName);
        return;
    case MessageID::Event_Battle_BeginFinishAction: _gameEnd = true; return;
    default:
        for (const auto& [message, event] : Moments)
            if (message == msgID) Answer(event, 0);
    }
}

void BattleCharacterSoundController::OnFrame() {
    if (_gameEnd) return;
    const float delta = Time::GetDelta();
    // When game time stands still the delta is 0, and real time scaled by the battle speed takes
    // over, so waiting sounds still come due. With a _timeSpeed of 2, a real 0.016 seconds counts
    // as 0.032.
    _queue->Advance(delta > 0 ? delta : Time::GetDelta(Clock::Real) * _timeSpeed);
}

void BattleCharacterSoundController::BeginSkill(const Ref<Data_Skill>& skill) {
    _hitCheck.Clear();
    _skillPlay = true;
    _currentSkillData = skill;
    if (!skill) return;
    // True for every skill but an awaken skill whose cut-in is really shown; SituationOf looks at
    // it only for the awaken skill.
    _celAnimaitonSkip = skill->SkillIndex != AwakenSkillIndex || !ShowsCutIn(_character->Data);
    ChooseSituation(SituationOf(skill->SkillIndex, _celAnimaitonSkip).At(_speedUp));
}

// The chosen rows are left in place, but Answer no longer reaches them. Sounds already in the
// queue still run out.
void BattleCharacterSoundController::EndSkill() {
    _hitCheck.Clear();
    _skillPlay = false;
    _currentSkillData = nullptr;
}

void BattleCharacterSoundController::CountHit(const Ref<Msg_BattleSoundSkillHit>& hit) {
    if (!hit) return;
    // Counts per target, and misses count too: if the second of three strikes misses, the third is
    // still answered as number 3. From MaxHit on the number stays the same.
    const int number = std::min(_hitCheck.Get(hit->Target) + 1, MaxHit);
    _hitCheck.Set(hit->Target, number);
    if (hit->Hit) Answer(Type_Event::Hit, number);
}

// The moment messages are not matched to a fighter; an open skill is what lets them through.
void BattleCharacterSoundController::Answer(Type_Event event, int hitNumber) {
    if (_skillPlay && _currentSkillData) ReadySound_Skill(int(event), hitNumber);
}

void BattleCharacterSoundController::PlayEntrance(const String& macroName) {
    // Only the second macro in sorted order has its own rows. With "left" and "right", "right"
    // plays type 11 or 12; "left" and unknown names play 9 or 10.
    ChooseSituation((_appearDirectionMacros.IndexOf(macroName) == 1 ? SecondEntrance : Entrance).At(_speedUp));
    // Goes past Answer, because no skill needs to be in play during an entrance.
    ReadySound_Skill(int(Type_Event::AppearDirection), 0);
}

// The old rows go even when the situation is 0, so a skill without rows cannot play those of the
// one before.
void BattleCharacterSoundController::ChooseSituation(int situation) {
    _currentSkillSounds.Clear();
    if (situation == 0) return;
    for (const Ref<Data_SkillSound>& sound : _characterSounds)
        if (sound->Type == situation) _currentSkillSounds.GetOrAdd(sound->PlayEvent).Add(sound);
}

void BattleCharacterSoundController::ReadySound_Skill(int eventType, int checkCount) {
    // Rows may be written for one particular hit, with its number as their PlayEvent. The third
    // hit plays the rows under 3 if there are some, otherwise the general hit rows. Hit numbers
    // and event values share these keys, so they must not overlap.
    const bool hasOwnRows = eventType == int(Type_Event::Hit) && _currentSkillSounds.ContainsKey(checkCount);
    const List<Ref<Data_Audio>> candidates;
    for (const Ref<Data_SkillSound>& sound : _currentSkillSounds.Get(hasOwnRows ? checkCount : eventType))
        candidates.Add(SoundQueue::MakeCandidate(CreateSoundMsg(sound), sound->PlayDelay, sound->Random));
    _queue->Play(candidates);
}

Ref<Msg_BattlePlaySound> BattleCharacterSoundController::CreateSoundMsg(const Ref<Data_SkillSound>& sound) const {
    const auto request = New<Msg_BattlePlaySound>();
    request->SkillAudioType = sound->AudioType;
    request->OverlabpAudio = sound->AudiotypeOverlap == 1;
    request->OverlabpFile = sound->FileOverlap == 1;
    // Volume and pitch are whole thousandths in the row: 800 becomes 0.8.
    request->Volume = float(sound->Volume) * SoundQueue::Thousandth;
    request->Pitch = float(sound->Pitch) * SoundQueue::Thousandth;
    request->AudioName = sound->Resource;
    return request;
}
