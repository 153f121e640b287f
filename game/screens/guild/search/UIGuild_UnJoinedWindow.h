/*
 * Declares the guild search as a window, a list and the list's rows. The window owns the form's
 * selectors, sends the searches and hands the guilds found to the list. The list wraps each guild
 * in an entry, and a row draws whichever entry it currently holds. Whether the player has applied
 * is kept in the entry, because rows are reused as the list scrolls.
 */
#pragma once

#include "game/screens/guild/GuildParts.h"
#include "game/ui/lists/UIListVertical.h"

class TextInput;

class UIGuild_List_ItemSearch : public UIListItemBase {
public:
    // The state of one guild in the results. It belongs to the list, so it survives when its row
    // moves on to another guild.
    class SearchInfo : public Object {
    public:
        Ref<Network::SearchGuildInfo> GuildInfo;
        Ref<Data_User> UserData;
        bool IsWaiting = false; // the player has applied there
    };

    Ref<Label> Name;
    Ref<Label> Notice;
    Ref<Label> OwnerLevel;
    Ref<Label> Level;
    Ref<Label> MemberStatus;
    Ref<Label> Condition;
    Ref<Image> Portrait;
    Ref<::Button> ButtonJoint;
    // UpdateInfo switches exactly one of this and Waiting on, according to IsWaiting.
    Ref<GameObject> JoinAble;
    Ref<GameObject> Waiting;

    void UpdateInfo() override;
    void OnClickJoin();

protected:
    void AddMessageListener() override;

private:
    // Set by UpdateInfo and read without a check on a click, so a row must be filled before it can
    // be clicked.
    Ref<SearchInfo> _info;
};

/// The guilds that a search has found.
class UIGuild_ListSearch : public UIListVertical {
public:
    static constexpr float SlotStart_X = 353.9f;
    static constexpr float SlotStart_Y = -54.4f;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 105.6f;
    // One slot to a line, which with no horizontal spacing makes a single column.
    static constexpr int ListLine = 1;

    // Replaces the whole list; empty data clears it. With isWaiting false, each guild's own flag
    // still counts.
    void SetSearchList(const List<Ref<Network::SearchGuildInfo>>& data, const Ref<Data_User>& userData, bool isWaiting);
    /// Does nothing.
    void SetWaitingList(const Ref<Data_Guild>& guild);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void CreateSlots();

    // Rebuilt by every SetSearchList.
    List<Ref<UIGuild_List_ItemSearch::SearchInfo>> _listInfo;
};

/// Where a player without a guild looks for one: by name, by its terms, or among those already applied to.
class UIGuild_UnJoinedWindow : public UIBase {
public:
    Ref<GameObject> UnJoindWindow; // the form
    Ref<GameObject> SearchWindow;  // the results
    Ref<TextInput> GuildName;
    Ref<Button> NextShapeButton;
    Ref<Button> PreShapeButton;
    Ref<Button> NextLimitButton;
    Ref<Button> PreLimitButton;
    Ref<Label> Shape;
    Ref<Label> Limit;
    Ref<Label> SearchExplanation;
    Ref<Button> NameSearchButton;
    Ref<Button> ConditionSearchButton;
    Ref<Button> ButtonConfirmWaiting;
    Ref<Button> CreateButton; // acts through its own `UIGuild_Button_UnJoinedTab`
    Ref<UIGuild_ListSearch> ListSearch;

    // True puts the results in front and hides the form, false does the reverse.
    void ShowResults(bool shown);
    void OnClickNameSearch();
    void OnClickConditionSearch();
    void OnClickConfirmWaiting();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnEnable() override;

private:
    void ShowExplanation();
    void OnFound(const List<Ref<Network::SearchGuildInfo>>& guilds, bool isWaiting);

    // Both selectors exist before AwakeImpl binds them, and OnEnable sets them back to their first
    // choice.
    Ref<GuildSelector> _shape = GuildSelector::OfShapes();
    Ref<GuildSelector> _limit = GuildSelector::OfLimits();
};
