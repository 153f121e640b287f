#pragma once

#include "game/ui/base/PendingRequest.h"
#include "game/ui/controls/SendButton.h"
#include "game/ui/lists/UIListVertical.h"

class Image;
class Label;
namespace Network {
class TowerRankerInfo;
}

class UIPhantomTower_Button_Ranking
    : public PopupButton<UIPhantomTower_Button_Ranking, WindowUIName::PhantomTower_Ranking> {};

/// One climber.
class UIPhantomTower_Ranking_Item : public UIListItemBase {
public:
    class Info : public Object {
    public:
        Ref<Network::TowerRankerInfo> RankerInfo;
        String ImageKey;
        int Rank = 0; // from 1
    };

    /// For the first three, for a rank that is told by its number, and for none.
    List<Ref<GameObject>> RankBacks;
    Ref<Label> Rank;
    Ref<Label> ClearFloor;
    Ref<Label> TMP_Power;
    Ref<Image> UserImage;
    Ref<Label> Text_Name;
    Ref<Label> Text_GuildName;

    void UpdateInfo() override;
    /// None for a player who is not on the list.
    void SetMyRankInfo(const Ref<Info>& info);

private:
    void ShowRanker(const Ref<Info>& info);
};

/// Asks for the ranking once, and shows it with the player's own line apart.
class UIPhantomTower_Ranking_List : public UIListVertical {
public:
    static constexpr float SlotStart_X = 588;
    static constexpr float SlotStart_Y = -57.5f;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 120;
    static constexpr int ListLine = 1;

    Ref<GameObject> RankEmpty;
    Ref<UIPhantomTower_Ranking_Item> MyRankInfo;

    void CreateSlots(const List<Ref<UIPhantomTower_Ranking_Item::Info>>& infos);

protected:
    void AwakeImpl() override;

private:
    void ShowRanking(const List<Ref<Network::TowerRankerInfo>>& rankers);

    Ref<PendingRequest> _request = New<PendingRequest>();
};

class UIPhantomTower_RankUserInfo : public Component {
public:
    Ref<Label> Name;
    Ref<Label> Level;
    Ref<Label> Power;

    void Set(const String& name, int level, int power);
};
