#include "game/core/Data_Option.h"

#include "engine/object/Enum.h"
#include "engine/types/Members.h"

namespace {

using OptionID = Data_Option::OptionID;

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
    if (const FieldInfo* field = FindField(id)) field->Set(this, value);
}

TextManager::Language Data_Option::GetLanguage() const {
    return Language;
}

void Data_Option::SetLanguage(TextManager::Language language) {
    Language = language;
}
