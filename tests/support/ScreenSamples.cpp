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
