#pragma once

#include "engine/scene/Component.h"

// The frames of the editor's windows, and the two small ones: for the files and for the characters' positions.

class Button;
class Dropdown;
class Image;
class Sprite;
class TextInput;

class UITools_TabControl : public Component {
public:
    Ref<GameObject> Files; // the file window's launcher
    Ref<GameObject> Window;
    Ref<Button> CloseButton;

    void OnClickPop();
    void OnClickClose();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
};

class UIFiles_TabControl : public Component {
public:
    Ref<GameObject> Files; // its own launcher
    Ref<GameObject> Window;
    Ref<GameObject> Tools; // that of the tools
    Ref<Button> FilesButton;
    Ref<Button> CloseButton;

    void OnClickPop();
    void OnClickClose();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void Show(bool open);
};

/// The three pages of the tools: the step, the scenarios, the texts.
class UIToolsWindow_Tab : public Component {
public:
    List<Ref<GameObject>> Tab;
    List<Ref<Button>> Buttons;
    List<Ref<Image>> ButtonsBacks;
    List<Ref<Sprite>> ButtonImages; // for the chosen page's button, and for the others

    void OnClcikSequence();
    void OnClcikProduction();
    void OnClcikText();

protected:
    void OnCreate() override;

private:
    void Show(int page);
};

/// Folds the open scenario's steps away.
class UIProduction_TabControl : public Component {
public:
    Ref<GameObject> Up;
    Ref<GameObject> WindowProduction;
    Ref<Button> UpButton;
    Ref<Button> CloseButton;

    void OnClickUpButton();
    void OnClickCloseButton();

protected:
    void OnFirstFrame() override;
};

/// The document folder, and the exports.
class UIFiles_Window : public Component {
public:
    Ref<TextInput> CurrentClientPath;
    Ref<TextInput> InputClientPath;
    Ref<Button> ButtonChangePath;
    Ref<Button> ButtonConvertAllScenarioToCsv;
    Ref<Button> ButtonConvertSelectedScenarioToCsv;
    Ref<Button> ButtonConvertScripToCsv;

    void OnClickChangePath();

protected:
    void OnCreate() override;
};

/// A file's name in a list, which no window has yet.
class UIFiles_List_Item : public Component {
public:
    void SetInfo(int index, const String& name);

private:
    int _index = 0;
    String _name;
};

class UIStoryTool_Position : public Component {
public:
    Ref<Button> ButtonPosition;
    Ref<Button> ButtonExit;
    Ref<GameObject> Position; // the launcher
    Ref<GameObject> Window;

protected:
    void OnCreate() override;

private:
    void Show(bool open);
};

/// What is added to the position and to the size of a character's picture. It lists the keys once.
class UIStoryTool_PositionWindow : public Component {
public:
    Ref<Dropdown> DropDown_Character;
    Ref<TextInput> Input_PosX;
    Ref<TextInput> Input_PosY;
    Ref<TextInput> Input_ScaleX;
    Ref<TextInput> Input_ScaleY;
    Ref<Button> Button_Save;
    Ref<Button> Button_Init;

    void SetDropDown();
    void OnValueChange(int index);
    /// Throws away what has been typed.
    void OnClickInit();
    void OnClickSave();

protected:
    void OnCreate() override;
};
