#pragma once

#include "game/screens/characters/upgrade/UpgradeTab.h"

// The page of awakening, which raises the level cap and opens abilities.

class Image;
class Label;
class Sprite;
class UICommonCharacterSlot;
class UICommonRewardSlot;
class UIMaterialImage;
class UIMaterialString;

class UICharacterInfo_Upgrade : public UpgradeTab {
public:
    Ref<GameObject> Awaken;    // while a step is left
    Ref<GameObject> MaxAwaken; // after the last
    Ref<Image> AwakenBadge;
    Ref<UICommonCharacterSlot> CharacterSlot1; // in `Awaken`
    Ref<UICommonCharacterSlot> CharacterSlot2; // in `MaxAwaken`
    List<Ref<Sprite>> AwakenSprites;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateInfo() override;

private:
    /// Once for each user, whichever character reaches the step first.
    void ExplainWhatHasOpened();
};

/// What the next step brings, and the materials that it takes.
class UICharacterInfo_Upgrade_Awaken : public CharacterView {
public:
    List<Ref<UICommonRewardSlot>> MaterialSlots;
    List<Ref<UIMaterialString>> MaterialValues;
    Ref<Label> PrevLevel;
    Ref<Label> NextLevel;
    Ref<Label> AwakenNotice;

    /// What that step opens.
    static String DescribeStep(int step);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdateInfo() override;
};

class UICharacterInfo_Upgrade_Button_Awaken : public CharacterButton {
public:
    Ref<UIMaterialString> GoldValue;
    Ref<UIMaterialImage> GoldBack;
    Ref<GameObject> Normal;
    Ref<GameObject> MaxLevelNotcie; // in its place while the character is below its level cap
    Ref<GameObject> Disable;        // over it while a material is lacking

protected:
    void OnClickImpl() override;
    void UpdateInfo() override;
};

class UICharacterInfo_Upgrade_Awaken_Button_Info : public CharacterButton {
protected:
    void OnClickImpl() override;
};
