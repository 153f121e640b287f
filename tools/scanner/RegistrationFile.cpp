/*
 * Writes the C++ source that registers the scanned enums and classes. Each `Add` makes one row of
 * `scannedTypes`, while its helpers collect what the row refers to: nested tables, constants and
 * forced uses in `_tables`, headers in `_headers`, and method symbols in `_symbols`. For a class,
 * `Trace` first flattens the bases that get no link of their own into parts, whose members are
 * then listed as the class's. `GetText` puts the pieces in an order where each name is declared
 * before it is used, so it must come after the last `Add`.
 */
#include "tools/scanner/RegistrationFile.h"

#include <clang/AST/DeclTemplate.h>
#include <clang/AST/ExprCXX.h>
#include <clang/AST/RecordLayout.h>
#include <clang/AST/VTableBuilder.h>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "tools/scanner/Rules.h"

using namespace clang;
using Passing = Shape::Passing;

namespace {

// Two set flags give "Internal::Public | Internal::ReadOnly"; none gives "0".
std::string Flags(std::initializer_list<std::pair<bool, const char*>> flags) {
    std::vector<std::string> set;
    for (const auto& [isSet, name] : flags)
        if (isSet) set.push_back(fmt::format("Internal::{}", name));
    return set.empty() ? "0" : fmt::format("{}", fmt::join(set, " | "));
}

/// A field that is named like a keyword is written `class_` and known as "class".
std::string FieldName(const NamedDecl& field) {
    const llvm::StringRef name = field.getName();
    const ASTContext& context = field.getASTContext();
    // The underscore goes only if a keyword remains: `class_` becomes "class", but `count_` stays
    // as it is.
    const bool escaped = name.ends_with("_") && context.Idents.get(name.drop_back()).isKeyword(context.getLangOpts());
    return (escaped ? name.drop_back() : name).str();
}

bool IsOut(const ParmVarDecl& parameter) {
    // An alias lives on only in the type as written; the canonical type no longer shows it. So the
    // written type must be asked, not a resolved one.
    const auto* alias = parameter.getType()->getAs<TemplateSpecializationType>();
    return alias && alias->isTypeAlias() && alias->getTemplateName().getAsTemplateDecl()->getName() == "Out";
}

/// Lets an expression be printed so that it means the same outside the class that it was written in.
class FullNames : public PrinterHelper {
public:
    explicit FullNames(const LangOptions& language) : policy(language) {
        policy.SuppressTagKeyword = policy.SuppressUnwrittenScope = true;
        policy.FullyQualifiedName = policy.PrintCanonicalTypes = true;
    }

    // The printer offers each part of the expression here first, and true tells it that the part
    // is already written. A default of `Max` written inside `Shop` comes out as `Shop::Max`.
    bool handledStmt(Stmt* part, llvm::raw_ostream& stream) override {
        const auto* named = dyn_cast<DeclRefExpr>(part);
        if (!named) return false;
        named->getDecl()->printQualifiedName(stream, policy);
        if (named->hasExplicitTemplateArgs()) printTemplateArgumentList(stream, named->template_arguments(), policy);
        return true;
    }

    PrintingPolicy policy;
};

/// Whether the methods of a part of `owner` can tell, when they are replaced, which object they run on. Those of a
/// mixed-in struct cannot: the same compiled body serves it wherever it lies, also outside any object.
bool KnowsItsObject(const CXXRecordDecl& part, const CXXRecordDecl& owner) {
    if (&part == &owner || DerivesFrom(part, "Object")) return true;
    const auto* generic = dyn_cast<ClassTemplateSpecializationDecl>(&part);
    // A base such as `Part<Owner>` is compiled for that owner alone, so its bodies do know their
    // object.
    return generic && llvm::any_of(generic->getTemplateArgs().asArray(), [&](const TemplateArgument& argument) {
               return argument.getKind() == TemplateArgument::Type &&
                      declaresSameEntity(argument.getAsType()->getAsCXXRecordDecl(), &owner);
           });
}

} // namespace

RegistrationFile::RegistrationFile(ASTContext& context, Survey& survey)
    : _context(context), _survey(survey), _mangler(context.createMangleContext()) {}

