/*
 * Reads and writes settings by id through reflection, so a widget needs to know an id and no
 * field. The id becomes a field name, the name is looked up among the type's members, and the
 * field found is read or set on this object. The tool texts take no part in this: each asks the
 * test tool's text manager for one key.
 */
#include "game/core/Data_Option.h"

#include "engine/object/Enum.h"
#include "engine/types/Members.h"
#include "game/devtools/battle/GameTestToolTextManager.h"

namespace {

using OptionID = Data_Option::OptionID;
using ToolText = GameTestToolTextManager::Key;

// Id and field are tied by their names alone, so renaming just one of them breaks the link and
// still compiles. The cases are the ids that are spelled otherwise than their fields.
String FieldNameOf(OptionID id) {
    switch (id) {
    case OptionID::DownloadVoid: return "IsDownloadVoice";
    case OptionID::ConnectGoogle: return "IsConnectGoogle";
    case OptionID::ConnectFaceBook: return "IsConnectFaceBook";
    default: return EnumName(id);
    }
}

const FieldInfo* FindField(OptionID id) {
    return TypeOf<Data_Option>().FindField(FieldNameOf(id));
}

} // namespace

Any Data_Option::GetOptionValue(OptionID id) const {
    const FieldInfo* field = FindField(id);
    return field ? field->Get(this) : Any();
}

void Data_Option::SetOptionValue(OptionID id, const Any& value) {
    // The change stays in this object; storing it is a separate step.
    if (const FieldInfo* field = FindField(id)) field->Set(this, value);
}

TextManager::Language Data_Option::GetLanguage() const {
    return Language;
}

void Data_Option::SetLanguage(TextManager::Language language) {
    Language = language;
}

// The key is `GameOptionSpeed`, not `OptionPlaySpeed` as the pattern of the others suggests.
String Data_Option::_textOptionPlaySpeed() const {
    return GameTestToolTextManager::Instance()->GetText(ToolText::GameOptionSpeed);
}

String Data_Option::_textOptionResoulutionQuality() const {
    return GameTestToolTextManager::Instance()->GetText(ToolText::OptionResoulutionQuality);
}

String Data_Option::_textOptionSavingPower() const {
    return GameTestToolTextManager::Instance()->GetText(ToolText::OptionSavingPower);
}

String Data_Option::_textOptionProduceSkip() const {
    return GameTestToolTextManager::Instance()->GetText(ToolText::OptionProduceSkip);
}

String Data_Option::_textOptionVolumeBGM() const {
    return GameTestToolTextManager::Instance()->GetText(ToolText::OptionVolumeBGM);
}

String Data_Option::_textOptionMuteBGM() const {
    return GameTestToolTextManager::Instance()->GetText(ToolText::OptionMuteBGM);
}

String Data_Option::_textOptionVolumeEffectSE() const {
    return GameTestToolTextManager::Instance()->GetText(ToolText::OptionVolumeEffectSE);
}

String Data_Option::_textOptionMuteEffectSE() const {
    return GameTestToolTextManager::Instance()->GetText(ToolText::OptionMuteEffectSE);
}

String Data_Option::_textOptionVolumeVoice() const {
    return GameTestToolTextManager::Instance()->GetText(ToolText::OptionVolumeVoice);
}

String Data_Option::_textOptionMuteVoice() const {
    return GameTestToolTextManager::Instance()->GetText(ToolText::OptionMuteVoice);
}

String Data_Option::_textOptionLanguage() const {
    return GameTestToolTextManager::Instance()->GetText(ToolText::OptionLanguage);
}
