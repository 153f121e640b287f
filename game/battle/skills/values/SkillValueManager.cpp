/*
 * Keeps a hidden graph object for the Active and Awaken skills of the characters that messages
 * announce, and has it work out the numbers in a skill's description. CreateInfoMacro builds these
 * objects from one shared graph and one shared table text, and files them under a key made of
 * character and skill. A request finds its object by the same key, switches it on, and lets
 * BoltMacro_GetSkillValue fire the graph for one marker after another. An answer comes in through
 * CallbackValue, which fills in the text and asks the next question. Once that chain returns, the
 * object is switched off again.
 */
#include "game/battle/skills/values/SkillValueManager.h"

#include "engine/files/TextAsset.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/battle/messages/Msg_BattleGetSkillValue.h"
#include "game/battle/skills/GraphRunner.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/content/ResourceLoad.h"
#include "game/core/LogManager.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"

using enum MessageID;
using Explanation = Ref<Data_Skill::SkillExplicationInfo>;

namespace {

// Both the filing in CreateInfoMacros and the lookup in Borrow go through here, so the two forms
// cannot drift apart. Character 12 with skill 3 gives "123".
String KeyOf(int characterID, int skillID) {
    return Format("{0}{1}", characterID, skillID);
}

} // namespace

// The object's name decides which rows of the table are taken, so the object must have its final
// name before this is called.
void BoltMacro_GetSkillValue::Set(const String& skillValueText) {
    _valueInfo->Load(skillValueText, GetGameObject()->GetName(), GetGameObject());
}

void BoltMacro_GetSkillValue::GetSkillValue(const Explanation& explanation, int level, int rank,
                                            const CallbackDelegate& callback) {
    // Decides how many arguments the graph gets: three here, and a fourth, the attack, in the
    // overload below.
    _ingame = false;
    Begin(explanation, level, rank, 0, callback);
}

void BoltMacro_GetSkillValue::GetSkillValue(const Explanation& explanation, int level, int rank, int attack,
                                            const CallbackDelegate& callback) {
    _ingame = true;
    Begin(explanation, level, rank, attack, callback);
}

// Queues one entry for each marker and asks for the first; from there CallbackValue keeps things
// going until the queue is empty.
void BoltMacro_GetSkillValue::Begin(const Explanation& explanation, int level, int rank, int attack,
                                    const CallbackDelegate& callback) {
    // Without a callback or an explanation the request ends here, and nobody is told.
    if (!callback || !explanation) return;
    _callback = callback;
    _currentExplicationInfo = explanation;
    _stringValueQueue.Clear(); // a graph that failed has left the rest of its text
    for (const auto& marker : explanation->ChangeValueList) {
        const auto info = New<TextInfo>();
        info->Level = level;
        info->Rank = rank;
        info->Attack = attack;
        info->StringValue = marker;
        _stringValueQueue.Add(info);
    }
    // The member is emptied before the call, not after it, so that a callback which starts a new
    // request does not have its own callback wiped.
    if (!AskForNextValue()) std::exchange(_callback, nullptr)(explanation->Text); // there is nothing to fill in
}

// Returns false when no marker is left. The entry leaves the queue before the graph is fired,
// because the answer arrives inside Fire and CallbackValue then calls this method again; with
// three markers the calls nest three deep.
bool BoltMacro_GetSkillValue::AskForNextValue() {
    if (_stringValueQueue.IsEmpty()) return false;
    _currentTextInfo = _stringValueQueue.First();
    _stringValueQueue.RemoveAt(0);

    const List<Any> arguments{_currentTextInfo->StringValue->ValueID, _currentTextInfo->Level, _currentTextInfo->Rank};
    if (_ingame) arguments.Add(_currentTextInfo->Attack);
    GraphRunner::Fire(GetGameObject(), "GetSkillValue", arguments);
    return true;
}

// Writes the value over its marker, shows the text so far, and asks for the next one. With "Hits
// for #A, #B times" and the answers 120 and 3, the callback gets "Hits for 120, #B times" and then
// "Hits for 120, 3 times".
void BoltMacro_GetSkillValue::CallbackValue(const String& value) {
    if (_callback && _currentTextInfo) {
        // A reference, so the explanation itself changes. Its markers are gone afterwards, and
        // asking again at another level needs a text that has them.
        String& text = _currentExplicationInfo->Text;
        text = Strings::Replace(text, _currentTextInfo->StringValue->ReplaceKey, value);
        _callback(text);
    }
    // With the callback dropped, an answer that comes after the last marker leaves the text alone.
    if (!AskForNextValue()) _callback = nullptr;
}

void SkillValueManager::AwakeImpl() {
    MessageListener::AwakeImpl();
    // Uses a child that the scene already has under that name, and makes one only where there is
    // none.
    const auto child = [&](const String& name) {
        const Ref<GameObject> present = GetGameObject()->FindChild(name);
        return (present ? present : GameObject::Create(name, GetGameObject()))->GetTransform();
    };
    _zovurariTransform = child("zovurari");
    _monsterTransform = child("monster");
}

void SkillValueManager::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Login_SyncEnd, Event_Info_UserData, Event_Battle_CreatedAlly, Event_Battle_CreatedEnemy,
                 Event_Battle_CreatedMonster, Call_Battle_CreateMonsterInfoMacro, Call_Info_SetCharcterSkillValue,
                 Call_Info_SetCharcterSkillValue_ID, Call_Info_GetSkillValue, Call_Info_GetInGameSkillValue});
}

