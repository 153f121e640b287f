#pragma once

#include "engine/object/Callback.h"
#include "game/battle/skills/values/CharacterSkillValueInfo.h"
#include "game/core/bus/MessageListener.h"
#include "game/player/skills/Data_Skill.h"

class Data_User;
class TextAsset;

/// Asks the graph on its object for the value of each marker in one skill's description.
class BoltMacro_GetSkillValue : public Component {
public:
    /// Gets the whole text once for each marker, with one more filled in each time.
    using CallbackDelegate = Callback<void(const String& text)>;

    class TextInfo : public Object {
    public:
        int Level = 0;
        int Rank = 0;
        int Attack = 0;
        Ref<Data_Skill::SkillExplicationInfo::StringValue> StringValue;
    };

    /// With the text of the table "Skill_values".
    void Set(const String& skillValueText);

    // Both fill the explanation's own text, inside the call.
    void GetSkillValue(const Ref<Data_Skill::SkillExplicationInfo>& explanation, int level, int rank,
                       const CallbackDelegate& callback);
    void GetSkillValue(const Ref<Data_Skill::SkillExplicationInfo>& explanation, int level, int rank, int attack,
                       const CallbackDelegate& callback);

    /// The graph's answer.
    void CallbackValue(const String& value);

private:
    void Begin(const Ref<Data_Skill::SkillExplicationInfo>& explanation, int level, int rank, int attack,
               const CallbackDelegate& callback);
    bool AskForNextValue();

    CallbackDelegate _callback;
    Ref<CharacterSkillValueInfo> _valueInfo = New<CharacterSkillValueInfo>();
    List<Ref<TextInfo>> _stringValueQueue;
    Ref<TextInfo> _currentTextInfo;
    Ref<Data_Skill::SkillExplicationInfo> _currentExplicationInfo;
    bool _ingame = false;
};

/// Fills in the descriptions of skills for the screens of its scene. A character must have been announced before its
/// skills are asked for; that makes a hidden graph object for each of them.
class SkillValueManager : public MessageListener {
public:
    bool InGame = false; // serves a battle's requests, and no others

    void UpdateSkillMacro();
    void CreateAllyInfoMacro(const Ref<Data_Character>& characterData);
    void CreateMonsterInfoMacro(const Ref<Data_Character>& characterData);
    void GetValue(const Ref<Data_Skill::SkillExplicationInfo>& explanation, int characterID, int skillID, int level,
                  int rank, const BoltMacro_GetSkillValue::CallbackDelegate& callback);
    void GetValue_Ingame(const Ref<Data_Skill::SkillExplicationInfo>& explanation, int characterID, int skillID,
                         int level, int rank, int attack, const BoltMacro_GetSkillValue::CallbackDelegate& callback);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void CreateInfoMacros(const Ref<Data_Character>& characterData, const Ref<Transform>& parent);
    void CreateInfoMacro(const String& key, const String& macroName, const Ref<Transform>& parent);

    /// Switched on, for the length of one request.
    Ref<BoltMacro_GetSkillValue> Borrow(int characterID, int skillID);

    Ref<TextAsset> _skillValueReferenceMacro;
    Ref<Transform> _zovurariTransform;
    Ref<Transform> _monsterTransform;
    String _skillValueText;
    Ref<Data_User> _userData;
    Map<String, Ref<BoltMacro_GetSkillValue>> _characterSkillInfoObj;
    Map<Ref<Data_Character>, bool> _characterSetCheck;
};
