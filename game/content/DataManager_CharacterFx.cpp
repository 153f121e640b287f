/*
 * Keeps the effects that go with characters' animations, read from text files with one effect to a
 * line. Load cuts each line into cells and files the effect under the file's name and then the
 * animation's name, in a map that the lookups and edits share. A line that cannot be read is
 * logged and left out, and the rest of its file still counts. GetSaveText writes a character's
 * effects back in the same layout, so its text can be given to Reload.
 */
#include "game/content/DataManager_CharacterFx.h"

#include "engine/files/TextAsset.h"
#include "engine/object/RunInstance.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/content/ResourceLoad.h"
#include "game/core/LogManager.h"

namespace {

using FxInfo = Data_Character_Fx::FxInfo;
using Placement = DataManager_CharacterFx::Placement;

/// The cells of a line, from left to right. Reading throws for one that is missing or no number.
class Cells {
public:
    // Cells are cut at every comma, with no quoting, so a name must not contain one.
    explicit Cells(const String& line) : _cells(Strings::Split(line, ",")) {}

    bool HasMore() const { return _cells.HasIndex(_next); }
    String ReadText() { return _cells[_next++]; }
    int ReadInt() { return Checked(Strings::ParseInt(ReadText())); }
    float ReadFloat() { return Checked(Strings::ParseFloat(ReadText())); }
    // The braces matter: they make the three reads run from left to right, which the arguments of
    // an ordinary call would not guarantee.
    Vector3 ReadVector() { return {ReadFloat(), ReadFloat(), ReadFloat()}; }

private:
    template <class Number>
    Number Checked(std::optional<Number> number) const {
        // ReadText has already moved on, so the number counts from 1: a bad first cell is reported
        // as cell 1.
        if (!number) throw FormatError(fmt::format("cell {} is no number", _next));
        return *number;
    }

    List<String> _cells;
    int _next = 0;
};

// A number other than those of Special and Always is taken as Track0 and not as an error.
Placement ReadPlacement(Cells& cells) {
    const auto placement = Placement(cells.ReadInt());
    return placement == Placement::Special || placement == Placement::Always ? placement : Placement::Track0;
}

Ref<FxInfo> ReadEffect(Cells& cells) {
    const auto effect = New<FxInfo>();
    effect->ID = cells.ReadInt();
    effect->FxName = cells.ReadText();
    effect->ActiveFrame = cells.ReadInt();
    effect->LocalType = Data_Character_Fx::Type_Local(cells.ReadInt());
    effect->BoneName = cells.ReadText();
    effect->Position = cells.ReadVector();
    effect->Rotation = cells.ReadVector();
    effect->Scale = cells.ReadVector();
    // The last cell may be absent. A line has 16 cells up to the scale, counting the animation's
    // name and the placement; a 17th sets the attachment, which otherwise keeps its default.
    if (cells.HasMore()) effect->AttatchType = Data_Character_Fx::Type_Attach(cells.ReadInt());
    return effect;
}

String WriteVector(const Vector3& vector) {
    return Format("{0},{1},{2}", vector.x, vector.y, vector.z);
}

// The order must stay that of ReadEffect. The animation's name and the placement are put in front
// by GetSaveText.
String WriteEffect(const FxInfo& effect) {
    return fmt::format("{},{},{},{},{},{},{},{},{}", effect.ID, effect.FxName, effect.ActiveFrame,
                       int(effect.LocalType), effect.BoneName, WriteVector(effect.Position),
                       WriteVector(effect.Rotation), WriteVector(effect.Scale), int(effect.AttatchType));
}

} // namespace

Ref<DataManager_CharacterFx> DataManager_CharacterFx::Instance() {
    return RunInstance<DataManager_CharacterFx>();
}

void DataManager_CharacterFx::Init() {
    Load();
}

void DataManager_CharacterFx::Load() {
    // Once something is loaded this does nothing, which is why Reload clears the map first.
    if (!_dataDic.IsEmpty()) return;
    for (const Ref<TextAsset>& file : ResourceLoad::GetFxDatas()) Load(file->GetName(), file->GetText());
}