void SkillValueManager::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    // While the object is inactive, messages do not even reach the base class, so characters
    // announced in that time get no graph objects.
    if (!GetGameObject()->IsActiveInTree()) return;
    MessageListener::OnMessage(msgID, sender, data);
    // The data is tried as both types before the message is known. The one that does not fit is
    // null, and the cases below check for that.
    const auto fighter = data.As<BattleCharacter>();
    const auto ask = data.As<Msg_BattleGetSkillValue>();
    switch (msgID) {
    case Event_Login_SyncEnd: return UpdateSkillMacro();
    case Event_Info_UserData: _userData = data.As<Data_User>(); return;
    case Event_Battle_CreatedAlly:
    case Event_Battle_CreatedEnemy: return CreateAllyInfoMacro(fighter ? fighter->Data : nullptr);
    case Event_Battle_CreatedMonster:
    case Call_Battle_CreateMonsterInfoMacro: return CreateMonsterInfoMacro(fighter ? fighter->Data : nullptr);
    case Call_Info_SetCharcterSkillValue: return CreateAllyInfoMacro(data.As<Data_Character>());
    case Call_Info_SetCharcterSkillValue_ID:
        // Needs the user data from an earlier Event_Info_UserData; until that has come, an ID is
        // ignored.
        if (const auto id = data.As<int>(); id && _userData) CreateAllyInfoMacro(_userData->GetZovurari(*id));
        return;
    case Call_Info_GetSkillValue:
        if (!ask || InGame) return;
        return GetValue(ask->SkillExplicationInfo, ask->CharacterID, ask->SkillID, ask->SkillLevel, ask->SkillRank,
                        ask->Callback);
    case Call_Info_GetInGameSkillValue:
        if (!ask || !InGame) return;
        return GetValue_Ingame(ask->SkillExplicationInfo, ask->CharacterID, ask->SkillID, ask->SkillLevel,
                               ask->SkillRank, ask->Attack, ask->Callback);
    default: return;
    }
}

// Reads the table and loads the graph the first time; later calls return at once. InGame therefore
// has to be set before the first call, since it picks the graph.
void SkillValueManager::UpdateSkillMacro() {
    if (_skillValueReferenceMacro) return;
    _skillValueText = CharacterSkillValueInfo::ReadTable();
    _skillValueReferenceMacro = ResourceLoad::GetSkillInfoMacro(InGame ? "30002_Direction_Base_Skil_Expl_ingame"
                                                                       : "30001_Direction_Base_Skil_Expl");
}

void SkillValueManager::CreateAllyInfoMacro(const Ref<Data_Character>& characterData) {
    CreateInfoMacros(characterData, _zovurariTransform);
}

void SkillValueManager::CreateMonsterInfoMacro(const Ref<Data_Character>& characterData) {
    CreateInfoMacros(characterData, _monsterTransform);
}

void SkillValueManager::CreateInfoMacros(const Ref<Data_Character>& characterData, const Ref<Transform>& parent) {
    if (!characterData) return;
    // Characters may be announced before Event_Login_SyncEnd, and the graph and table must be
    // there before any object is built.
    UpdateSkillMacro();
    // A character announced again stops here, before its skills are gone through a second time.
    if (!_characterSetCheck.TryAdd(characterData, true)) return;
    for (const Type_Skill type : {Type_Skill::Active, Type_Skill::Awaken})
        for (const Ref<Data_Skill>& skill : characterData->GetSkillDataByType(type))
            CreateInfoMacro(KeyOf(characterData->ID(), skill->ID()), skill->MacroName(), parent);
}

// The steps depend on each other: the object is created with the skill's macro name, which Set
// then uses to choose the table rows, and it is switched off only when it is complete. An existing
// key keeps its first object.
void SkillValueManager::CreateInfoMacro(const String& key, const String& macroName, const Ref<Transform>& parent) {
    if (_characterSkillInfoObj.ContainsKey(key)) return;
    const Ref<GameObject> object = GameObject::Create(macroName, parent->GetGameObject());
    const auto values = object->AddComponent<BoltMacro_GetSkillValue>();
    object->AddComponent<GraphRunner>()->SetGraph(_skillValueReferenceMacro, values);
    values->Set(_skillValueText);
    object->SetActive(false);
    _characterSkillInfoObj.Add(key, values);
}

void SkillValueManager::GetValue(const Explanation& explanation, int characterID, int skillID, int level, int rank,
                                 const BoltMacro_GetSkillValue::CallbackDelegate& callback) {
    const auto values = Borrow(characterID, skillID);
    if (!values) return;
    values->GetSkillValue(explanation, level, rank, callback);
    // The whole chain of answers must have run by now, so the graph has to answer within the call
    // and cannot wait for a later frame.
    values->GetGameObject()->SetActive(false);
}

void SkillValueManager::GetValue_Ingame(const Explanation& explanation, int characterID, int skillID, int level,
                                        int rank, int attack,
                                        const BoltMacro_GetSkillValue::CallbackDelegate& callback) {
    const auto values = Borrow(characterID, skillID);
    if (!values) return;
    values->GetSkillValue(explanation, level, rank, attack, callback);
    values->GetGameObject()->SetActive(false);
}

// An unknown key is logged and gives null, and the request then ends without its callback being
// called. Whoever gets an object from here has to switch it off again.
Ref<BoltMacro_GetSkillValue> SkillValueManager::Borrow(int characterID, int skillID) {
    const String key = KeyOf(characterID, skillID);
    const auto values = _characterSkillInfoObj.Get(key);
    if (values) values->GetGameObject()->SetActive(true);
    else LogManager::LogError("GetValue:" + key);
    return values;
}
