#pragma once

#include <clang/AST/DeclTemplate.h>

#include <map>
#include <optional>
#include <set>
#include <string>

/// How a field, a parameter or a result looks to the type registry.
struct Shape {
    enum class Passing { Value, ConstReference, Reference, PlainObject };

    std::string type; // as written inside `TypeOf<>`
    Passing passing = Passing::Value;
    std::string machineType;       // as written in a `Signature`
    std::set<std::string> headers; // that must be included for `type` to be complete
};

/// Answers what the registry can make of the types in the project's headers.
class Survey {
public:
    Survey(clang::ASTContext& context, std::string root);

    /// The header that declares something, from the project's root; empty for the libraries' headers.
    std::string HeaderOf(const clang::Decl& declaration) const;
    bool IsInGame(const clang::Decl& declaration) const;

    /// Whether a class, struct or enum gets a registration of its own.
    bool IsRegistered(const clang::TagDecl& declaration);

    /// None for a type that cannot be boxed.
    std::optional<Shape> ShapeOf(clang::QualType type);

    /// The type as the generated code can write it, from anywhere.
    std::string Spell(clang::QualType type) const;

private:
    bool IsValue(clang::QualType type, std::set<std::string>& headers);
    bool IsVocabulary(const clang::ClassTemplateSpecializationDecl& generic, std::set<std::string>& headers);
    bool IsStruct(const clang::CXXRecordDecl& record);

    clang::ASTContext& _context;
    std::string _root;
    std::map<const clang::CXXRecordDecl*, bool> _structs;
    mutable std::map<clang::FileID, std::string> _headers;
};

/// Whether the class has this qualified name, or a base that does.
bool DerivesFrom(const clang::CXXRecordDecl& record, llvm::StringRef name);

bool IsInterface(const clang::CXXRecordDecl& record);

/// Derived from `Object`, or an interface.
bool HasIdentity(const clang::CXXRecordDecl& record);
