#pragma once

#include "engine/types/Members.h"

namespace Ostrel::Moxtor::Internal {

/// What the inspector asks about a type.
struct TypeExtensions {
    static bool IsGenericList(const TypeInfo& type) { return type.GetKind() == TypeKind::List; }
    static const TypeInfo* GetListElementType(const TypeInfo& type) {
        return IsGenericList(type) ? type.GetElement() : nullptr;
    }

    static bool IsReference(const TypeInfo& type) { return type.IsHandle() && !IsGenericList(type); }
    static bool IsUserStruct(const TypeInfo& type) { return type.GetKind() == TypeKind::Struct; }

    /// A class that is not the engine's.
    static bool IsUserClass(const TypeInfo& type) {
        return type.GetKind() == TypeKind::Class && type.IsRegistered() && type.GetModule() != "Engine";
    }

    /// An instance's fields, public or not, those of the bases last.
    static std::vector<const FieldInfo*> GetAllFields(const TypeInfo& type) {
        std::vector<const FieldInfo*> fields;
        for (const TypeInfo* level = &type; level; level = level->GetBase())
            for (const FieldInfo& field : level->GetDeclaredFields())
                if (!field.IsStatic()) fields.push_back(&field);
        return fields;
    }

    static const FieldInfo* GetFieldInHierarchy(const TypeInfo& type, std::string_view name) {
        for (const FieldInfo* field : GetAllFields(type))
            if (field->GetName() == name) return field;
        return nullptr;
    }
};

} // namespace Ostrel::Moxtor::Internal
