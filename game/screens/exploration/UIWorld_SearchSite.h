#pragma once

#include "engine/math/Color.h"
#include "game/core/bus/MessageListener.h"
#include "game/ui/base/PendingRequest.h"

class Button;
class Data_User;
class Data_World;
class Image;
class Label;
class Sprite;
class Table_World;
namespace Network {
class Packet_WorldSearchComplete;
}

/// A world's expedition on the map: locked, waiting for a party, under way, or back.
class UIWorld_SearchSite : public MessageListener {
public:
    class SearchInfo : public Object {
    public:
        Ref<Data_World> WorldData;
        Ref<Table_World> WorldTable;
        Ref<Data_User> UserData;
    };

    List<Color> Colors_Text;          // of the status, while open and while locked
    List<Ref<Sprite>> Sprites_Emblem; // of the first four affiliations, and the lock
    Ref<Label> TMP_Status;
    Ref<Label> TMP_Time;
    Ref<Label> TMP_Name;
    Ref<Label> TMP_Percent;

    // One of these is shown, each with its button.
    Ref<GameObject> Complete;
    Ref<GameObject> ImmediComplete;
    Ref<GameObject> Search;
    Ref<GameObject> Lock;
    Ref<Button> Button_Complete;
    Ref<Button> Button_ImmediComplete;
    Ref<Button> Button_Search;
    Ref<Button> Button_Lock;

    Ref<Image> Image_Mark;

    void SetSearchInfo(const Ref<SearchInfo>& info);
    void OnClickSearch();
    void OnClickComplete();
    /// Offers to call the party back at once, for diamonds.
    void OnclickImmediComplete();
    void OnClickLock();

protected:
    void AwakeImpl() override;
    void OnEnable() override;
    void OnFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowLocked();
    void ShowTime(int seconds);
    void ShowState(const Ref<GameObject>& shown, const String& statusKey);
    void FollowTutorial(MessageID step);
    void RequestCompletion(bool useCash);
    void OnCompleted(const Ref<Network::Packet_WorldSearchComplete>& packet);

    Ref<SearchInfo> _info;
    bool _isSearching = false;
    int _searchTime = -1; // seconds left; -1 while nobody is out
    float _deltaTime = 0;
    List<int> _heroIDList; // who was last seen to be out; the answer that brings them back no longer tells
    Ref<PendingRequest> _completion = New<PendingRequest>();
};
