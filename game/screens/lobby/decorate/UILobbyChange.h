#pragma once

#include "engine/anim/Tween.h"
#include "engine/ui/PointerHandler.h"
#include "game/screens/lobby/decorate/LobbyChangeButtons.h"

class Label;
class PinchGesture;
class Skeleton;
class Table_Lobby_back_info;

/// Where the player dresses the lobby: its background, its music, who stands in it, and how. Every choice is stored
/// and takes effect at once.
class UILobbyChange : public UIBase {
public:
    static constexpr float DragLenght = 40; // pixels beyond which a drag is a swipe
    static constexpr float Duration = 0.2f;
    // The character's scales.
    static constexpr float Small = 0.7f;
    static constexpr float Mediume = 1;
    static constexpr float Large = 1.3f;
    static constexpr float Min = 0.01f;
    static constexpr float Max = 2;

    static constexpr float ZoomInOutHideDuration = 0.2f;
    static constexpr float ZoomInOutShowDelay = 0.3f;
    static constexpr float ZoomInOutHideDelay = 2.5f;
    static constexpr char ZoomInOutAnimationName[] = "zoom";

    Ref<Label> MusicName;
    Ref<Label> BackgroundName;
    Ref<Label> ZovurariName;
    Ref<Skeleton> ZoomInOutAnimation; // shows how to pinch
    Ref<PinchGesture> Gesture;
    List<Ref<Image>> BackgroundImages; // previous, current, next; they change places as the carousel turns

    void BeginDrag_Mugic(const PointerEvent& event);
    void EndDrag_Mugic(const PointerEvent& event);
    void BeginDrag_Background(const PointerEvent& event);
    void EndDrag_Background(const PointerEvent& event);
    void OnPress_Background(const PointerEvent& event);
    /// Takes hold of the character.
    void OnPress(const PointerEvent& event);

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void SetUserData(const Ref<Data_User>& userData) override;
    void OnLateFrame() override;

private:
    void EndDrag(const PointerEvent& event, MessageID toTheRight, MessageID toTheLeft);

    void SetMugic();
    void ChangeMugic(bool next);

    void SetBackground();
    void ChangeBackground(bool next);
    Ref<Table_Background_img_info> BackgroundAt(int offset) const;
    bool IsLocked(const Ref<Table_Background_img_info>& background) const;

    void ChooseCharacter(int id);
    void SendPortrait();
    void SetCharacter();
    void TakeCharacter(const Ref<Transform>& character);
    void HideHint(float delay);
    void ChangeCharacterSize(UILobbyChange_Button_Size::Type_Size size);
    void SavePlacement();
    Vector2 PointerBesideCharacter() const;

    List<Ref<Table_Lobby_back_info>> _bgmDatas;
    List<Ref<Table_Background_img_info>> _backgroundDatas;
    // Of the carousel's three places.
    List<Vector3> _backgroundPositions;
    List<Vector3> _backgroundScales;
    int _currentIndex = 0;
    bool _hasChosenCharacter = false;
    Vector2 _beginDragPosition;

    Ref<Transform> _character;
    bool _moveMode = false;
    Vector2 _prePos;
    Tween _zoomInOutAnimationShowTween;
    Tween _zoomInOutAnimationHideTween;
};
