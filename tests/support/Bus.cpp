/*
 * Records each message that `MessageManager` announces as delivered, with its sender, payload and
 * frame, and answers every query from that one list, in the order of arrival.
 */
#include "tests/support/Bus.h"

BusLog::BusLog(std::initializer_list<MessageID> only) {
    // The lambda holds `this`, so the log must stay at the address where it was built; with no IDs
    // named, every message is kept.
    _listener = {nullptr, [this, wanted = List<MessageID>(only)](MessageID id, const Any& sender, const Any& data) {
                     if (wanted.IsEmpty() || wanted.Contains(id))
                         _deliveries.push_back({id, sender, data, Time::GetFrame()});
                 }};
    MessageManager::Delivering.Add(_listener);
}

BusLog::~BusLog() {
    MessageManager::Delivering.Remove(_listener);
}

std::vector<MessageID> BusLog::Ids() const {
    std::vector<MessageID> ids;
    for (const Delivery& delivery : _deliveries) ids.push_back(delivery.id);
    return ids;
}

std::vector<Any> BusLog::Payloads(MessageID id) const {
    std::vector<Any> payloads;
    for (const Delivery& delivery : _deliveries)
        if (delivery.id == id) payloads.push_back(delivery.data);
    return payloads;
}

Any BusLog::Last(MessageID id) const {
    const std::vector<Any> payloads = Payloads(id);
    return payloads.empty() ? Any() : payloads.back();
}
