// Reads headers and writes the registration of their types, one source file for each folder.
//
//     scanner ROOT OUTPUT_FOLDER HEADER... -- COMPILER_FLAG...
//
// Headers are named from ROOT. Those outside engine/ are the game's and have to keep the house rules.

#include <clang/Frontend/ASTUnit.h>
#include <clang/Frontend/TextDiagnosticPrinter.h>
#include <clang/Sema/Sema.h>
#include <clang/Tooling/Tooling.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "tools/scanner/HouseRules.h"
#include "tools/scanner/RegistrationFile.h"
#include "tools/scanner/Rules.h"

namespace fs = std::filesystem;
using namespace clang;

namespace {

/// "engine/ui/Button.h" is registered by "engine_ui.cpp".
std::string OutputNameFor(const std::string& header) {
    std::string folder = fs::path(header).parent_path();
    std::ranges::replace(folder, '/', '_');
    return folder + ".cpp";
}

/// A file that stays as it is need not be compiled again.
bool WriteIfChanged(const fs::path& file, const std::string& text) {
    // A missing file reads as empty text, which differs from any text worth writing.
    std::ostringstream present;
    present << std::ifstream(file).rdbuf();
    if (present.str() == text) return true;
    fs::create_directories(file.parent_path());
    // The flush makes a failed write, such as on a full disk, show in the stream before it is
    // tested.
    if (std::ofstream(file) << text << std::flush) return true;
    llvm::errs() << file.string() << ": error: cannot be written\n";
    return false;
}

// Walks the parsed declarations and hands each type to the registration file of its header's
// folder. `Scan` must run before `Finish`, which only writes what has been collected.
class Scanner {
public:
    Scanner(ASTUnit& unit, const std::string& root, const std::vector<std::string>& headers)
        : _sema(unit.getSema()), _survey(unit.getASTContext(), root), _headers(headers.begin(), headers.end()) {
        // Headers of one folder share an entry; the later ones leave it as it is. A folder gets
        // its entry even if none of its types is registered.
        for (const std::string& header : headers)
            _files.try_emplace(OutputNameFor(header), unit.getASTContext(), _survey);
    }

    void Scan(const DeclContext& scope) {
        // Each block of a namespace is a declaration of its own, so the project's blocks are
        // entered even when a library opens the same namespace. Asking for the definition skips
        // forward declarations, and also the name that a class implicitly declares inside itself.
        for (Decl* declaration : scope.decls()) {
            if (_survey.HeaderOf(*declaration).empty()) continue;
            if (const auto* space = dyn_cast<NamespaceDecl>(declaration)) Scan(*space);
            else if (auto* type = dyn_cast<TagDecl>(declaration); type && type->isThisDeclarationADefinition())
                Add(*type);
        }
    }

    bool Finish(const fs::path& folder) const {
        // One broken house rule keeps every file from being written. The first failed write ends
        // the loop, but files written before it stay.
        return _rulesKept && llvm::all_of(_files, [&](const auto& entry) {
                   return WriteIfChanged(folder / entry.first, entry.second.GetText());
               });
    }

private:
    void Add(TagDecl& type) {
        const std::string header = _survey.HeaderOf(type);
        // Headers are compared exactly as given on the command line, so a type from a header that
        // is merely included gets no registration in this run.
        if (!_headers.contains(header) || IsInternal(type) || type.isDependentContext()) return;

        auto* record = dyn_cast<CXXRecordDecl>(&type);
        // Has to come before the check and the registration, so that both see the completed
        // members.
        if (record) CompleteMembers(*record);
        // `&=` does not short-circuit, so the remaining classes are still checked after one has
        // failed.
        if (record && _survey.IsInGame(type)) _rulesKept &= CheckHouseRules(*record, _survey);
        if (_survey.IsRegistered(type)) {
            // `at` finds an entry because the constructor made one for each listed header.
            RegistrationFile& file = _files.at(OutputNameFor(header));
            if (record) file.Add(*record);
            else file.Add(cast<EnumDecl>(type));
        }
        // Nested types are visited even if the class around them is not registered.
        if (record) Scan(*record);
    }

