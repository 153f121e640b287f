// A compiler plugin that makes the game's methods safe to replace while it runs.
//
// The compiler must assume nothing about such a method's body: else it inlines the body into callers in the same file,
// folds a constant result, or drops the `try` around a method that could not throw. A weak definition is one that it
// may assume nothing about. The arguments are the folders whose classes count as the game's.

#include <clang/AST/ASTConsumer.h>
#include <clang/AST/Attr.h>
#include <clang/Frontend/CompilerInstance.h>
#include <clang/Frontend/FrontendPluginRegistry.h>

#include "tools/scanner/Rules.h"

namespace {

class Marker : public clang::ASTConsumer {
public:
    explicit Marker(std::vector<std::string> folders) : _folders(std::move(folders)) {}

    bool HandleTopLevelDecl(clang::DeclGroupRef group) override {
        for (clang::Decl* declaration : group) Mark(*declaration);
        return true;
    }

private:
    void Mark(clang::Decl& declaration) {
        if (const auto* space = llvm::dyn_cast<clang::NamespaceDecl>(&declaration))
            for (clang::Decl* member : space->decls()) Mark(*member);

        auto* method = llvm::dyn_cast<clang::CXXMethodDecl>(&declaration);
        if (method && HasReplaceableBody(*method) && IsInGame(*method->getParent()))
            method->addAttr(clang::WeakAttr::CreateImplicit(method->getASTContext()));
    }

    bool IsInGame(const clang::CXXRecordDecl& owner) const {
        const std::string header = FileOf(owner);
        return header.ends_with(".h") &&
               llvm::any_of(_folders, [&](const std::string& folder) { return header.starts_with(folder); });
    }

    std::vector<std::string> _folders;
};

class Action : public clang::PluginASTAction {
protected:
    ActionType getActionType() override { return AddBeforeMainAction; }

    bool ParseArgs(const clang::CompilerInstance&, const std::vector<std::string>& arguments) override {
        for (const std::string& folder : arguments) _folders.push_back(RealPath(folder) + "/");
        return true;
    }

    std::unique_ptr<clang::ASTConsumer> CreateASTConsumer(clang::CompilerInstance&, llvm::StringRef) override {
        return std::make_unique<Marker>(_folders);
    }

private:
    std::vector<std::string> _folders;
};

const clang::FrontendPluginRegistry::Add<Action> registration("replaceable", "keeps the game's methods replaceable");

} // namespace
