#pragma once

#include "engine/object/Any.h"
#include "engine/task/Task.h"

/// Takes the place of the publisher's native SDK, so that the game can go Android's road without a phone. It knows the
/// bridge's texts and nothing of the game's code. Each device has one guest account, and the store takes no money.
class StandInSdk : public Object {
public:
    enum class Fault {
        Failure, // a failure of the bridge's own, or for an event the code 5
        Silence,
        Nonsense, // data that is no record
    };

    /// One for each run.
    static Ref<StandInSdk> Instance();

    /// Every message of the game, as it comes.
    Event<void(const String&)> Heard;

    // These two hold for all later calls of a method. The JSON is an answer's data, or a synchronous call's value.
    void Spoil(const String& method, Fault fault);
    void SetAnswer(const String& method, const String& json);

    /// Sends an event, if the game listens to it.
    void Emit(const String& event, const String& json);

    // What the game calls.
    void HandleMessage(const String& text);
    String HandleSyncMessage(const String& text);

private:
    /// Whom the answer to a call goes to: an event's listener, or else the callback of that id.
    struct Caller {
        String event;
        Any callbackId;
    };

    void Perform(const String& method, const Any& param, const Caller& caller);
    void Answer(const Caller& caller, const String& json, int code = 0);
    String ValueOf(const String& method);
    /// Tells the player why not, and then the game.
    void Decline(const String& title, const String& reason, int code, const Caller& caller);
    void LogIn(const Caller& caller);
    void Sell(const String& productId, const Caller& caller);
    Task Credit(String productId, Caller caller);

    Map<String, Fault> _faults;
    Map<String, String> _answers;
    List<String> _subscriptions;
    bool _loggedIn = false;
};
