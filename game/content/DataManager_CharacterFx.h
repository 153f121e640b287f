#pragma once

#include "engine/object/Map.h"
#include "game/content/Data_Character_Fx.h"

/// The effects that figures show during their animations: a file in "Data/Fx" for each figure, a line for each effect.
/// The records that it hands out are its own.
class DataManager_CharacterFx : public Object {
public:
    using Animations = Map<String, Ref<Data_Character_Fx>>;
    using Placement = Data_Character_Fx::Type_Placement;

    // Above grade 1, an animation whose name holds one of the first three has its effects under "<name>_grade<n>".
    static constexpr char GradeAnimation_Skill1[] = "Skill_1";
    static constexpr char GradeAnimation_Skill2[] = "Skill_2";
    static constexpr char GradeAnimation_RSkill[] = "RSkill_";
    static constexpr char GradeAnimation_NameRule[] = "_grade";

    static Ref<DataManager_CharacterFx> Instance();

    void Init();

    /// Reads the whole folder, unless there is data already.
    void Load();

    /// Adds the effects of one file. A line that is too short or holds a wrong number is logged and left out.
    void Load(const String& fileName, const String& dataText);

    void Reload();

    /// With an empty text the figure is only forgotten.
    void Reload(const String& fileName, const String& dataText);

    /// None for a figure without data.
    Animations GetDataByCharacterSDName(const String& characterSDName) const;

    /// Makes the record if it is missing.
    Ref<Data_Character_Fx> GetData(const String& characterSDName, const String& animationName, Placement attachIndex);

    /// As `GetData`, but the first record of a figure is left blank.
    Ref<Data_Character_Fx> CreateData(const String& characterSDName, const String& animationName,
                                      Placement attachIndex);

    bool HasData(const String& characterSDName, const String& animationName) const;
    int GetFxCount(const String& characterSDName) const;
    List<String> GetCharacterNameList() const;

    void RemoveData(const String& characterSDName, const String& animationName);
    void RemoveFxInfoData(const String& sdCharacterName, const String& animationName, Placement baseIndex,
                          const Ref<Data_Character_Fx::FxInfo>& removeData);

    /// The text of a figure's file.
    String GetSaveText(const String& characterName) const;

private:
    void LoadLine(const String& fileName, const String& line);

    Map<String, Animations> _dataDic;
};
