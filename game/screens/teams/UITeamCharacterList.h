#pragma once

#include "game/screens/characters/CharacterOrder.h"
#include "game/ui/lists/UIListHorizontal.h"

class Image;
class Label;
class Sprite;
class UITeamWindow_CharacterInfo;

/// The strip of the player's characters below the board: the members first, and in the group arena those of the side's
/// other teams last.
class UITeamCharacterList : public UIListHorizontal {
public:
    using Type_Sort = CharacterOrder::Type_Sort;
    using Type_Order = CharacterOrder::Type_Order;

    static constexpr float SlotStart_X = 75;
    static constexpr float SlotStart_Y = -75;
    static constexpr float SlotSpace_X = 150;
    static constexpr float SlotSpace_Y = 0;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void UpdateList();
    void MarkOtherTeams();

    List<Ref<UITeamWindow_CharacterInfo>> _infoList; // the window's own
    bool _favorite = false;
    Type_Sort _sortType = Type_Sort::Grade;
    Type_Order _orderType = Type_Order::Down;
    int _currentPvP3vs3TeamSlot = 0;
    int _currentPvP3vs3TeamSubSlot = 0;
};

/// One character of the strip. A tap picks it for the board.
class UITeamCharacterListSlot : public UIListItemBase {
public:
    Ref<Transform> Window; // rises while it is picked
    Ref<Label> Level;
    Ref<Label> Power;
    Ref<Label> Name;
    Ref<Image> CharacterImage;
    Ref<Image> GradeMark;
    Ref<Image> GradeFrame;
    Ref<Image> AffiliationIcon;
    Ref<Image> AwakenMark;
    Ref<GameObject> RebirthStars;
    Ref<GameObject> LeaderMark;
    Ref<GameObject> Selection;
    Ref<GameObject> Equiped;
    Ref<GameObject> Dim;
    Ref<GameObject> Lock;
    Ref<GameObject> Explorer; // may be none
    Ref<GameObject> PvP3vs3Disable;
    Ref<GameObject> PvP3vs3Number;
    List<Ref<GameObject>> PvP3vs3Numbers; // a digit for each team
    List<Ref<Sprite>> GradeMarkSprites;
    List<Ref<Sprite>> GradeFrameSprites;
    List<Ref<Sprite>> AwakenSprites;

    Ref<UITeamWindow_CharacterInfo> GetInfo() const;
    void UpdateInfo() override;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

private:
    void ShowOtherTeam();
    void ShowPick();

    Ref<UITeamWindow_CharacterInfo> _picked; // by whichever slot: scrolling may bind this one to it
};
