/*
 * Declares the views of the two result popups. The shared base takes care of the portrait, the
 * hold on the input and the timing, while a subclass supplies the screen name, the sound, the
 * message that brings the character and the star to play. The smaller views take the same message
 * on their own, so they need no link to the main one.
 */
#pragma once

#include "engine/task/Task.h"
#include "game/content/audio/Audio.h"
#include "game/screens/characters/CharacterView.h"
#include "game/ui/controls/SendButton.h"

// The two screens that celebrate an awakening and a rebirth.

class Animator;
class Image;
class Label;
class Sprite;
class UICharacterInfo_Upgrade_RebirthStat;
class UICommonIllustImage;

/// Shows the character and plays its new star, and holds the input until that is through.
class UpgradeResult : public CharacterView {
public:
    // Counted from the start of the star and the sound to the release of the input.
    static constexpr float DirectionDelay = 2; // real seconds

    Ref<UICommonIllustImage> Illust;
    Ref<Label> ZovurariName;

protected:
    // The name must be the one the popup is opened under, since the show starts only when
    // Event_UI_Showed carries it.
    UpgradeResult(const String& screenName, Audio sound) : _screenName(screenName), _sound(sound) {}

    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnCharacter() override;

    // Called from Direct, and only while there is a character, so an override may use it
    // unchecked.
    virtual void PlayStar() = 0;
    // Releases the input at its end, but does not hold it; that is up to the caller.
    Task Direct();

private:
    String _screenName;
    Audio _sound;
    // Set once at the end of the show and not reset, so a view celebrates a single time.
    bool _actionEnd = false;
};

class UICharacterInfo_Upgrade_AwakeResultZovurariInfo : public UpgradeResult {
public:
    // Two faces of one line for each step.
    List<Ref<Label>> AwakeInfos1;
    // Written by the same index as AwakeInfos1, so it must not be shorter.
    List<Ref<Label>> AwakeInfos2;
    Ref<Image> AwakeMark;
    Ref<Animator> AwakeAnimator;
    List<Ref<Sprite>> AwakeSprites;

    UICharacterInfo_Upgrade_AwakeResultZovurariInfo();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;
    List<MessageID> CharacterMessages() const override;
    void UpdateInfo() override;
    void PlayStar() override;
};

class UICharacterInfo_Upgrade_AwakeResult_StatInfo : public CharacterView {
public:
    Ref<Label> TotalPower;

protected:
    List<MessageID> CharacterMessages() const override;
    void UpdateInfo() override;
};

class UICharacterInfo_Upgrade_RebirthResultZovurariInfo : public UpgradeResult {
public:
    Ref<Animator> RebirthAnimator;
    Ref<Label> Power;
    // One line for each raised stat, in the order that ShowStats fills them.
    List<Ref<UICharacterInfo_Upgrade_RebirthStat>> Stats;

    UICharacterInfo_Upgrade_RebirthResultZovurariInfo();

protected:
    List<MessageID> CharacterMessages() const override;
    void UpdateInfo() override;
    void PlayStar() override;
};

class UICharacterInfo_Upgrade_RebirthResult_Info : public CharacterView {
public:
    Ref<Label> Notice1;
    Ref<GameObject> NoticeBox;

protected:
    List<MessageID> CharacterMessages() const override;
    void UpdateInfo() override;
};

class UICharacterInfo_Upgrade_RebirthResult_PlayFxSound : public MessageListener {
public:
    /// Called by the clip when the star lands.
    void PlaySound();
};

// Closing is just a message that takes the top window off the stack; the button knows nothing of
// the views.
class UICharacterInfo_Upgrade_AwakeResult_Button_Close
    : public SendButton<UICharacterInfo_Upgrade_AwakeResult_Button_Close, MessageID::Call_UI_Pop> {};
class UICharacterInfo_Upgrade_RebirthResult_Button_Close
    : public SendButton<UICharacterInfo_Upgrade_RebirthResult_Button_Close, MessageID::Call_UI_Pop> {};
