/*
 * Maps packet IDs to the functions that apply them, as an array indexed by the ID's number. A
 * controller handler calls `Apply` on its own table, which looks the packet up and runs its step.
 */
#pragma once

#include "game/net/PacketID.h"
#include "game/net/Packet_Base.h"

#include <array>

class UserController;

namespace Internal {

/// What one of the player controller's handlers does with each kind of answer.
class AnswerTable {
public:
    using Step = void (*)(UserController& controller, const Ref<Network::Packet_Base>& packet);

    struct Row {
        Network::PacketID id;
        Step step;
    };

    constexpr AnswerTable(std::initializer_list<Row> rows) {
        // If two rows name the same ID, the later one wins. An ID of `End` or above falls outside
        // the array, which stops a `constinit` table from compiling.
        for (const Row& row : rows) _steps[static_cast<size_t>(row.id)] = row.step;
    }

    bool Knows(Network::PacketID id) const {
        return static_cast<size_t>(id) < _steps.size() && _steps[static_cast<size_t>(id)];
    }

    void Apply(UserController& controller, const Ref<Network::Packet_Base>& packet) const {
        if (packet && Knows(packet->PacketID)) _steps[static_cast<size_t>(packet->PacketID)](controller, packet);
    }

private:
    // IDs without a row stay null, so `Apply` ignores such packets silently.
    std::array<Step, static_cast<size_t>(Network::PacketID::End)> _steps = {};
};

// Each stands at the end of the file of its name.
extern const AnswerTable AccountAnswers;
extern const AnswerTable AchievementAnswers;
extern const AnswerTable ArenaAnswers;
extern const AnswerTable CharacterAnswers;
extern const AnswerTable EventAnswers;
extern const AnswerTable GachaAnswers;
extern const AnswerTable GroupArenaAnswers;
extern const AnswerTable GuildAnswers;
extern const AnswerTable ShopAnswers;
extern const AnswerTable StageAnswers;
extern const AnswerTable WorkshopAnswers;

} // namespace Internal
