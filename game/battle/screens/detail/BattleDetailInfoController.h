#pragma once

#include "game/core/bus/MessageListener.h"

class BattleCharacter;
class BattleCharacterInfoBarController;

/// Opens the detail view of a fighter that the player holds while choosing cards. For that the fighter and its bar move
/// to layers of their own, whose cameras show them close up beside the window's panels.
class BattleDetailInfoController : public MessageListener {
public:
    Ref<GameObject> DetailCamera;
    Ref<GameObject> DetailUICamera;
    Ref<GameObject> DetailUICanvas;
    Ref<BattleCharacterInfoBarController> BarController;

    /// From the feet of a fighter of the player to where the cameras look, in world units; mirrored for the other side.
    Vector2 CameraOffset;

    /// On a screen of the canvas's own shape. On a narrower one they see more, so that the fighter keeps its place in
    /// the window.
    float CameraSize = 0;

    // The pointer on the battlefield.
    void OnPress();
    void OnRelease();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    bool MayOpen() const;
    void Open(const Ref<BattleCharacter>& character);
    void Close();
    void ShowCameras(bool show);
    void FitCameras();

    bool _enable = false;
    Ref<BattleCharacter> _selectedCharacter; // under the pointer
    Ref<BattleCharacter> _shownCharacter;
    Ref<GameObject> _selectedCharacterHpBar;
    float _cameraSize = 0;    // for the shown fighter, on a screen of the canvas's own shape
    float _showCheckTime = 0; // real seconds
    bool _checking = false;
    bool _autoPlay = false;
    bool _cardMoving = false;
};
