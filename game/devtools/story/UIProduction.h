#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/PointerHandler.h"
#include "game/screens/story/Conversation.h"

// The scenarios, and the steps of the open one. Every change in the store builds both lists anew.

class Button;
class Image;
class Label;
class ScrollView;
class Sprite;
class TextInput;

/// Creates a scenario, or renames, deletes or opens the one that is selected.
class UIProduction : public Component {
public:
    Ref<TextInput> InputScenarioName;
    Ref<TextInput> InputProductionCount;
    Ref<TextInput> InputSearch;
    Ref<GameObject> Create;
    Ref<GameObject> Modify;
    Ref<GameObject> Remove;
    Ref<GameObject> Content;       // holds the entries
    Ref<GameObject> SelectContent; // the one that was last pressed
    Ref<Button> CreateButton;
    Ref<Button> ModifyButton;
    Ref<Button> RemoveButton;
    Ref<Button> ClearButton;
    Ref<Button> LoadScenarioButton;
    List<Ref<GameObject>> ScenarioArr; // the entries that a search goes through

    void SetProdInfo(const Ref<Conversation_Scenario>& scenario, const Ref<GameObject>& entry);
    void OnClickCreate();
    void OnClickLoadScenario();
    void OnClickModify();
    void OnClickRemove();
    void OnClickClear();
    void InitInput();

    void SearchScenario();
    void SearchReset();
    void ReLoadScenario();
    void SetScenarioArr();

protected:
    void OnCreate() override;

private:
    void Select(const Ref<Conversation_Scenario>& scenario);

    Ref<Conversation_Scenario> _selectedScenario;
};

class UIProduction_DataList : public Component {
public:
    Template ListItem;

    void SetListItem();

protected:
    void OnCreate() override;

private:
    Ref<ScrollView> _prodScroll;
};

class UIProduction_DataList_Item : public Component {
public:
    void SetInfo(const Ref<Conversation_Scenario>& scenario);
    void OnClick();

protected:
    void OnCreate() override;

private:
    Ref<Label> _key;
    Ref<Conversation_Scenario> _scenraio;
};

class UIProduction_List : public Component {
public:
    Template ListItem;

    /// Adds the steps to what is there.
    void SetScenario();
    void ResetItems();

protected:
    void OnCreate() override;

private:
    Ref<Conversation_Scenario> _curScenario;
    Ref<ScrollView> _scrollView;
};

/// One step in a row that runs sideways. A press selects it, and a drag moves it.
class UIProduction_ListItem : public Component {
public:
    Template EmptyItem;                // keeps the place where it would land
    List<Ref<Sprite>> BackGroundImage; // for pictures, lines, waits, sounds and music
    Ref<Image> BackGround;
    Ref<Label> IDNumber;
    Ref<Label> TargetObjectName;
    Ref<Label> Tag;
    Ref<Label> Value;
    Ref<Label> ProductionKey;
    Ref<Image> SkipPoint;
    Ref<Image> Disable;

    void SetProductionItemInfo(const Ref<Conversation_Sequence>& info);
    void OnDown(const PointerEvent& event);
    void OnDrag(const PointerEvent& event);
    void OnRelease();

private:
    void Lift();
    void ScrollAtEdge(Vector2 screenPoint);

    Ref<Conversation_Sequence> _info;
    bool _isDown = false;
    bool _isMove = false;
    float _moveCheckX = 5;           // pixels
    float _scrollMoveValue = 0.005f; // of the whole row, for each move at an edge
    float _blockDistance = 10;       // how wide that edge is
    float _selectBeginPosX = 0;
    Ref<GameObject> _emptyItem;
    List<Ref<GameObject>> _otherItems = nullptr;
    int _oldIndex = 0;
};
