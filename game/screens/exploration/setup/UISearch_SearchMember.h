#pragma once

#include "game/screens/exploration/setup/UISearch_Portrait_List.h"
#include "game/ui/base/PendingRequest.h"

class UICommonSDImage;

/// One slot of the party. A tap lets its character go.
class UISearch_Button_SearchMember : public UIButtonBase {
public:
    using MemberState = UISearch_MemberState;

    int Index = 0;
    Ref<GameObject> MemberGroup; // with the `UISearch_SearchMember`
    Ref<GameObject> EmptySlot;
    Ref<GameObject> EnrolledSlot;
    Ref<UICommonSDImage> UICharacter;
    Ref<Label> Level;
    Ref<Label> Name;

    /// False when the slot is taken.
    bool EnrollMentMember(const Ref<UISearch_Portrait_ListItem::Info>& info);
    /// Gives the power that the party has lost.
    int ClearMember();
    Ref<UISearch_Portrait_ListItem::Info> GetInfo() const;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void Announce(int character, bool enrolled);

    Ref<UISearch_Portrait_ListItem::Info> _info;
    Ref<MemberState> _state;
};

/// The party, and its setting out.
class UISearch_SearchMember : public UIBase {
public:
    /// Of the power that the world asks for.
    static constexpr int SearchEnablePercent = 100;

    List<Ref<UISearch_Button_SearchMember>> Member;
    Ref<GameObject> SearchInfo; // with the `UISearch_SearchInfo`
    Ref<Button> StartSearchButton;

    /// Into the first free slot, unless the character has one.
    void EnrollMember(const Ref<UISearch_Portrait_ListItem::Info>& info);
    void ClearMember();
    /// Adds to the party's power.
    void SetPower(int power);
    void StartSearch();
    void SearchResponse();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<Table_World> _tableWorld;
    int _totalPower = 0;
    int _searchPercent = 0;
    Ref<PendingRequest> _start = New<PendingRequest>();
};
