/*
 * Decides which C++ types the registry can handle and how each looks as a field, parameter or
 * result. `ShapeOf` and `IsRegistered` are the ways in; both come down to `IsValue`,
 * `IsVocabulary` and `IsStruct`, which call each other until they reach arithmetic types, enums or
 * classes known by name. Along the way, the headers that the generated code must include are
 * gathered in a set passed by reference. Results per file and per struct are cached, so one
 * `Survey` should serve a whole run.
 */
#include "tools/scanner/Survey.h"

#include "tools/scanner/Rules.h"

using namespace clang;

namespace {

// Matches global names as they are and those in `std` with their prefix, so a `String` in another
// namespace or nested in a class is not the engine's.
bool IsOneOf(const NamedDecl& declaration, std::initializer_list<llvm::StringRef> names) {
    const bool global = declaration.getDeclContext()->isTranslationUnit();
    if (!global && !declaration.isInStdNamespace()) return false;
    return llvm::is_contained(names, (global ? "" : "std::") + declaration.getNameAsString());
}

// Null for pointers and references as well as for classes that are only declared, so callers strip
// the indirection first.
const CXXRecordDecl* DefinitionOf(QualType type) {
    const CXXRecordDecl* record = type->getAsCXXRecordDecl();
    return record ? record->getDefinition() : nullptr;
}

} // namespace

// Walks the bases recursively; a base without a definition ends its branch.
bool DerivesFrom(const CXXRecordDecl& record, llvm::StringRef name) {
    return IsOneOf(record, {name}) || llvm::any_of(record.bases(), [&](const CXXBaseSpecifier& base) {
               return DefinitionOf(base.getType()) && DerivesFrom(*DefinitionOf(base.getType()), name);
           });
}

bool IsInterface(const CXXRecordDecl& record) {
    return record.isAbstract() && !DerivesFrom(record, "Object");
}

bool HasIdentity(const CXXRecordDecl& record) {
    return record.isAbstract() || DerivesFrom(record, "Object");
}

Survey::Survey(ASTContext& context, std::string root) : _context(context), _root(std::move(root)) {}

// The location used is where a macro is expanded, so a type declared through a macro belongs to
// the file that uses the macro. The empty answer for library files is cached too.
std::string Survey::HeaderOf(const Decl& declaration) const {
    const SourceManager& sources = _context.getSourceManager();
    const auto [known, isNew] =
        _headers.try_emplace(sources.getFileID(sources.getExpansionLoc(declaration.getLocation())));
    // The added slash keeps a root `/work/game` from claiming `/work/game2/A.h`.
    // `/work/game/ui/A.h` becomes `ui/A.h`. The root must already be a real path, because `FileOf`
    // resolves links.
    if (isNew)
        if (const std::string file = FileOf(declaration); file.starts_with(_root + "/"))
            known->second = file.substr(_root.size() + 1);
    return known->second;
}

bool Survey::IsInGame(const Decl& declaration) const {
    const std::string header = HeaderOf(declaration);
    return !header.empty() && !header.starts_with("engine/");
}

bool Survey::IsRegistered(const TagDecl& declaration) {
    if (!declaration.getIdentifier() || HeaderOf(declaration).empty() || IsInternal(declaration)) return false;
    // Starts at the type itself and climbs through the enclosing classes, so a type nested in a
    // template or in one of its instances is refused as well.
    for (const DeclContext* scope = &declaration; isa<TagDecl>(scope); scope = scope->getParent())
        if (scope->isDependentContext() || isa<ClassTemplateSpecializationDecl>(scope)) return false;
    const auto* record = dyn_cast<CXXRecordDecl>(&declaration);
    // Enums pass at once. `String` and `Any` are left out here because `IsValue` knows them by
    // name.
    return !record || HasIdentity(*record) || (IsStruct(*record) && !IsOneOf(*record, {"String", "Any"}));
}

std::optional<Shape> Survey::ShapeOf(QualType type) {
    type = type.getCanonicalType();
    if (type->isVoidType()) return Shape{.type = "void", .machineType = "void"};
    if (type->isRValueReferenceType()) return std::nullopt;

    const bool indirect = type->isReferenceType() || type->isPointerType();
    const QualType target = indirect ? type->getPointeeType() : type;
    const CXXRecordDecl* record = DefinitionOf(target);
    Shape shape{.type = Spell(target.getUnqualifiedType()), .machineType = "void*"};
    // A pointer or a reference to an object gives the same `Ref<>` shape, whatever its constness.
    // Values may come by reference but not by pointer, which the next test refuses.
    if (indirect && record && HasIdentity(*record)) {
        shape.type = "Ref<" + shape.type + ">";
        shape.passing = Shape::Passing::PlainObject;
        return shape;
    }
    if (type->isPointerType() || !IsValue(target, shape.headers)) return std::nullopt;

    // Whatever is not matched here keeps `void*`: references, and records that cannot travel in
    // registers, such as one holding a `std::string`. An `enum class Side : uint8_t` has the
    // machine type `unsigned char`, and a struct of two floats has its own.
    if (indirect)
        shape.passing = target.isConstQualified() ? Shape::Passing::ConstReference : Shape::Passing::Reference;
    else if (const auto* enumType = type->getAs<EnumType>())
        shape.machineType = Spell(enumType->getDecl()->getIntegerType());
    else if (!type->isRecordType() || (record && record->canPassInRegisters())) shape.machineType = shape.type;
    return shape;
}

