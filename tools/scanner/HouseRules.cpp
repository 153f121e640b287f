#include "tools/scanner/HouseRules.h"

#include "tools/scanner/Rules.h"

using namespace clang;

namespace {

std::string FaultOfType(QualType type, Survey& survey) {
    if (type.getNonReferenceType()->isPointerType()) return "a raw pointer has no place in a signature; use Ref<T>";
    if (survey.ShapeOf(type)) return {};
    return survey.Spell(type) + " has no place in a signature; use String, List, Map, Callback or a plain struct";
}

std::string FaultOfMethod(const CXXMethodDecl& method, Survey& survey) {
    const QualType result = method.getReturnType();
    if (result->isUndeducedType()) return {};
    if (result->isReferenceType()) return "a result is returned by value, never by reference";
    if (std::string fault = FaultOfType(result, survey); !fault.empty()) return fault;

    const bool isTask = survey.Spell(result) == "Task";
    for (const ParmVarDecl* parameter : method.parameters()) {
        if (isTask && parameter->getType()->isReferenceType()) return "a task takes its arguments by value";
        if (std::string fault = FaultOfType(parameter->getType(), survey); !fault.empty()) return fault;
    }
    return {};
}

std::string FaultOfField(const FieldDecl& field, Survey& survey) {
    if (field.getAccess() != AS_public || (survey.ShapeOf(field.getType()) && !field.getType()->isPointerType()))
        return {};
    return "a public field cannot be a " + survey.Spell(field.getType()) + ": files and scripts would not see it";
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
    return kept;
}
