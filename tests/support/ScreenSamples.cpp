#include "tests/support/ScreenSamples.h"

namespace {

std::map<std::string, ScreenSample::Arguments>& Samples() {
    static std::map<std::string, ScreenSample::Arguments> samples;
    return samples;
}

} // namespace

ScreenSample::ScreenSample(const char* screen, Arguments arguments) {
    Samples().emplace(screen, std::move(arguments));
}

List<ScreenMessage> ScreenSample::For(const String& screen, const Ref<Data_User>& user) {
    const auto sample = Samples().find(screen);
    return sample == Samples().end() ? List<ScreenMessage>() : sample->second(user);
}

/// The menu is part of its scene, and never pushed.
std::vector<std::string> ScreenNames() {
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(SOURCE_FOLDER "/demo/content/resources/UI")) {
        const std::string name = file.path().stem().stem();
        if (name.starts_with("UI") && file.path().stem().extension() == ".template" && name != "UIMegaMenu")
            names.push_back(name);
    }
    std::ranges::sort(names);
    return names;
}
