#pragma once

#include "engine/math/Geometry.h"
#include "engine/object/Map.h"
#include "game/player/rewards/Data_EventBase.h"
#include "game/ui/stack/UIDirection_Base.h"

/// Puts the lobby's panels out of sight and back, and keeps its survey button up to date. The lobby itself stays on.
class UIDirection_Lobby : public UIDirection_Base {
public:
    static constexpr float HideSpace = 1000;
    /// The tab on which the events screen is to open next. That screen sets it back.
    static inline Data_EventBase::EventTag s_TargetTag = Data_EventBase::EventTag::NULL_;

    Ref<Transform> TopLeft;
    Ref<Transform> TopRight;
    Ref<Transform> Right;
    Ref<Transform> Left;
    Ref<Transform> BottomLeft;
    /// Switched off whenever the panels are put away, and not on again with them.
    List<Ref<GameObject>> HideWhenDeactiveObjects;
    Ref<GameObject> btnWenJuanRoot; // the survey button
    Ref<GameObject> btnWenJuanNew;  // its mark

    void MoveIn();
    void MoveOut();

    /// On a phone, asks for the player's surveys unless that is under way.
    void RefreshWenJuan();
    /// Until the player has seen a survey, or with `bForceOpen`, one opens by itself.
    Task CRDoRefreshWenJuan(bool bForceOpen);
    /// Lets the next refresh start after half a minute, whatever has become of the last.
    Task CRClearRefreshWenJuan();
    void onClickWenJuan();
    void onCallbackGetWenJuan();
    /// Opens the newcomers' attendance event.
    void onClickEventShiLian();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void ShowImpl(const Callback<void()>& callback) override;
    void HideImpl(const Callback<void()>& callback) override;

private:
    void AddPanel(const Ref<Transform>& panel, Vector2 wayOut);
    void ShowSurveyButton(bool shown);

    // Anchored, so that they hold on a screen of any shape.
    Map<Ref<Transform>, Vector2> _originPositions;
    Map<Ref<Transform>, Vector2> _hidePositions;
    TaskHandle crRefreshWenJuan;
};

/// Has the lobby clear its panels away while its background is being chosen.
class UIDirection_LobbyChange : public UIDirection_Base {
protected:
    void ShowImpl(const Callback<void()>& callback) override;
    void HideImpl(const Callback<void()>& callback) override;
};
