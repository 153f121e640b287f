#pragma once

#include "game/ui/controls/UIButtonBase.h"

class Data_World;
class Image;
class Label;
class Sprite;
class Table_World;
namespace Network {
struct Game_events;
}

/// One world on the map, and the way to its stages. What keeps a locked one closed is that `Enable` is hidden.
class UIWorld_Site : public UIBase {
public:
    List<Ref<Label>> Level; // that the world asks for
    Ref<Label> SearchPercent;
    List<Ref<Label>> Name;
    Ref<Button> Button_Lock;
    Ref<GameObject> Disable;
    Ref<GameObject> Enable;
    int SiteID = 1; // the world
    Ref<Image> Mark;
    Ref<Image> EnableSiteIcon;
    Ref<Image> DisableSiteIcon;
    List<Ref<Sprite>> AffiliationMark;

    void SetWorldInfo();
    void SetSearchPercent();
    /// Closes the curtain, and opens the stage list behind it.
    void EnterStage();
    void OnClickLock();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    bool IsOpen() const;

    Ref<Table_World> _tableWorld;
    Ref<Data_World> _dataWorld;
    Ref<Network::Game_events> _eventInfo;
};

class UIWorld_Button_Site : public UIButtonBase {
protected:
    void OnClickImpl() override;
};
