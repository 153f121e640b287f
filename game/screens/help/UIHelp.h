#pragma once

#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class Label;
class Sprite;
class Table_Help;

// The help: topics on the left, one's page on the right. Tabs are numbered by their place and pages found by their id,
// so the table's ids must run 1, 2, 3 ...

class UIHelp_List_ItemTab : public UIListItemBase {
public:
    class HelpInfo : public Object {
    public:
        Ref<Table_Help> HelpTable;
        int Index = 0; // from 1
        bool IsOn = false;
    };

    List<Ref<Label>> TMPs_Name;
    Ref<GameObject> On;
    Ref<GameObject> Off;

    void UpdateInfo() override;

protected:
    void OnClickImpl() override;
};

class UIHelp_ListTab : public UIListVertical {
public:
    static constexpr float SlotStart_X = 131;
    static constexpr float SlotStart_Y = -50;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 57.7f;
    static constexpr int ListLine = 1;

    void MoveToItem(int index) override;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    List<Ref<UIHelp_List_ItemTab::HelpInfo>> _topics;
};

class UIHelp_Panel : public UIBase {
public:
    List<Ref<Sprite>> Sprites_Help; // found by name
    Ref<Label> TMP_Title;
    // One for each form of page: a text with a title, a picture with a text.
    List<Ref<GameObject>> TypeWindow;
    List<Ref<Label>> TMPs_Explain;
    List<Ref<Image>> Images_Help;

    void SetHelpPanel(int topic);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFirstFrame() override;

private:
    int _curIndex = 0;
};
