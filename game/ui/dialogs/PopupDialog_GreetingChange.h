#pragma once

#include "game/ui/dialogs/PopupDialogBase.h"

class Label;
class TextInput;

/// Lets the player write the greeting of their profile. It answers yes once the new one is on its way to the server.
class PopupDialog_GreetingChange : public PopupDialogBase {
public:
    Ref<Button> YesButton;
    Ref<Button> NoButton;
    Ref<Label> Title;
    Ref<Label> YesText;
    Ref<Label> NoText;
    Ref<Label> Notice;
    Ref<TextInput> Input;

    /// The title stays the template's.
    void Show(const String& title, const String& notice, const String& yesText, const String& noText,
              const String& greeting, const PopupResult& callBack);
    /// A greeting that will not do gets a toast, and the dialog stays.
    void OnClickReplace();

protected:
    void AwakeImpl() override;

private:
    /// The key of the text that says what is wrong; none when nothing is.
    String FindFault(const String& greeting) const;

    String _oriGreeting;
};