void RegistrationFile::Add(const EnumDecl& declaration) {
    Rows members;
    // Values are written as 64-bit patterns and cast back: an `int` member of -1 is sign-extended
    // to 0xffffffffffffffff, which `int64_t` turns into -1 again.
    for (const EnumConstantDecl* member : declaration.enumerators())
        members.push_back(fmt::format("{{\"{}\", int64_t({:#x})}}", FieldName(*member),
                                      member->getInitVal().extOrTrunc(64).getZExtValue()));
    _types.push_back(fmt::format("{{{}, .members = {}}}", Identity(declaration), Table("EnumRow", members)));
}

void RegistrationFile::Add(const CXXRecordDecl& record) {
    Lineage lineage;
    Trace(record, 0, lineage);
    // Only an interface gets a cast function, because `Trace` lists interfaces without an offset
    // at which they could be found.
    _types.push_back(fmt::format(
        "{{{}, .base = {}, .cast = {}, .isInterface = {}, .interfaces = {}, .fields = {}, .methods = {}, "
        ".constructors = {}}}",
        Identity(record), lineage.base ? Getter(*lineage.base) : "nullptr",
        IsInterface(record) ? fmt::format("&Internal::CastTo<{}>", Spell(record)) : "nullptr", IsInterface(record),
        Table("TypeGetter", lineage.interfaces), Table("FieldRow", FieldRows(lineage.parts)),
        Table("MethodRow", MethodRows(lineage.parts)), Table("ConstructorRow", ConstructorRows(record))));
}

std::string RegistrationFile::GetText() const {
    std::string text = "// Written by tools/scanner from the headers below.\n\n";
    text += "#include \"engine/types/Registration.h\"\n\n";
    for (const std::string& header : _headers) text += fmt::format("#include \"{}\"\n", header);
    text += "\n";
    // The asm label ties an invented name such as `Scanned_ZN4Shop4OpenEv` to the symbol
    // `_ZN4Shop4OpenEv`. The method itself is not named, so its access does not matter.
    for (const auto& [mangled, name] : _symbols)
        text += fmt::format("[[gnu::weak]] void {}() asm(\"{}\");\n", name, mangled);
    // C++ has no arrays without elements, so a text without types ends before the table.
    if (_types.empty()) return text;
    return text + fmt::format("\n{}const Internal::TypeRow scannedTypes[] = {{\n    {},\n}};\n\n"
                              "const Internal::Registrar scannedRegistrar(scannedTypes);\n",
                              _tables, fmt::join(_types, ",\n    "));
}

// `offset` is where `record` lies within the class being added, in bytes. Bases are walked before
// the record itself is stored, so the class being added is always the last part; `MethodRows`
// relies on that.
void RegistrationFile::Trace(const CXXRecordDecl& record, int64_t offset, Lineage& lineage) {
    const ASTRecordLayout& layout = _context.getASTRecordLayout(&record);
    for (const CXXBaseSpecifier& specifier : record.bases()) {
        const CXXRecordDecl& base = *specifier.getType()->getAsCXXRecordDecl()->getDefinition();
        // A base that the survey knows no header for is left out together with its own bases.
        if (_survey.HeaderOf(base).empty()) continue;
        const bool registered = _survey.IsRegistered(base);
        if (registered && IsInterface(base)) lineage.interfaces.push_back(Getter(base));
        // A registered interface is only linked, not flattened. A virtual base has no fixed
        // offset, as its place depends on the complete object, so its members cannot be listed.
        if ((registered && IsInterface(base)) || specifier.isVirtual()) continue;

        const int64_t baseOffset = offset + layout.getBaseClassOffset(&base).getQuantity();
        // One registered base can be linked instead of flattened. It must start at offset 0, so
        // that a pointer to the object also serves the base, and must agree with the record on
        // having an identity. A second base at offset 16 is traced with that offset and its
        // members join this class's rows.
        if (registered && !lineage.base && baseOffset == 0 && HasIdentity(base) == HasIdentity(record))
            lineage.base = &base;
        else Trace(base, baseOffset, lineage);
    }
    lineage.parts.push_back({&record, offset});
}

