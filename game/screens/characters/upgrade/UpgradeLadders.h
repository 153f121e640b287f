#pragma once

#include "game/screens/characters/CharacterView.h"
#include "game/ui/controls/SendButton.h"

// The two popups that list all steps of awakening and of rebirth, with those marked that a character has reached.

class Image;
class Label;
class Sprite;

class UpgradeLadder : public CharacterView {
public:
    Ref<Image> GradeIcon;
    Ref<Label> ZovurariName;
    // Each step has two faces, reached and not yet, with a label on each.
    List<Ref<Label>> AwakeInfos1;
    List<Ref<Label>> AwakeInfos2;
    List<Ref<GameObject>> Enables;
    List<Ref<GameObject>> Disables;
    List<Ref<Sprite>> GradeMarkSprites;

    /// As far as there are labels.
    static void WriteSteps(const List<Ref<Label>>& labels, const List<Ref<Label>>& twins, const List<String>& steps);

protected:
    void ShowLadder(const List<String>& steps, int reached);
};

class UICharacterInfo_Upgrade_AwakenInfo : public UpgradeLadder {
public:
    Ref<Image> AwakeMark;
    List<Ref<Sprite>> AwakenSprites;

    /// From the first awakening on.
    static List<String> DescribeSteps();

protected:
    List<MessageID> CharacterMessages() const override;
    void UpdateInfo() override;
};

class UICharacterInfo_Upgrade_RebirthInfo : public UpgradeLadder {
public:
    Ref<GameObject> Stars;

protected:
    List<MessageID> CharacterMessages() const override;
    void UpdateInfo() override;
};

class UICharacterInfo_Upgrade_AwakenInfo_Button_Close
    : public SendButton<UICharacterInfo_Upgrade_AwakenInfo_Button_Close, MessageID::Call_UI_Pop> {};
class UICharacterInfo_Upgrade_RebirthInfo_Button_Close
    : public SendButton<UICharacterInfo_Upgrade_RebirthInfo_Button_Close, MessageID::Call_UI_Pop> {};
