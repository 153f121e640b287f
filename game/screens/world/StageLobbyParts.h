#pragma once

#include "game/core/GameTypes.h"
#include "game/ui/controls/ChoiceButton.h"

// What stands around the list of a world's stages.

class Image;
class Label;
class Table_Stage;

/// For a screen that shows a stage in the place of the list, and not in a popup over it.
class UIStage_Window : public UIBase {
public:
    Ref<GameObject> ListWindow;
    Ref<GameObject> StageWindow;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class UIStage_Background : public MessageListener {
public:
    Ref<Image> Image_Backgroud;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

/// The tab of one difficulty. While it is locked, `Lock` covers it and takes the taps.
class UIStage_Button_Filter : public OnOffTab {
public:
    Ref<GameObject> Lock;
    Type_Stage Type = Type_Stage::Beginner;

    UIStage_Button_Filter() : OnOffTab(MessageID::Event_Stage_Filter) {}

    /// A difficulty opens with the last stage of the one before.
    void CheckLock(int worldID);
    void OnClickLock();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    Any GetChoice() const override;
    void ShowChosen(bool chosen) override;

private:
    void EnterWorld(int worldID);

    bool _isLock = false;
};

/// The popup which announces that a difficulty of a world has opened.
class UIStageOpen : public UIBase {
public:
    Ref<GameObject> Window;
    Ref<Image> Backgroud;
    Ref<Image> Icon;
    Ref<Label> Name;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void Show(const Ref<Table_Stage>& firstStage);
};