RegistrationFile::Rows RegistrationFile::FieldRows(const std::vector<Part>& parts) {
    Rows rows;
    for (const auto& [record, offset] : parts) {
        // All declarations are walked, not just the fields, because static members are variables
        // to clang.
        for (const Decl* declaration : record->decls()) {
            const auto* field = dyn_cast<FieldDecl>(declaration);
            const auto* shared = dyn_cast<VarDecl>(declaration);
            // A bit field has no address of its own, and a thread-local variable has a different
            // one in each thread, so neither fits a row. Whatever is neither field nor variable is
            // skipped too.
            if (field ? field->isBitField() : !shared || shared->getTLSKind() != VarDecl::TLS_None) continue;

            const auto& member = cast<ValueDecl>(*declaration);
            const std::optional<Shape> shape = _survey.ShapeOf(member.getType());
            if (!shape || shape->passing != Passing::Value) continue;
            // Clang counts field offsets in bits: a field at bit 64 of a part at byte 16 is
            // written as 24. A static member has offset 0 and an address instead.
            const std::string place = field ? std::to_string(offset + _context.getFieldOffset(field) / 8)
                                            : "0, " + AddressOf(*shared, *record);
            rows.push_back(fmt::format(
                "{{\"{}\", {}, {}, {}}}", FieldName(member), Getter(*shape),
                Flags({{member.getAccess() == AS_public, "Public"}, {member.getType().isConstQualified(), "ReadOnly"}}),
                place));
        }
    }
    return rows;
}

RegistrationFile::Rows RegistrationFile::MethodRows(const std::vector<Part>& parts) {
    Rows rows;
    std::set<std::string> taken; // a method of the class hides the like of its class template
    // Going backwards starts at the class itself, so its own methods take their keys first.
    for (const auto& [record, offset] : llvm::reverse(parts)) {
        for (const CXXMethodDecl* method : record->methods()) {
            // A consteval method has no body at run time, and one with a requires clause may not
            // exist for these template arguments.
            if (!IsNamedMethod(*method) || method->isConsteval() || method->getTrailingRequiresClause()) continue;
            // `Add(int)` has the key "Add,int", so overloads get rows of their own. Constness is
            // not in the key: of a const and a non-const twin only the first declared gets a row.
            std::string key = method->getNameAsString();
            for (const ParmVarDecl* parameter : method->parameters()) key += "," + _survey.Spell(parameter->getType());
            // The key is taken before the row is tried, so a method that cannot be registered
            // still hides its like in a base.
            if (!taken.insert(key).second) continue;
            const bool replaceable = _survey.IsInGame(*method) && HasReplaceableBody(*method) &&
                                     (method->isStatic() || KnowsItsObject(*record, *parts.back().record));
            if (const std::optional<std::string> row = MethodRow(*method, offset, replaceable)) rows.push_back(*row);
        }
    }
    return rows;
}

// Gives nothing when the result or a parameter has no usable shape, or when the method is
// ref-qualified; the caller then leaves the method out. `selfOffset` is where the declaring part
// lies within the class.
std::optional<std::string> RegistrationFile::MethodRow(const CXXMethodDecl& method, int64_t selfOffset,
                                                       bool replaceable) {
    const std::optional<Shape> result = _survey.ShapeOf(method.getReturnType());
    const std::optional<std::vector<Shape>> parameters = ParameterShapes(method);
    if (!result || !parameters || method.getRefQualifier() != RQ_None) return std::nullopt;

    // A value whose machine type is an address is told apart here from a result that really is an
    // address, so that `Signature` sees the difference.
    const bool inPlace = result->passing == Passing::Value && result->machineType == "void*";
    // The order is result, object, parameters. A member function with machine types `int` for the
    // result and `float` for its parameter gives `Signature<int, void*, float>`; a static one has
    // no `void*`.
    std::vector<std::string> signature = {inPlace ? "Internal::ResultInPlace" : result->machineType};
    if (!method.isStatic()) signature.push_back("void*");
    for (const Shape& parameter : *parameters) signature.push_back(parameter.machineType);

    // The cast holds only for targets with the Itanium C++ ABI. The slot written below counts in
    // that layout, and -1 marks a method that is not virtual.
    auto& vtables = cast<ItaniumVTableContext>(*_context.getVTableContext());
    const bool byAddress = result->passing == Passing::ConstReference || result->passing == Passing::Reference;
    return fmt::format("{{\"{}\", {}, {}, {}, &Internal::Signature<{}>::calling, {}, {}, {}}}",
                       method.getNameAsString(), Getter(*result),
                       Flags({{method.getAccess() == AS_public, "Public"},
                              {method.isStatic(), "Static"},
                              {method.isConst(), "ReadOnly"},
                              {replaceable, "Replaceable"},
                              {result->passing == Passing::PlainObject, "PlainObject"},
                              {byAddress, "ResultByAddress"}}),
                       ParameterTable(method, *parameters), fmt::join(signature, ", "), AddressOf(method),
                       method.isVirtual() ? int64_t(vtables.getMethodVTableIndex(&method)) : -1, selfOffset);
}

