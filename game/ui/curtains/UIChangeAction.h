#pragma once

#include "game/core/bus/MessageListener.h"

class Curtain;
class Msg_DeliveryData;
class Skeleton;

/// The curtain behind which screens are changed within a scene. Every request gets its event, one that does not fit
/// the curtain's state in the next frame.
///
/// A request to close may bring the messages that are to be sent behind it. They go with the event, and only those of
/// one request: a second tap, while the curtain is closing, is void.
class UIChangeAction : public MessageListener {
public:
    /// Switched off while nothing is covered.
    Ref<Skeleton> ScreenFx;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Cover(const List<Ref<Msg_DeliveryData>>& change);
    void Uncover();
    void Close();
    void AnnounceCovered();
    void Open();

    Ref<Curtain> _curtain;
    List<Ref<Msg_DeliveryData>> _change; // what it closes for; none if that hears the event
    bool _uncoverDue = false;            // it was asked for, and answered, while the curtain was still closing
};
