#pragma once

#include "game/screens/missions/MissionBook.h"
#include "game/screens/missions/RewardClaim.h"
#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/lists/UIListVertical.h"

// The pieces of a page of missions, for the achievements screen and the season pass.

class Image;
class Label;
class Sprite;
class UICommonRewardSlot;

/// The whole row is its button, and the face that it shows says what a tap does.
class MissionRow : public UIListItemBase {
public:
    using Info = MissionEntry;

    Ref<Image> Icon;
    Ref<Label> Name;
    Ref<Label> Explanation;
    Ref<Transform> Gage; // at its full width in the template
    Ref<Label> GageValue;
    Ref<Image> GageImage;
    Ref<Sprite> GageSprite_Normal;
    Ref<Sprite> GageSprite_Complete;
    Ref<UICommonRewardSlot> RewardInfo;
    Ref<GameObject> Receive;
    Ref<GameObject> Shortcut;
    Ref<GameObject> Complete;

    void UpdateInfo() override;

protected:
    void AwakeImpl() override;
    void OnClickImpl() override;

    virtual String GetIconName() const;
    virtual void OnClickReceive();
    virtual void OnClickShortcut();

    Ref<MissionEntry> _info;

private:
    float _gageMaxWidth = 0;
};

/// The missions of one kind. It follows their claims, and the language.
class MissionList : public UIListVertical {
public:
    void CreateList();
    void Claim(int id);

protected:
    MissionList(MissionBook::Kind kind, const ListLayout& layout);

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    virtual void OnClaimed();

    MissionBook::Kind _kind;
    List<Ref<MissionEntry>> _missionInfos;

private:
    ListLayout _layout;
    Ref<RewardClaim> _claim = New<RewardClaim>();
};

/// Claims all that are due of one kind.
class MissionClaimAllButton : public UIButtonBase {
public:
    Ref<GameObject> Enable; // may be none
    Ref<GameObject> Disable;

    void UpdateButtonState();

protected:
    explicit MissionClaimAllButton(MissionBook::Kind kind);

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;

    MissionBook::Kind _kind;

private:
    Ref<RewardClaim> _claim = New<RewardClaim>();
};
