/*
 * Combines switches set by messages with holds kept per object, and derives from them whether
 * widgets and back key react. Messages reach the switches through `OnMessage`, while the static
 * functions change the holds directly. Both live in one shared `InputLocks`, and changes that
 * concern the widgets end in `UpdateWidgets`. Answers from the network release the hold of their
 * own packet.
 */
#include "game/core/scenes/InputEventController.h"

#include "engine/device/Input.h"
#include "engine/object/RunInstance.h"
#include "engine/ui/Pointer.h"
#include "game/core/bus/MessageManager.h"

using enum MessageID;

namespace {

enum class Held { Everything, BackKey, ForRequest };

struct InputLocks : Object {
    bool everything = false;
    bool backKey = false;
    Map<Ref<Object>, Held> holds;
    // Set by `Call_Net_DisableInputLock`; an ordinary unlock leaves it on, and only `AwakeImpl`
    // takes it back.
    bool isLastWordSaid = false; // a dialog is open that ends the game, and nothing else is left to the player
};

Ref<InputLocks> Locks() {
    return RunInstance<InputLocks>();
}

bool IsHeld(Held what) {
    return std::ranges::any_of(Locks()->holds, [=](const auto& hold) { return hold.value == what; });
}

void UpdateWidgets() {
    const auto locks = Locks();
    // The last dialog overrides locks and holds. Otherwise both must be clear: during a scene
    // change a stray unlock resets `everything`, but the controller's hold still keeps the widgets
    // off. Holds for the back key or a request do not count here.
    Pointer::SetEnabled(locks->isLastWordSaid || (!locks->everything && !IsHeld(Held::Everything)));
}

void Add(const Ref<Object>& holder, Held what) {
    Locks()->holds.Set(holder, what);
    UpdateWidgets();
}

} // namespace

void InputEventController::Hold(const Ref<Object>& holder) {
    Add(holder, Held::Everything);
}

void InputEventController::HoldBackKey(const Ref<Object>& holder) {
    Add(holder, Held::BackKey);
}

void InputEventController::HoldForRequest(const Ref<Object>& packet) {
    Add(packet, Held::ForRequest);
}

void InputEventController::Release(const Ref<Object>& holder) {
    Locks()->holds.Remove(holder);
    UpdateWidgets();
}

// The order matters, because the unlock also frees the back key and would undo a lock sent before
// it. Each send is guarded by itself, so one failure does not stop the next.
void InputEventController::ClearWayForLastDialog() {
    // The game may be in any state; a handler that fails must not keep the dialog away.
    for (const MessageID id : {Call_InputEvent_Unlock, Call_InputEvent_BackKey_Lock, Call_Net_DisableInputLock})
        Guarded([&] { MessageManager::SendMessageImmediate(id); });
}

bool InputEventController::IsHeldBy(const Ref<Object>& holder) {
    return Locks()->holds.ContainsKey(holder);
}

bool InputEventController::IsBackKeyFree() {
    const auto locks = Locks();
    // Stricter than the widgets' test: a hold of whatever kind blocks the back key, so an open
    // request stops it while the pointer may still work.
    return !locks->isLastWordSaid && !locks->everything && !locks->backKey && locks->holds.IsEmpty();
}

bool InputEventController::IsRequestOpen() {
    return IsHeld(Held::ForRequest);
}

// A reset ends behind the closed curtain, with the input locked.
void InputEventController::AwakeImpl() {
    MessageListener::AwakeImpl();
    const auto locks = Locks();
    locks->everything = locks->backKey = locks->isLastWordSaid = false;
    locks->holds.Clear();
    UpdateWidgets();
}

void InputEventController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Call_InputEvent_Lock, Call_InputEvent_Unlock, Call_InputEvent_BackKey_Lock,
                 Call_InputEvent_BackKey_Unlock, Call_Net_DisableInputLock});
    AddListener({Response_Net_Packet, Response_Net_Error, Response_Net_Guild, Response_Net_GuildError,
                 Response_Net_Lobby, Response_Net_LobbyError});
}

void InputEventController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Call_InputEvent_Lock: Locks()->everything = true; break;
    // Clears both switches but no holds; those need `Release`.
    case Call_InputEvent_Unlock: Locks()->everything = Locks()->backKey = false; break;
    case Call_InputEvent_BackKey_Lock:
    case Call_InputEvent_BackKey_Unlock: Locks()->backKey = msgID == Call_InputEvent_BackKey_Lock; break;
    case Call_Net_DisableInputLock: Locks()->isLastWordSaid = true; break;
    default:
        // Tested before the release, which removes the hold. An answer whose packet holds nothing
        // skips the rest.
        if (IsHeldBy(data.As<Object>())) Input::Rest(); // the answer, too, acts through messages
        return Release(data.As<Object>());
    }
    UpdateWidgets();
}

void InputEventController::OnFrame() {
    // Catches holders that were destroyed without letting go, which would otherwise block the
    // input for good.
    for (const auto& [holder, what] : Locks()->holds)
        if (!holder) Release(holder);
}