std::string Survey::Spell(QualType type) const {
    PrintingPolicy policy(_context.getLangOpts());
    policy.SuppressTagKeyword = true;
    policy.FullyQualifiedName = true;
    return type.getCanonicalType().getAsString(policy);
}

bool Survey::IsValue(QualType type, std::set<std::string>& headers) {
    // The size limit leaves out `__int128`, and `long double` where it is wider than 64 bits;
    // `void` fails as not arithmetic.
    if (type->isBuiltinType()) return type->isArithmeticType() && _context.getTypeSize(type) <= 64;

    const TagDecl* declaration = type->getAsTagDecl();
    if (!declaration) return false;
    if (IsOneOf(*declaration, {"String", "Any"})) return true;
    // A game's own template is judged below like any struct, by the fields of its instance.
    if (const auto* generic = dyn_cast<ClassTemplateSpecializationDecl>(declaration))
        if (!IsInGame(*generic)) return IsVocabulary(*generic, headers);

    declaration = declaration->getDefinition();
    if (!declaration || !declaration->getIdentifier() || HeaderOf(*declaration).empty()) return false;
    // Added before the struct is judged, so the set means something only when the answer is yes.
    headers.insert(HeaderOf(*declaration));
    const auto* record = dyn_cast<CXXRecordDecl>(declaration);
    return !record || IsStruct(*record);
}

/// The class templates that the registry knows by itself, as long as it knows their arguments.
bool Survey::IsVocabulary(const ClassTemplateSpecializationDecl& generic, std::set<std::string>& headers) {
    const TemplateArgumentList& arguments = generic.getTemplateArgs();
    // Called only after a template's name has matched, since `getAsType` may not be used on an
    // argument that is a number, as in `std::array<int, 3>`.
    const auto argument = [&](unsigned index) { return arguments[index].getAsType().getCanonicalType(); };

    if (IsOneOf(generic, {"Ref", "Weak"})) return true;
    if (IsOneOf(generic, {"std::basic_string"})) return argument(0)->isCharType();
    if (IsOneOf(generic, {"List", "std::optional"})) return IsValue(argument(0), headers);
    if (IsOneOf(generic, {"Map"})) return IsValue(argument(0), headers) && IsValue(argument(1), headers);
    if (!IsOneOf(generic, {"Callback", "Event"})) return false;

    // The cast requires the argument to be a function type, such as `void(int)`.
    const auto* signature = argument(0)->castAs<FunctionProtoType>();
    if (!signature->getReturnType()->isVoidType() && !IsValue(signature->getReturnType(), headers)) return false;
    return llvm::all_of(signature->param_types(), [&](QualType parameter) {
        // Only references are stripped: `Button&` is accepted for an object class, while `Button*`
        // has no record and fails in `IsValue`.
        const CXXRecordDecl* record = DefinitionOf(parameter.getNonReferenceType());
        if (!record || !HasIdentity(*record)) return IsValue(parameter.getNonReferenceType(), headers);
        headers.insert(HeaderOf(*record));
        return true;
    });
}

/// A value that holds only what the registry knows. That leaves out whatever cannot simply be copied.
bool Survey::IsStruct(const CXXRecordDecl& record) {
    if (DerivesFrom(record, "Error")) return true;
    if (HasIdentity(record) || record.isUnion() || HeaderOf(record).empty()) return false;
    if (record.getDestructor() && record.getDestructor()->getAccess() != AS_public) return false;

    // Taken to be one while its fields are looked at, since one of them may be a list of itself.
    if (const auto [known, isNew] = _structs.try_emplace(&record, true); !isNew) return known->second;
    std::set<std::string> ignored;
    const auto isValue = [&](const auto* part) { return IsValue(part->getType().getCanonicalType(), ignored); };
    // Replaces the provisional answer. For `struct Node { List<Node> children; }`, the inner
    // question about `Node` finds true, so the list passes and so does `Node`. Private fields
    // count too, and one pointer field is enough to fail.
    return _structs[&record] = llvm::all_of(record.fields(), isValue) &&
                               llvm::all_of(record.bases(), [&](const auto& base) { return isValue(&base); });
}
