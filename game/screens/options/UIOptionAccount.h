#pragma once

#include "engine/scene/GameObject.h"

class Label;
class TextInput;

/// The account page of the option screen, with a panel for testers behind it.
class UIOptionAccount : public Component {
public:
    // The page for each publisher. This build shows the first.
    Ref<GameObject> Normal;
    Ref<GameObject> CorvaneAndroid;
    Ref<GameObject> CorvaneIos;

    Ref<GameObject> DebugRoot;
    Ref<Label> DebugText; // who is logged in where
    Ref<Label> Text2;     // what the patch probes answer
    Ref<TextInput> input;

    // Customer service and binding are the publisher's, to which there is no bridge yet: both say so.
    void onClickGameHelp();
    void onClickGameBind();

    /// On a phone only in a debug build.
    void onClickGameDebug();
    void onClickGameDebugClose();
    void onClickPrintPatch();
    void onClickRunCMD();

protected:
    void OnCreate() override;
};
