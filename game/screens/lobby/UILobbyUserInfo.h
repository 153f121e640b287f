#pragma once

#include "game/screens/notices/UINoticePopup.h"
#include "game/ui/base/UIBase.h"

class Image;
class Label;
class UIProgressBarBase;

/// The player's card in the lobby. It also opens what greets the player there: the reward for coming back, else once
/// a run the events and the notices.
class UILobbyUserInfo : public UIBase {
public:
    Ref<Label> UserName;
    Ref<Label> UserLevel;
    Ref<Label> UserPower;
    Ref<UIProgressBarBase> ExpBar;
    Ref<Image> AccountRankGradeIcon;
    Ref<GameObject> Subscription;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void UpdateInfo();
    void OnLobbyShown();
    void OnNotices(const List<Ref<Network::NoticeInfo>>& notices);
    void ShowNoticePopup();
    bool HasWelcomeBackReward() const;

    List<Ref<UINoticePopup::NoticeCheck>> _listNotice;
};
