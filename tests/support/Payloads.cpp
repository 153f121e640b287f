#include "tests/support/Payloads.h"

#include <fmt/ranges.h>

#include <fstream>
#include <sstream>

#include "engine/object/Enum.h"
#include "engine/object/Log.h"
#include "game/core/bus/MessageManager.h"

namespace {

std::map<MessageID, std::vector<std::string>> ReadList() {
    std::map<MessageID, std::vector<std::string>> listed;
    std::ifstream file(SOURCE_FOLDER "/game/core/bus/messages.txt");
    for (std::string line; std::getline(file, line);) {
        const size_t colon = line.find(':');
        if (line.starts_with('#') || colon == line.npos) continue;

        auto& names = listed[ParseEnum<MessageID>(line.substr(0, line.find_first_of(" :")))];
        std::istringstream types(line.substr(colon + 1));
        for (std::string name; std::getline(types >> std::ws, name, '|');)
            names.push_back(name.substr(0, name.find_last_not_of(' ') + 1));
    }
    return listed;
}

bool IsOneOf(const Any& payload, const std::vector<std::string>& names) {
    const auto isListed = [&](const std::string& name) { return std::ranges::find(names, name) != names.end(); };
    if (!payload.GetType()) return isListed("none");
    for (const TypeInfo* type = payload.GetType(); type; type = type->GetBase())
        if (isListed(type->GetFullName())) return true;
    return false;
}

void Check(MessageID id, const Any& sender, const Any& payload) {
    const auto listed = ListedPayloads().find(id);
    if (listed == ListedPayloads().end()) {
        if (payload.GetType())
            Log::Error("{} carries {}, but messages.txt gives it no types", EnumName(id),
                       payload.GetType()->GetFullName());
        return;
    }
    if (IsOneOf(payload, listed->second)) return;
    Log::Error("{} carries {}, but messages.txt allows only {}", EnumName(id),
               payload.GetType() ? payload.GetType()->GetFullName() : "none", fmt::join(listed->second, " | "));
}

} // namespace

const std::map<MessageID, std::vector<std::string>>& ListedPayloads() {
    static const auto listed = ReadList();
    return listed;
}

void CheckPayloadsOfAllMessages() {
    MessageManager::Delivering.Add(nullptr, Check);
}
