#pragma once

#include <clang/AST/Mangle.h>

#include "tools/scanner/Survey.h"

/// The generated source file that registers the types of one folder. It is all constant tables, which compile fast;
/// their rows are declared in engine/types/Registration.h.
class RegistrationFile {
public:
    RegistrationFile(clang::ASTContext& context, Survey& survey);

    void Add(const clang::EnumDecl& declaration);
    void Add(const clang::CXXRecordDecl& record);

    std::string GetText() const;

private:
    using Rows = std::vector<std::string>;

    /// A class whose members count as another's own: that class itself, a class template or a mixed-in struct.
    struct Part {
        const clang::CXXRecordDecl* record;
        int64_t offset;
    };

    struct Lineage {
        const clang::CXXRecordDecl* base = nullptr;
        Rows interfaces;
        std::vector<Part> parts; // bases first
    };

    void Trace(const clang::CXXRecordDecl& record, int64_t offset, Lineage& lineage);
    Rows FieldRows(const std::vector<Part>& parts);
    Rows MethodRows(const std::vector<Part>& parts);
    Rows ConstructorRows(const clang::CXXRecordDecl& record);
    std::optional<std::string> MethodRow(const clang::CXXMethodDecl& method, int64_t selfOffset, bool replaceable);
    std::optional<std::vector<Shape>> ParameterShapes(const clang::CXXMethodDecl& method);
    std::string ParameterTable(const clang::CXXMethodDecl& method, const std::vector<Shape>& shapes);
    std::string DefaultValue(const clang::ParmVarDecl& parameter, const Shape& shape) const;
    std::string AddressOf(const clang::VarDecl& shared, const clang::CXXRecordDecl& record);
    std::string AddressOf(const clang::CXXMethodDecl& method);

    std::string Identity(const clang::TagDecl& declaration);
    std::string Getter(const Shape& shape);
    std::string Getter(const clang::TagDecl& declaration);
    std::string Spell(const clang::TagDecl& declaration) const;
    std::string Table(llvm::StringRef rowType, const Rows& rows);

    clang::ASTContext& _context;
    Survey& _survey;
    std::unique_ptr<clang::MangleContext> _mangler;
    std::set<std::string> _headers;
    std::map<std::string, std::string> _symbols; // mangled name to the name it has in the file
    std::string _tables;
    int _tableCount = 0;
    Rows _types;
};