RegistrationFile::Rows RegistrationFile::ConstructorRows(const CXXRecordDecl& record) {
    Rows rows;
    // An abstract class cannot be made, and one without a public destructor could not be destroyed
    // by its user.
    if (record.isAbstract() || (record.getDestructor() && record.getDestructor()->getAccess() != AS_public))
        return rows;
    // A class without identity is handled as a plain value, so one that cannot simply be copied
    // gets no constructors.
    if (!HasIdentity(record) && !record.hasSimpleCopyConstructor()) return rows;

    const auto add = [&](const CXXConstructorDecl& constructor) {
        if (constructor.getAccess() != AS_public || constructor.isDeleted() || constructor.isCopyOrMoveConstructor())
            return;
        const std::optional<std::vector<Shape>> shapes = ParameterShapes(constructor);
        if (!shapes || llvm::any_of(*shapes, [](const Shape& shape) { return shape.passing == Passing::PlainObject; }))
            return;
        std::vector<std::string> types = {Spell(record)};
        for (const Shape& shape : *shapes) types.push_back(shape.type);
        rows.push_back(fmt::format("{{{}, &Internal::Construct<{}>}}", ParameterTable(constructor, *shapes),
                                   fmt::join(types, ", ")));
    };
    // Constructors taken over by a using declaration appear only as shadows among the
    // declarations, so `ctors()` would miss them.
    for (const Decl* member : record.decls()) {
        const auto* inherited = dyn_cast<ConstructorUsingShadowDecl>(member);
        const auto* constructor = dyn_cast<CXXConstructorDecl>(inherited ? inherited->getTargetDecl() : member);
        // Clang adds constructors of its own where an inherited one is used. They are skipped,
        // since the shadow already stands for them.
        if (!constructor || constructor->isInheritingConstructor()) continue;
        // C++ does not inherit a base's default constructor, so a shadow of one is passed over.
        if (!inherited || constructor->getNumParams() > 0) add(*constructor);
    }
    return rows;
}

// A single unusable parameter rejects the whole method. Otherwise shape i belongs to parameter i,
// which `ParameterTable` needs to pair them.
std::optional<std::vector<Shape>> RegistrationFile::ParameterShapes(const CXXMethodDecl& method) {
    std::vector<Shape> shapes;
    for (const ParmVarDecl* parameter : method.parameters()) {
        const std::optional<Shape> shape = _survey.ShapeOf(parameter->getType());
        if (!shape || parameter->getType()->isPointerType()) return std::nullopt;
        shapes.push_back(*shape);
    }
    return shapes;
}

std::string RegistrationFile::ParameterTable(const CXXMethodDecl& method, const std::vector<Shape>& shapes) {
    Rows rows;
    for (const auto& [parameter, shape] : llvm::zip(method.parameters(), shapes))
        rows.push_back(fmt::format("{{\"{}\", {}, {}, {}}}", parameter->getNameAsString(), Getter(shape),
                                   Flags({{shape.passing == Passing::Reference, "ByReference"},
                                          {IsOut(*parameter), "OutOnly"},
                                          {shape.passing == Passing::PlainObject, "PlainObject"}}),
                                   DefaultValue(*parameter, shape)));
    return Table("ParameterRow", rows);
}

std::string RegistrationFile::DefaultValue(const ParmVarDecl& parameter, const Shape& shape) const {
    // A default that is not yet instantiated has no expression to print.
    if (!parameter.hasDefaultArg() || parameter.hasUninstantiatedDefaultArg() || shape.passing == Passing::PlainObject)
        return "nullptr";
    std::string written;
    llvm::raw_string_ostream stream(written);
    FullNames names(_context.getLangOpts());
    parameter.getDefaultArg()->printPretty(stream, &names, names.policy);
    // The lambda captures nothing, so it can serve as a plain function pointer, and the default is
    // worked out at each call. The typed `value` converts first: a default of 0 for a `float`
    // parameter reaches `Any` as a `float`.
    return fmt::format("[]() -> Any {{ const {} value = {}; return value; }}", shape.type, written);
}

/// A constant that is not inline may have no address at all, so a copy stands in for it.
std::string RegistrationFile::AddressOf(const VarDecl& shared, const CXXRecordDecl& record) {
    const std::string name = fmt::format("{}::{}", Spell(record), shared.getNameAsString());
    // Without an initializer in the class the member is defined elsewhere, and an inline one,
    // which includes `constexpr` members, is defined by its header. Both can be named directly.
    if (!shared.hasInit() || shared.isInline()) return "&" + name;
    _tables += fmt::format("const auto scannedConstant{} = {};\n", ++_tableCount, name);
    return fmt::format("&scannedConstant{}", _tableCount);
}

