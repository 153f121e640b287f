#include "game/sdk/nimbla/Answers.h"

#include <strings.h>

#include "engine/types/Members.h"

namespace Nimbla {

namespace {

const FieldInfo* FindSource(const TypeInfo& source, const char* name, Renames renames) {
    for (const auto& [to, from] : renames)
        if (std::string_view(to) == name && source.FindField(from)) return source.FindField(from);
    for (const FieldInfo* field : source.GetFields())
        if (strcasecmp(field->GetName().c_str(), name) == 0) return field;
    return nullptr;
}

Any CopyList(const TypeInfo& type, const Any& source, Renames renames) {
    const Any copy = type.Create();
    const auto items = source.AsObject().As<UntypedList>();
    for (int index = 0; index < items->Count(); ++index) {
        const Any item =
            CopyAs(*type.GetElement(), source.GetType()->GetElement()->Box(items->ItemAddress(index)), renames);
        type.GetElement()->Unbox(item, copy.AsObject().As<UntypedList>()->InsertDefault(index));
    }
    return copy;
}

Any CopyField(const TypeInfo& type, const TypeInfo& sourceType, Any source, Renames renames) {
    const bool isKind = type.GetKind() == TypeKind::Class && sourceType.GetKind() == TypeKind::String;
    return isKind ? type.Create({&source, 1}) : CopyAs(type, source, renames); // a kind wraps its text, even none
}

} // namespace

Ref<Result> Translate(int code, const String& message, std::span<const CodePair> codes, int otherwise) {
    const auto listed = std::ranges::find(codes, code, &CodePair::first);
    const int error = code == 0 ? ErrorCode::Success : listed == codes.end() ? otherwise : listed->second;
    return New<Result>(error, code, 0, message, "");
}

Any CopyAs(const TypeInfo& type, const Any& source, Renames renames) {
    if (!source) return source;
    if (type.GetKind() == TypeKind::List) return CopyList(type, source, renames);
    if (type.GetKind() != TypeKind::Class) return source;

    const Any copy = type.Create();
    for (const FieldInfo* field : type.GetFields())
        if (const FieldInfo* from = FindSource(*source.GetType(), field->GetName().c_str(), renames))
            field->Set(copy, CopyField(field->GetType(), from->GetType(), from->Get(source), renames));
    return copy;
}

} // namespace Nimbla
