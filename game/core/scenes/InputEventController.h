#pragma once

#include "game/core/bus/MessageListener.h"

/// Knows what keeps the player from acting. The widgets, the back key and the network's cover go by it.
///
/// The locks by message are switches, not counts: one unlock undoes any number of locks, whoever has sent them. What
/// nobody else may undo is held, by a component until it lets go or is destroyed, or for a request until its very
/// packet has come back or is overdue.
class InputEventController : public MessageListener {
public:
    // Each holder has one hold, the latest.
    static void Hold(const Ref<Object>& holder);
    static void HoldBackKey(const Ref<Object>& holder);
    static void HoldForRequest(const Ref<Object>& packet);
    static void Release(const Ref<Object>& holder);

    /// Leaves the player nothing but the dialog that follows, which ends the game.
    static void ClearWayForLastDialog();

    static bool IsHeldBy(const Ref<Object>& holder);
    static bool IsBackKeyFree();
    static bool IsRequestOpen();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;
};
