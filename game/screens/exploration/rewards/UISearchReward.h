#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/base/UIBase.h"

class Button;
class Data_Character_Zovurari;
class Data_World;
class Image;
class Label;
class Msg_Popup_Reward;
class Skeleton;
class Table_World;
class TrackEntry;
class UICommonRewardSlot;
class UICommonSDImage;
namespace Network {
class Packet_WorldSearchComplete;
}

/// How many buildings of one kind were found.
class UISearchReward_Building : public UIBase {
public:
    Ref<Label> Count;
    Ref<GameObject> Dim;

    void SetCount(int count);
};

/// One who has come back.
class UISearchReward_SDCharacter : public MessageListener {
public:
    Ref<Label> TMP_Name;
    Ref<Label> TMP_Level;
    Ref<UICommonSDImage> SDChar;
    Ref<GameObject> ActiveObj;

    void Set(const Ref<Data_Character_Zovurari>& character);
};

/// What an expedition has brought. The input is locked until its box has opened. It is opened with
/// `Event_StageLobby_SearchComplete`.
class UISearchReward : public UIBase {
public:
    class ReSearchInfo : public Object {
    public:
        Ref<Network::Packet_WorldSearchComplete> packet;
        List<int> ListSearchMember;
        Ref<Table_World> TableWorld;
        Ref<Data_World> DataWorld;
    };

    Ref<Button> ReSearchButton;
    Ref<Button> Button_NewTeam;
    Ref<Label> SiteName;
    Ref<Label> SiteSearchPercent;
    Ref<Label> SearchPercent;
    Ref<Label> AttainmentPercent;
    Ref<Image> RewardBox;
    List<Ref<Image>> Buildings; // each within a `UISearchReward_Building`
    Ref<Image> Image_Background;
    List<Ref<UISearchReward_SDCharacter>> Characters;
    Ref<Label> ReSearchTime;
    Ref<UICommonRewardSlot> RewardSlot;
    Ref<GameObject> DirectionWindow; // holds the box
    Ref<Skeleton> OpenSpine;

    void SetRewardInfo();
    void SetSearchMemberInfo();
    /// By the box's rarity, from 1.
    void ShowBoxOpenDirection(int number);
    /// Sends the same party out again.
    void ReSearch();
    void OnClickNewTeam();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowBuildings(const List<int>& found);
    void OnBoxOpened(const Ref<TrackEntry>& entry);

    Ref<ReSearchInfo> _info;
    Ref<Msg_Popup_Reward> _rewardMsg;
    bool _boxDirection = false; // the box is opening
    Ref<PendingRequest> _restart = New<PendingRequest>();
};

/// One of the three chests that a world's progress earns. They are paid in their order, each once.
class UISearchReward_AttainmentReward : public UIBase {
public:
    // The progress that each asks for.
    static constexpr int CheckRate1 = 30;
    static constexpr int CheckRate2 = 70;
    static constexpr int CheckRate3 = 100;

    float Ani_Duration = 0.5f;
    float Ani_Degree = 5; // not used
    int Index = 1;        // which chest, from 1
    Ref<Image> Image_Background;
    Ref<Image> Image_Box;
    Ref<Transform> ChestImage;
    Ref<Button> Reward;

    void SetRewardInfo();
    void ChestAvailableAnimation(float angle);
    /// Claims the chest if it is due, and else tells what is in it.
    void RewardCheck();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    void ShowContents();

    Ref<PendingRequest> _claim = New<PendingRequest>();
    int _rewardProgress = 1; // the last chest that was paid
    Ref<UISearchReward::ReSearchInfo> _info;
    bool _enable = false; // earned, and not paid yet
};
