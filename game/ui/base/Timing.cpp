/*
 * Chooses between the bus's immediate and deferred sending, passing sender before data as the bus
 * takes them.
 */
#include "game/ui/base/Timing.h"

#include "game/core/bus/MessageManager.h"

void SendTimed(Timing timing, MessageID msgID, const Any& data, const Any& sender) {
    if (timing == Timing::AtOnce) MessageManager::Instance()->SendImmediate(msgID, sender, data);
    else MessageManager::Instance()->Send(msgID, sender, data);
}