    /// The compiler works out implicit constructors, a template's default arguments and the templates that a
    /// declaration merely names only when code needs them; the registration does.
    void CompleteMembers(CXXRecordDecl& record) {
        _sema.ForceDeclarationOfImplicitMembers(&record);
        // `Scan` does not meet implicit template instances, as they are not listed among a scope's
        // declarations; they are completed here through the class that derives from them.
        for (const CXXBaseSpecifier& base : record.bases())
            if (auto* inherited = base.getType()->getAsCXXRecordDecl(); isa<ClassTemplateSpecializationDecl>(inherited))
                CompleteMembers(*inherited);
        // `isCompleteType` is called for its side effect, which is to instantiate a template named
        // in the signature; its answer does not matter.
        for (CXXMethodDecl* method : record.methods()) {
            (void)_sema.isCompleteType(method->getLocation(), method->getReturnType());
            for (ParmVarDecl* parameter : method->parameters()) {
                (void)_sema.isCompleteType(method->getLocation(), parameter->getType());
                if (parameter->hasUninstantiatedDefaultArg())
                    _sema.InstantiateDefaultArgument(method->getLocation(), method, parameter);
            }
        }
    }

    Sema& _sema;
    // Must stay above `_files`, whose entries are built with a reference to it.
    Survey _survey;
    std::set<std::string> _headers;
    std::map<std::string, RegistrationFile> _files;
    bool _rulesKept = true;
};

} // namespace

int main(int count, char** words) {
    const std::vector<std::string> arguments(words + 1, words + count);
    const auto divider = std::ranges::find(arguments, "--");
    // Two words must stand before the divider, the root and the output folder; the list of headers
    // may be empty.
    if (divider == arguments.end() || divider - arguments.begin() < 2) {
        llvm::errs() << "usage: scanner ROOT OUTPUT_FOLDER HEADER... -- COMPILER_FLAG...\n";
        return 2;
    }
    // Resolved so that it can be compared with the real paths from `FileOf`.
    const std::string root = RealPath(arguments[0]);
    const std::vector<std::string> headers(arguments.begin() + 2, divider);
    std::vector<std::string> flags = {"-std=c++20", "-w", "-I" + root, "-resource-dir=" CLANG_RESOURCE_DIR};
    // The caller's flags come last, so a later `-std=` overrides the one above.
    flags.insert(flags.end(), divider + 1, arguments.end());

    std::string includes;
    // All headers are parsed as one source file, so each type has a single declaration context and
    // shared includes are read once if guarded.
    for (const std::string& header : headers) includes += "#include \"" + header + "\"\n";

    // The printer outlives the parse, since completing templates later may still have something to say.
    TextDiagnosticPrinter printer(llvm::errs(), new DiagnosticOptions);
    const std::unique_ptr<ASTUnit> unit = tooling::buildASTFromCodeWithArgs(
        includes, flags, "/all-headers.cpp", "scanner", std::make_shared<PCHContainerOperations>(),
        tooling::getClangStripDependencyFileAdjuster(), {}, &printer);
    // A unit can be returned even when the code has errors, hence the count.
    if (!unit || printer.getNumErrors() > 0) return 1;

    // The parse has closed the printer's source file, and the printer needs the language options
    // again to report what `CompleteMembers` stirs up.
    printer.BeginSourceFile(unit->getLangOpts(), &unit->getPreprocessor());
    Scanner scanner(*unit, root, headers);
    scanner.Scan(*unit->getASTContext().getTranslationUnitDecl());
    // Errors from completing templates are counted before `Finish`, so they too prevent any
    // writing.
    return printer.getNumErrors() == 0 && scanner.Finish(arguments[1]) ? 0 : 1;
}
