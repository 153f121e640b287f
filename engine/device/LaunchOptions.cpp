/*
 * Turns the words of a command line into a `LaunchOptions`, starting from defaults that depend on
 * the program's place and the environment. The table `Flags` serves both `Parse` and `GetHelp`: a
 * row ties a flag's name and help text to the function that checks and stores its value. `Parse`
 * reads the words in pairs and stops at the first that does not fit with an `ArgumentError`, so no
 * half-filled options reach the caller.
 */
#include "engine/device/LaunchOptions.h"

#include <regex>

#include "engine/device/Application.h"
#include "engine/object/Error.h"

namespace fs = std::filesystem;

namespace {

bool TakePlatform(LaunchOptions& options, const std::string& value) {
    using enum Platform;
    const Map<String, Platform> byName = {{"desktop", Desktop}, {"android", Android}, {"iphone", IPhone}};
    options.platform = byName.Get(value);
    return byName.ContainsKey(value);
}

// The field is a template argument, so one function serves all three folder flags and still fits
// the plain pointer in `Flag`.
template <String LaunchOptions::* Folder>
bool TakeFolder(LaunchOptions& options, const std::string& value) {
    // A relative folder is fixed against the working directory of this moment. Whether it exists
    // is not checked.
    options.*Folder = fs::absolute(value).string();
    return true;
}

bool TakeScene(LaunchOptions& options, const std::string& value) {
    options.firstScene = value;
    return true;
}

bool TakeWindowSize(LaunchOptions& options, const std::string& value) {
    std::smatch sides;
    // Each side has one to four digits without a leading zero, so 1 to 9999, which `stoi` can
    // hold. "1280x720" fits; "0x720" and "12800x720" do not.
    if (!std::regex_match(value, sides, std::regex(R"(([1-9]\d{0,3})x([1-9]\d{0,3}))"))) return false;
    options.windowWidth = std::stoi(sides[1]);
    options.windowHeight = std::stoi(sides[2]);
    return true;
}

bool TakeSetting(LaunchOptions& options, const std::string& value) {
    // The first equals sign divides, so "a=b=c" sets a to "b=c". The name must not be empty, but
    // the value may be.
    const size_t equals = value.find('=');
    if (equals == 0 || equals == value.npos) return false;
    options.settings.Set(value.substr(0, equals), value.substr(equals + 1));
    return true;
}

struct Flag {
    std::string_view name;
    std::string_view form;
    std::string_view meaning;
    bool (*take)(LaunchOptions&, const std::string& value); // false for a value that does not fit
};

// The defaults in brackets are mere text; whoever changes one in `LaunchOptions` has to change it
// here too. `--help` has no row, so `Parse` refuses it like any unknown word.
constexpr Flag Flags[] = {
    {"--platform", "desktop|android|iphone", "whose roads the game takes (desktop)", TakePlatform},
    {"--resources", "FOLDER", "the resource folder (content/resources beside the program)",
     TakeFolder<&LaunchOptions::resourceFolder>},
    {"--data", "FOLDER", "the read-only data folder (content/data beside the program)",
     TakeFolder<&LaunchOptions::readOnlyFolder>},
    {"--user-data", "FOLDER", "for the writable folder and the preferences (below $XDG_DATA_HOME)",
     TakeFolder<&LaunchOptions::userFolder>},
    {"--scene", "NAME", "the first scene (MainScene)", TakeScene},
    {"--window", "WIDTHxHEIGHT", "the window's size (1280x720)", TakeWindowSize},
    {"--set", "NAME=VALUE", "a setting for the game, such as a key or an address; may be repeated", TakeSetting},
};

fs::path FindDataHome() {
    const fs::path chosen = String(std::getenv("XDG_DATA_HOME")).Str();
    // An empty or relative value is passed over in favour of the folder below HOME.
    if (chosen.is_absolute()) return chosen;
    return fs::absolute(fs::path(String(std::getenv("HOME")).Str()) / ".local/share");
}

} // namespace

LaunchOptions::LaunchOptions() {
    // The link leads to the running program itself, so `content` is found whatever the working
    // directory is. If it cannot be read, this throws.
    const fs::path content = fs::read_symlink("/proc/self/exe").parent_path() / "content";
    resourceFolder = (content / "resources").string();
    readOnlyFolder = (content / "data").string();
    userFolder = (FindDataHome() / Application::GetIdentifier().Str()).string();
}

LaunchOptions LaunchOptions::Parse(const List<String>& words) {
    LaunchOptions options;
    // Steps over a flag and its value together, so `i` stands on a flag each time.
    for (int i = 0; i < words.Count(); i += 2) {
        const Flag* flag = std::ranges::find(Flags, words[i].Str(), &Flag::name);
        if (flag == std::end(Flags)) throw ArgumentError(fmt::format("{} is no option; --help lists them", words[i]));
        // A flag at the very end gets an empty value and so the same error as one whose value does
        // not fit.
        const std::string value = words.HasIndex(i + 1) ? words[i + 1].Str() : "";
        // Refusing a value that begins with two dashes catches a forgotten one: `--scene --window
        // 800x600` reports that `--scene` takes NAME, instead of using "--window" as the scene.
        if (value.empty() || value.starts_with("--") || !flag->take(options, value))
            throw ArgumentError(fmt::format("{} takes {}", flag->name, flag->form));
    }
    return options;
}

String LaunchOptions::GetHelp() {
    String help = "Options, with their defaults:\n";
    // Name and form are joined first and then padded to 35 characters, so the meanings line up.
    // The longest pair, that of `--platform`, has 33.
    for (const Flag& flag : Flags)
        help += fmt::format("  {:<35}{}\n", fmt::format("{} {}", flag.name, flag.form), flag.meaning);
    return help;
}
