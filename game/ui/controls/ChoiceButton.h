#pragma once

#include "game/ui/controls/UIButtonBase.h"

/// One of a group, such as a tab or a filter. A tap sends its choice with the group's message, and it looks chosen
/// while that message last carried it, whoever the sender was.
class ChoiceButton : public UIButtonBase {
protected:
    explicit ChoiceButton(MessageID message) : _message(message) {}

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

    /// A number or an enum member.
    virtual Any GetChoice() const = 0;
    virtual void ShowChosen(bool chosen) = 0;

private:
    MessageID _message;
};

// The same with two faces, under either pair of names.

class OnOffTab : public ChoiceButton {
public:
    Ref<GameObject> On;
    Ref<GameObject> Off;

protected:
    explicit OnOffTab(MessageID message) : ChoiceButton(message) {}

    void ShowChosen(bool chosen) override;
};

class SelectionTab : public ChoiceButton {
public:
    Ref<GameObject> Selection;
    Ref<GameObject> Unselection;

protected:
    explicit SelectionTab(MessageID message) : ChoiceButton(message) {}

    void ShowChosen(bool chosen) override;
};
