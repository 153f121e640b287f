#pragma once

#include "game/player/rewards/Data_EventBase.h"
#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class Label;
class RawImage;
class UICommonContentNotice;

/// The tabs of the events screen, from the entries as they are when it opens.
class UIEvent_List_Tap : public UIListVertical {
public:
    class EventInfo : public Object {
    public:
        int Index = 0; // among all entries that may have a tab, finished ones too
        Ref<Data_EventBase> Data_Event;
        Ref<Data_User> UserData;
    };

    static constexpr float SlotStart_X = 132.1f, SlotStart_Y = -38.2f, SlotSpace_X = 0, SlotSpace_Y = 74.9f;
    static constexpr int ListLine = 1;

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void CreateTabs(const List<Ref<Data_EventBase>>& entries);

    List<Ref<EventInfo>> _listEvent;
};

class UIEvent_List_ItemTap : public UIListItemBase {
public:
    // One of each for either look.
    List<Ref<Label>> TMP_SubName_1; // the name
    List<Ref<Label>> TMP_SubName_2; // the date
    List<Ref<Image>> Images_Banner;
    List<Ref<RawImage>> RawImages_Banner; // for a banner from the web

    Ref<GameObject> On;
    Ref<GameObject> Off;
    Ref<UICommonContentNotice> ContentNotice;

    void UpdateInfo() override;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void ShowBanner(const Ref<Data_EventBase>& entry);
    void ShowChoice();
    void MarkNewsAsSeen();

    Ref<UIEvent_List_Tap::EventInfo> _info;
    int _curIndex = 0;
};

/// Holds the page of the chosen tab. A page is made when it is first chosen, and kept.
class UIEvent_Panel : public UIBase {
public:
    static constexpr char _eventUIPath[] = "UI/SubUI/EventUI/";

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowPanel(const Ref<UIEvent_List_Tap::EventInfo>& info);

    Map<int, Ref<GameObject>> _eventPanelList; // by the tab's index
    int _curIndex = std::numeric_limits<int>::max();
};