void DataManager_CharacterFx::Load(const String& fileName, const String& dataText) {
    if (fileName.IsEmpty()) return;
    for (const String& line : Strings::Split(dataText, "\n")) {
        try {
            if (!Strings::Trim(line).IsEmpty()) LoadLine(fileName, line);
        } catch (const Error& error) {
            LogManager::LogError(fmt::format("The effect \"{}\" of {} is left out: {}", line, fileName, error.what()));
        }
    }
}

void DataManager_CharacterFx::LoadLine(const String& fileName, const String& line) {
    Cells cells(line);
    const String animationName = cells.ReadText();
    const Placement placement = ReadPlacement(cells);
    // The whole line is read before the map is touched, so a faulty one leaves no empty record
    // behind.
    const Ref<FxInfo> effect = ReadEffect(cells);

    const Ref<Data_Character_Fx> record = GetData(fileName, animationName, placement);
    // Lines for the same animation share one record, and the last one sets its placement: Always
    // followed by Special leaves Special for both effects.
    record->PlacementType = placement;
    record->FxInfoList.Add(effect);
}

void DataManager_CharacterFx::Reload() {
    _dataDic.Clear();
    Load();
}

// Only this file's records are replaced; those of other files stay.
void DataManager_CharacterFx::Reload(const String& fileName, const String& dataText) {
    if (fileName.IsEmpty()) return;
    _dataDic.Remove(fileName);
    Load(fileName, dataText);
}

// Unlike GetData, asking for an unknown name adds no entry.
DataManager_CharacterFx::Animations
DataManager_CharacterFx::GetDataByCharacterSDName(const String& characterSDName) const {
    return _dataDic.Get(characterSDName, nullptr);
}

Ref<Data_Character_Fx> DataManager_CharacterFx::GetData(const String& characterSDName, const String& animationName,
                                                        Placement attachIndex) {
    // Missing levels are added on the way, so a record always comes back. The placement counts
    // only when the record is made here; an existing one keeps its own.
    Ref<Data_Character_Fx>& record = _dataDic.GetOrAdd(characterSDName).GetOrAdd(animationName);
    if (!record) record = New<Data_Character_Fx>(characterSDName, animationName, attachIndex);
    return record;
}

Ref<Data_Character_Fx> DataManager_CharacterFx::CreateData(const String& characterSDName, const String& animationName,
                                                           Placement attachIndex) {
    if (!_dataDic.ContainsKey(characterSDName))
        _dataDic.GetOrAdd(characterSDName).Add(animationName, New<Data_Character_Fx>());
    return GetData(characterSDName, animationName, attachIndex);
}

bool DataManager_CharacterFx::HasData(const String& characterSDName, const String& animationName) const {
    return !characterSDName.IsEmpty() && GetDataByCharacterSDName(characterSDName).ContainsKey(animationName);
}

int DataManager_CharacterFx::GetFxCount(const String& characterSDName) const {
    int count = 0;
    for (const auto& [name, record] : GetDataByCharacterSDName(characterSDName)) count += record->FxInfoList.Count();
    return count;
}

List<String> DataManager_CharacterFx::GetCharacterNameList() const {
    return _dataDic.Keys();
}

void DataManager_CharacterFx::RemoveData(const String& characterSDName, const String& animationName) {
    GetDataByCharacterSDName(characterSDName).Remove(animationName);
}

// The record stays in the map even when its last effect has been removed.
void DataManager_CharacterFx::RemoveFxInfoData(const String& sdCharacterName, const String& animationName,
                                               Placement baseIndex, const Ref<FxInfo>& removeData) {
    GetData(sdCharacterName, animationName, baseIndex)->FxInfoList.Remove(removeData);
}

// A record without effects yields no line, so it is gone after the text is loaded again. The
// attachment is written even where the line that was read had none.
String DataManager_CharacterFx::GetSaveText(const String& characterName) const {
    String text = "";
    for (const auto& [name, record] : GetDataByCharacterSDName(characterName))
        for (const Ref<FxInfo>& effect : record->FxInfoList)
            text += fmt::format("{},{},{}\n", name, int(record->PlacementType), WriteEffect(*effect));
    return text;
}