/// C++ has no way to ask for the body of a virtual method, so every method is named by its symbol. The symbol is weak:
/// a method that is only declared has no address, and fails when it is called rather than when the game is linked.
std::string RegistrationFile::AddressOf(const CXXMethodDecl& method) {
    if (method.isPureVirtual()) return "nullptr";
    std::string mangled;
    llvm::raw_string_ostream stream(mangled);
    _mangler->mangleName(GlobalDecl(&method), stream);
    // A method of a flattened base can come up for several classes. They share one symbol, and its
    // use is forced only once.
    const auto [symbol, isNew] = _symbols.try_emplace(mangled, "Scanned" + mangled);
    // The latest declaration is asked because `inline` may stand only on a definition below the
    // class.
    if (!isNew || !(method.getMostRecentDecl()->isInlined() || method.isTemplateInstantiation())) return symbol->second;

    // A body from a header exists only where something uses it.
    const std::string owner = Spell(*method.getParent());
    // The cast to the exact pointer type picks the right one among overloads.
    const QualType pointer =
        method.isStatic() ? _context.getPointerType(method.getType())
                          : _context.getMemberPointerType(method.getType(), method.getParent()->getTypeForDecl());
    _tables += fmt::format("[[gnu::used]] const auto scannedUse{} = static_cast<{}>(&{}::{});\n", ++_tableCount,
                           _survey.Spell(pointer), owner, method.getNameAsString());
    return symbol->second;
}

/// The columns that every type's row begins with.
std::string RegistrationFile::Identity(const TagDecl& declaration) {
    std::string name = declaration.getNameAsString();
    std::string space;
    // The walk goes outwards and ends at the translation unit, which has no name. Classes are
    // joined with "+" and namespaces with ".": `Item` in class `Shop` in `A::B` gets the space
    // "A.B" and the full name "A.B.Shop+Item".
    for (const DeclContext* scope = declaration.getDeclContext(); isa<NamedDecl>(scope); scope = scope->getParent()) {
        const std::string scopeName = cast<NamedDecl>(scope)->getNameAsString();
        if (isa<TagDecl>(scope)) name = scopeName + "+" + name;
        else space = space.empty() ? scopeName : scopeName + "." + space;
    }
    const auto* outer = dyn_cast<TagDecl>(declaration.getDeclContext());
    return fmt::format(".type = {}, .module = \"{}\", .space = \"{}\", .fullName = \"{}\", .native = &typeid({}), "
                       ".outer = {}",
                       Getter(declaration), _survey.IsInGame(declaration) ? "Game" : "Engine", space,
                       space.empty() ? name : space + "." + name, Spell(declaration),
                       outer && _survey.IsRegistered(*outer) ? Getter(*outer) : "nullptr");
}

// Naming a type also records its headers, so whatever a row mentions is included by the written
// file.
std::string RegistrationFile::Getter(const Shape& shape) {
    _headers.insert(shape.headers.begin(), shape.headers.end());
    return fmt::format("&TypeOf<{}>", shape.type);
}

std::string RegistrationFile::Getter(const TagDecl& declaration) {
    const auto* record = dyn_cast<CXXRecordDecl>(&declaration);
    // A class with identity is registered under its handle, `Ref<Shop>` rather than `Shop`.
    const bool handle = record && HasIdentity(*record);
    return Getter({.type = handle ? "Ref<" + Spell(declaration) + ">" : Spell(declaration),
                   .headers = {_survey.HeaderOf(declaration)}});
}

std::string RegistrationFile::Spell(const TagDecl& declaration) const {
    return _survey.Spell(_context.getTagDeclType(&declaration));
}

/// Writes a table and gives its name.
std::string RegistrationFile::Table(llvm::StringRef rowType, const Rows& rows) {
    if (rows.empty()) return "{}";
    const std::string name = fmt::format("scannedTable{}", ++_tableCount);
    // The rows were made before this call, so tables they name, such as a method's parameters,
    // already stand above this one. The counter is shared with constants and forced uses, so table
    // numbers may have gaps.
    _tables +=
        fmt::format("const Internal::{} {}[] = {{\n    {},\n}};\n", rowType.str(), name, fmt::join(rows, ",\n    "));
    return name;
}
