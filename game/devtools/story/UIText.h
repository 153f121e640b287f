#pragma once

#include "engine/scene/Template.h"
#include "game/screens/story/Conversation.h"

class Button;
class Dropdown;
class ScrollView;
class TextInput;

/// Changes one text of the script, in one language at a time. A line break is typed as "||". Texts are added and taken
/// away in the workbook.
class UIText : public Component {
public:
    Ref<Dropdown> LanguageDrop;
    Ref<TextInput> ScriptKeyInput;
    Ref<TextInput> TalkerInput;
    Ref<TextInput> ScriptInput;
    // The four for creating and removing do nothing, and may be none.
    Ref<GameObject> Create;
    Ref<GameObject> Modify;
    Ref<GameObject> Remove;
    Ref<Button> CreateButton;
    Ref<Button> ModifyButton;
    Ref<Button> RemoveButton;
    Ref<Button> ClearButton;
    Ref<Button> CsvToXlscButton;
    Ref<Button> XlscToCsvButton;
    Ref<Button> ExtractScenarioButton;

    void SetTextInfo(const Ref<Conversation_Text>& info);
    void InitInput();
    void OnLanguageChange(int index);
    void OnClickClrear();
    void OnClickModify();
    void OnClickSvcToXlsx();
    void OnClickXlsxToCsv();

protected:
    void OnCreate() override;

private:
    void SetLanguageDrop();

    Ref<Conversation_Text> _selectedText;
};

class UIText_List : public Component {
public:
    Template Item;

    void SetListItem();

protected:
    void OnCreate() override;

private:
    Ref<ScrollView> _textScroll;
};

class UIText_List_Item : public Component {
public:
    void SetInfo(const Ref<Conversation_Text>& line);
    void OnClick();

private:
    Ref<Conversation_Text> _textInfo;
};
