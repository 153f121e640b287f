#pragma once

#include "game/battle/screens/hud/BattlePause.h"

class Label;

/// Covers a battle while it is set up. Meanwhile the game stands still, and the input is held.
class UIBattleLoading : public MessageListener {
public:
    Ref<GameObject> Window;

protected:
    void OnDestroyImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

    /// Runs once the cover is up; `ready` is what the battle was started with.
    virtual Task Load(Any ready);
    void ResumeGame();
    void ReleaseInput();

private:
    Ref<HeldPause> _pause = New<HeldPause>();
};

/// A cover with a picture and a caption, which fade.
class UIBattlePictureLoading : public UIBattleLoading {
public:
    static constexpr int LoadingImageCount = 6;
    static constexpr float FadeDuration = 0.1f; // real seconds

    Ref<Image> Background;
    Ref<Image> LoadingImage;
    Ref<Label> LoadingText;

protected:
    void AwakeImpl() override;

    void FadeIn();

    /// The game runs again when this is through.
    Task FadeOut();
};
