/*
 * Declares a list of notices with a page beside it, and the rows of that list. The shared work is
 * in `NoticeList` and `NoticeRow`; the event and normal variants only supply constructor
 * arguments. A list and its rows must be built with the same tab message, because the chosen index
 * passes between them through it.
 */
#pragma once

#include "game/ui/lists/UIListVertical.h"

class Label;
class UICommonContentNotice;

namespace Network {
class NoticeInfo;
}

/// The subjects of one category of notices, and beside them the page of the chosen one.
class NoticeList : public UIListVertical {
public:
    // Pairs a notice with its place in the filtered list; that place is the number that tab
    // messages carry and the key of the opened pages.
    class NoticeInfo : public Object {
    public:
        Ref<Network::NoticeInfo> Info;
        int Index = 0; // within the category
    };

    static constexpr float SlotStart_X = 134;
    static constexpr float SlotStart_Y = -78.15f;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 75.45f;
    static constexpr int ListLine = 1;

    Ref<GameObject> TargetPanel; // holds the pages
    Template UniWebItem;

    bool IsChosen(int index) const;

protected:
    NoticeList(const String& category, MessageID tabMessage, const String& publisherEvent);

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    // Means that nothing is chosen. It must differ from every real index, so that the first choice
    // is never taken for a repeated one.
    static constexpr int NoIndex = std::numeric_limits<int>::max();

    void SetNotices(const List<Ref<Network::NoticeInfo>>& notices);
    void Choose(int index);
    void ShowPage(int index);

    String _category;
    MessageID _tabMessage;
    String _publisherEvent;
    List<Ref<NoticeInfo>> _noticeList;
    Map<int, Ref<GameObject>> _listWeb; // the pages that have been opened
    int _curIndex = NoIndex;
};

class UINotice_List_Event : public NoticeList {
public:
    UINotice_List_Event();
};

class UINotice_List_Normal : public NoticeList {
public:
    UINotice_List_Normal();
};

/// A notice's subject, marked until its page has been opened.
class NoticeRow : public UIListItemBase {
public:
    List<Ref<Label>> Text_SubName_1;
    List<Ref<Label>> Text_SubName_2;
    Ref<GameObject> On;
    Ref<GameObject> Off;
    Ref<UICommonContentNotice> NoticeMark;

    void UpdateInfo() override;

protected:
    explicit NoticeRow(MessageID tabMessage);

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void ShowChosen(bool chosen);
    void UpdateMark();

    MessageID _tabMessage;
    // Empty until `UpdateInfo` has run.
    Ref<NoticeList::NoticeInfo> _info;
};

class UINotice_List_ItemEvent : public NoticeRow {
public:
    UINotice_List_ItemEvent();
};

class UINotice_List_ItemNormal : public NoticeRow {
public:
    UINotice_List_ItemNormal();
};
