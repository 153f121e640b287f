#pragma once

#include "game/core/GameTypes.h"
#include "game/ui/base/Timing.h"
#include "game/ui/base/UIBase.h"

class Label;
class Msg_ItemInfo;
class UICommonItemNavigationList;
class UICommonRewardSlot;

/// The popup that explains one reward, with shortcuts to where it is had and where it is used. It is opened with
/// `Call_ItemInfo_Info`, moves in front of the dialogs, and closes when a shortcut is followed.
class UIItemInfo : public UIBase {
public:
    Ref<UICommonRewardSlot> ItemSlot;
    Ref<Label> ItemName;
    Ref<Label> ItemExplanation;
    Ref<Label> ItemCount;
    Ref<UICommonItemNavigationList> NavigationList;
    Ref<UICommonItemNavigationList> UseNavigationList;
    Ref<GameObject> ItemCountText; // around the count, which only items have

    /// Once both the reward and the player's data are there.
    void Show();
    void Show(const Ref<Msg_ItemInfo>& infoData, const Ref<Data_User>& userData);
    /// "Attack+20", the value in colour.
    String GetStatString(Type_Attribution attribution, int value) const;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    String ExplainEnchant(int id) const;
    void Close(Timing timing);

    Ref<Msg_ItemInfo> _itemInfo;
    bool _closing = false;
};
