#pragma once

#include "game/screens/collection/view/CollectionView.h"

class Image;
class RawImage;
class VideoPlayer;

/// Offers the clip of a character from grade 4 on that has one, and plays it if the character is owned.
class UICollection_CharacterInfo_Button_PlayCelAni : public CollectionButton {
public:
    Ref<GameObject> Window;
    Ref<GameObject> Dim;

protected:
    void OnCharacter() override;
    void OnClickImpl() override;

private:
    String _videoFile = "";
};

/// Plays one clip at a time over the whole screen, with the input locked.
class UICollection_CharacterInfo_CelAnimationController : public MessageListener {
public:
    enum class State { None, Ready, Play, End };

    Ref<Image> Back;
    Ref<RawImage> CelAnimationImage;

    static String GetPath(const String& clipName);

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void Begin(const String& clipName);
    void ShowPictures();
    void Finish();

    Ref<VideoPlayer> _currentVideoPlayer; // made for the first clip
    String _currentAniName;
    State _state = State::None;
};
