#pragma once

#include "game/ui/controls/SendButton.h"

class Label;
class UIWorld_SearchSite;

/// The root of the world map.
class UIWorldWindow : public UIBase {
protected:
    void OnFirstFrame() override;
};

/// Switches the map between battles and expeditions, and hands the expeditions' sites their worlds.
class UIWorld_TabControl : public UIBase {
public:
    /// The worlds from this id on cannot be explored.
    static constexpr int Event = 100;

    Ref<GameObject> Stage;
    Ref<GameObject> Search;
    Ref<GameObject> AdventureGroup;
    Ref<GameObject> SearchGroup;
    Ref<Label> TMP_SearchCount;
    List<Ref<UIWorld_SearchSite>> Sites; // by the world's place in its table

    void SetSearchInfo();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void UpdateUserData(const Ref<Data_User>& userData) override;

private:
    void ShowTab(bool battle);
};

class UIWorld_Button_Adventure : public SendButton<UIWorld_Button_Adventure, MessageID::Event_World_Tab_Change, true> {
};
class UIWorld_Button_SearchStatus
    : public SendButton<UIWorld_Button_SearchStatus, MessageID::Event_World_Tab_Change, false> {};
class UIWorld_Button_Reward : public ScreenButton<UIWorld_Button_Reward, WindowUIName::SearchRewardLobby> {};
class UIWorld_Button_FastMission : public ScreenButton<UIWorld_Button_FastMission, WindowUIName::FastMission> {};
