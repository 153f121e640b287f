/*
 * Asks for the options once and passes every announced record on to all listed widgets, so a
 * change made with one of them reaches the rest.
 */
#include "game/screens/options/UIOption_OptionSetter.h"

#include "game/screens/options/OptionToggles.h"
#include "game/screens/options/UIOption_ScrollBar_Volume.h"

void UIOption_OptionSetter::OnFirstFrame() {
    // If the controller has not loaded yet it drops this request, but its load announces the
    // record anyway.
    SendMessage(MessageID::Call_Option_Get);
}

void UIOption_OptionSetter::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(MessageID::Event_Option_Data);
}

void UIOption_OptionSetter::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const Ref<Data_Option> options = data.As<Data_Option>();
    if (msgID != MessageID::Event_Option_Data || !options) return;

    const auto spread = [&](const auto& widgets) {
        for (const auto& widget : widgets) widget->SetData(options);
    };
    spread(Volume);
    spread(AI);
    spread(Languages);
    spread(LowHighs);
    spread(OnOffs);
    spread(ProduceSkips);
    spread(SavingPowers);
    spread(Mutes); // last, since a slider that moves switches its own
}
