/*
 * Checks a class's fields and named methods, and those of the game's class templates it derives
 * from. The `FaultOf` functions return the first fault they find as text, or an empty string, and
 * `CheckHouseRules` prints each one with its place. The survey decides which types have a shape
 * and can therefore be used by name.
 */
#include "tools/scanner/HouseRules.h"

#include "tools/scanner/Rules.h"

using namespace clang;

namespace {

std::string FaultOfType(QualType type, Survey& survey) {
    // The test looks through a reference, so `T*&` is refused as well as `T*`.
    if (type.getNonReferenceType()->isPointerType()) return "a raw pointer has no place in a signature; use Ref<T>";
    if (survey.ShapeOf(type)) return {};
    return survey.Spell(type) + " has no place in a signature; use String, List, Map, Callback or a plain struct";
}

std::string FaultOfMethod(const CXXMethodDecl& method, Survey& survey) {
    const QualType result = method.getReturnType();
    // A result of `auto` that is not deduced yet has no type to judge.
    if (result->isUndeducedType()) return {};
    if (result->isReferenceType()) return "a result is returned by value, never by reference";
    if (std::string fault = FaultOfType(result, survey); !fault.empty()) return fault;

    const bool isTask = survey.Spell(result) == "Task";
    for (const ParmVarDecl* parameter : method.parameters()) {
        // This comes before the type's own check, so a reference is refused here even if its type
        // has a shape.
        if (isTask && parameter->getType()->isReferenceType()) return "a task takes its arguments by value";
        if (std::string fault = FaultOfType(parameter->getType(), survey); !fault.empty()) return fault;
    }
    return {};
}

/// A struct made from one of the game's templates has no registration, so it would be read and written as empty.
bool HoldsTemplateStruct(QualType type, Survey& survey) {
    const auto* generic = dyn_cast_or_null<ClassTemplateSpecializationDecl>(type->getAsCXXRecordDecl());
    // `Ref` and `Weak` end the search: what they point to is not looked into.
    if (!generic || generic->getName() == "Ref" || generic->getName() == "Weak") return false;
    // A template from elsewhere is searched through its type arguments, so `List<Pair<int>>` is
    // caught if `Pair` is one of the game's templates.
    return survey.IsInGame(*generic) ||
           llvm::any_of(generic->getTemplateArgs().asArray(), [&](const TemplateArgument& argument) {
               return argument.getKind() == TemplateArgument::Type && HoldsTemplateStruct(argument.getAsType(), survey);
           });
}

std::string FaultOfField(const FieldDecl& field, Survey& survey) {
    const QualType type = field.getType();
    const bool seen = survey.ShapeOf(type) && !type->isPointerType() && !HoldsTemplateStruct(type, survey);
    // A field that is not public may have any type.
    if (seen || field.getAccess() != AS_public) return {};
    return "a public field cannot be a " + survey.Spell(type) + ": files and scripts would not see it";
}

} // namespace

bool CheckHouseRules(const CXXRecordDecl& record, Survey& survey) {
    bool kept = true;
    const auto report = [&](const NamedDecl& member, const std::string& fault) {
        if (fault.empty()) return;
        kept = false;
        llvm::errs() << member.getLocation().printToString(record.getASTContext().getSourceManager())
                     << ": error: " << member.getQualifiedNameAsString() << ": " << fault << "\n";
    };
    for (const FieldDecl* field : record.fields()) report(*field, FaultOfField(*field, survey));
    for (const CXXMethodDecl* method : record.methods())
        if (IsNamedMethod(*method)) report(*method, FaultOfMethod(*method, survey));

    // A class template is checked in the classes that derive from it, where its types are known.
    for (const CXXBaseSpecifier& base : record.bases()) {
        const auto* generic = dyn_cast<ClassTemplateSpecializationDecl>(base.getType()->getAsCXXRecordDecl());
        // `&=` still makes the call after an earlier fault, so one run prints the faults of all
        // bases.
        if (generic && survey.IsInGame(*generic)) kept &= CheckHouseRules(*generic, survey);
    }
    return kept;
}
