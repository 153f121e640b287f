#pragma once

#include "engine/object/Map.h"
#include "engine/scene/GameObject.h"

/// The numbers of one skill's graph: the rows of the table "Skill_values" whose key is a part of the graph's name.
class CharacterSkillValueInfo : public Object {
public:
    /// The table as it is read now.
    static String ReadTable();

    /// Makes them the variables of the object's graphs too, if there is an object. Of two with one name the later
    /// counts.
    void Load(const String& text, const String& filterName, const Ref<GameObject>& object);

    /// A whole number, a flag, the member of an enum that its prefix names, or a text.
    void SetValue(const String& key, const String& text);
    void SetValue(const String& key, const Any& value);

    /// As it was written; empty for an unknown key.
    String GetValue(const String& key) const;
    Map<String, String> Values() const;
    Map<String, Any> ObjectValues() const;
    void Reset();

private:
    Map<String, String> _valueTextDic;
    Map<String, Any> _valueObjectDic;
};

/// Gives the graph on its object the values of the object's name, and writes the table back with them changed.
class BoltMacro_SkillEditor : public Component {
public:
    void Load();
    Map<String, Any> GetValues() const;
    void SetValue(const String& name, const Any& value);
    void ResetValue();

    /// The table, with the rows of exactly this name replaced by the present values.
    String GetSaveText() const;

    /// The table as the sheet that it is made from.
    List<List<String>> GetArrayData() const;

protected:
    void OnCreate() override;

private:
    Ref<CharacterSkillValueInfo> _valueInfo = New<CharacterSkillValueInfo>();
};
