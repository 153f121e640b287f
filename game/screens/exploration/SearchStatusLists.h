#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/lists/UIListHorizontal.h"
#include "game/ui/lists/UIListVertical.h"

class Data_World;
class Label;
class Table_World;
namespace Network {
class Packet_WorldSearchComplete;
}

/// One world and the state of its expedition. A tap sends a party, or welcomes it back.
class UISearchStatus_List_WorldItem : public UIListItemBase {
public:
    class Info : public Object {
    public:
        Ref<Table_World> TableWorld;
        Ref<Data_World> DataWorld;
        Ref<Data_User> DataUser;
    };

    Ref<Label> LocalName;
    Ref<Label> LocalPower;
    Ref<Label> WorkStatus;
    Ref<Label> WorkInfo; // the progress, or the time that is left
    Ref<::Button> SearchButton;

    void UpdateInfo() override;
    void SearchActive();
    void ResearchPop(const Ref<Network::Packet_WorldSearchComplete>& packet);

protected:
    void AwakeImpl() override;
    void vUpdate() override;
    void OnClickAudio() override;

private:
    void ShowState();

    Ref<Info> _info;
    List<int> _searchMember; // as they were when the completion was asked for
    bool isSearching = false;
    Ref<PendingRequest> _completion = New<PendingRequest>();
};

/// The expeditions of all worlds at a glance.
class UISearchStatus_List_World : public UIListVertical {
public:
    static constexpr float SlotStart_X = 110;
    static constexpr float SlotStart_Y = -90;
    static constexpr float SlotSpace_X = 178;
    static constexpr float SlotSpace_Y = 178;
    static constexpr int ListLine = 3;

    void CreateList();
    void CreateSlots(const List<Ref<UISearchStatus_List_WorldItem::Info>>& infos);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
};

/// For trying out a layout: it lists the numbers from 1 to 30.
class UISearchCharacterList : public UIListHorizontal {
public:
    static constexpr float SlotStart_X = 100;
    static constexpr float SlotStart_Y = -230;
    static constexpr float SlotSpace_X = 170;
    static constexpr float SlotSpace_Y = 190;
    static constexpr int ListLine = 2;

protected:
    void OnFirstFrame() override;
};

class UISearchCharacterInfoSlot : public UIListItemBase {
public:
    Ref<Label> Test_ID;

    void UpdateInfo() override;
};

/// Does nothing: `UISearch_SearchMember` sends a party.
class UISearchSender : public UIBase {};
