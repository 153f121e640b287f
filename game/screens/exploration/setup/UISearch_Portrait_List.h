#pragma once

#include "game/ui/lists/UIListVertical.h"

class Data_Character_Zovurari;
class Label;
class Table_World;
class UICommonCharacterSlot;

/// What a slot of the party tells when it takes a character or lets one go.
class UISearch_MemberState : public Object {
public:
    bool Enrolled = false;
    int Index = 0; // of the character
};

/// One character who could go along.
class UISearch_Portrait_ListItem : public UIListItemBase {
public:
    class Info : public Object {
    public:
        Ref<Data_Character_Zovurari> ZovurariData;
        int Index = 0; // its place before any sorting, by which the popup knows it
        bool Enrolled = false;
    };

    Ref<GameObject> Enable; // shown while the character is in the party
    Ref<UICommonCharacterSlot> Slot;

    void UpdateInfo() override;
    void EnableCheck(const Ref<UISearch_MemberState>& state);
    Ref<Info> GetInfo() const;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void SetEnrolled(bool enrolled);

    Ref<Info> _info;
};

/// The characters who are not away on another expedition.
class UISearch_Portrait_List : public UIListVertical {
public:
    enum class SortType { Grade, Power, Level };

    static constexpr float SlotStart_X = 58;
    static constexpr float SlotStart_Y = -50;
    static constexpr float SlotSpace_X = 105.5f;
    static constexpr float SlotSpace_Y = 100;
    static constexpr int ListLine = 4;

    List<Ref<GameObject>> SortTexts; // by `SortType`
    Ref<GameObject> Less;
    Ref<GameObject> Greater;
    Ref<Button> Button_Sort;
    Ref<Button> Button_Order;
    Ref<Label> TMP_SearchCount;

    void CreatePortraitList();
    void CreateSlots(const List<Ref<UISearch_Portrait_ListItem::Info>>& infos);
    void SortingList();
    void OnClickSort();
    void OnClickOrder();
    void DataEnrollCheck(const Ref<UISearch_MemberState>& state);
    /// Offers the strongest, until more would bring nothing.
    void AutoForming();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    List<Ref<UISearch_Portrait_ListItem::Info>> _listInfo;
    Ref<Table_World> _tableWorld;
    SortType _sorttype = SortType::Power;
    bool _isGreater = false; // the lowest come first
};

class UISearch_Button_AutoForming : public UIButtonBase {
public:
    Ref<GameObject> ListPortrait;

protected:
    void OnClickImpl() override;
};
