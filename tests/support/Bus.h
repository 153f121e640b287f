#pragma once

#include "engine/object/Enum.h"
#include "game/core/bus/MessageManager.h"

/// Notes the messages that are delivered while it exists, whether or not anybody listens to them.
class BusLog {
public:
    struct Delivery {
        MessageID id;
        Any sender;
        Any data;
        int frame;
    };

    /// Of all messages, unless some are named.
    BusLog(std::initializer_list<MessageID> only = {});
    BusLog(const BusLog&) = delete;
    ~BusLog();

    const std::vector<Delivery>& All() const { return _deliveries; }
    std::vector<MessageID> Ids() const;
    std::vector<Any> Payloads(MessageID id) const;
    int Count(MessageID id) const { return static_cast<int>(Payloads(id).size()); }

    /// The payload of the latest such message; none if there was none.
    Any Last(MessageID id) const;

    void Clear() { _deliveries.clear(); }

private:
    MessageManager::MessageDelegate _listener;
    std::vector<Delivery> _deliveries;
};

inline void PrintTo(MessageID id, std::ostream* stream) {
    *stream << EnumName(id);
}
