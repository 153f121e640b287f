#pragma once

// What the scanner and the compiler plugin must agree on.

#include <clang/AST/ASTContext.h>
#include <clang/AST/DeclCXX.h>
#include <clang/Basic/SourceManager.h>
#include <llvm/Support/FileSystem.h>

inline std::string RealPath(llvm::StringRef path) {
    llvm::SmallString<256> real;
    return llvm::sys::fs::real_path(path, real) ? path.str() : real.str().str();
}

inline std::string FileOf(const clang::Decl& declaration) {
    const clang::SourceManager& sources = declaration.getASTContext().getSourceManager();
    return RealPath(sources.getFilename(sources.getExpansionLoc(declaration.getLocation())));
}

/// What stands in a namespace `Internal` is machinery: it is not registered, not checked and not replaceable.
inline bool IsInternal(const clang::Decl& declaration) {
    for (const clang::DeclContext* scope = declaration.getDeclContext(); scope; scope = scope->getParent()) {
        const auto* space = llvm::dyn_cast<clang::NamespaceDecl>(scope);
        if (scope->isFunctionOrMethod() || (space && (space->isAnonymousNamespace() || space->getName() == "Internal")))
            return true;
    }
    return false;
}

/// Constructors, destructors and operators have no name to be called by.
inline bool IsNamedMethod(const clang::CXXMethodDecl& method) {
    return method.getIdentifier() && !method.isDeleted() && !method.isTemplated() && !method.getPrimaryTemplate();
}

/// A body in a source file, or one that comes from a class template.
inline bool HasReplaceableBody(const clang::CXXMethodDecl& method) {
    if (!IsNamedMethod(method) || method.isPureVirtual() || method.isConstexpr() || IsInternal(method)) return false;
    return method.isTemplateInstantiation() || !method.getMostRecentDecl()->isInlined();
}
