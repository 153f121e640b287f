#pragma once

#include "engine/math/Geometry.h"
#include "game/screens/story/album/UIPhotoBook.h"

/// The album's pictures on the whole screen. Two fingers or the wheel zoom; one finger that is held moves the picture.
class UIECGViewer : public MessageListener {
public:
    class ECGInfo : public Object {
    public:
        List<Ref<UIPhotoBook::ECGInfo>> ListECG;
        int Index = 0; // of the one shown
    };

    Ref<GameObject> SideUI;
    Ref<Image> Image_ECG;
    Ref<Button> Button_Next;
    Ref<Button> Button_Pre;

    void OnClickECG();

protected:
    void AwakeImpl() override;
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void Turn(int step);
    void ChooseMode();
    void EndGesture();
    void Zoom(float distance);
    void FollowWheel();
    void AimScale(float change);
    void Move();
    Vector2 PointerPlace() const;

    Ref<ECGInfo> _info;
    float _multyDis = 0; // between the fingers in the last frame, squared
    bool _isZoomInMode = false;
    Vector2 _screenSize; // that the picture was fitted to
    Vector3 _oriScale;
    float _curScale = 1;
    Vector2 _prePos;
    bool _isMoveMode = false;
    float _touchTime = 0;
};
