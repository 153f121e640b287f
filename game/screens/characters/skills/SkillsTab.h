#pragma once

#include "engine/task/Task.h"
#include "game/player/skills/Data_Skill_Zovurari.h"
#include "game/screens/characters/CharacterView.h"

// The page of skills. One of the three that can be trained is selected, by `..._Skill_Click_SelectionSkill`.

class Image;
class Label;
class ScrollView;

/// A part that shows the selected skill, and draws itself anew whenever that or the player's data changes.
template <class Base>
class ShowsSkill : public Base {
protected:
    void AddMessageListener() override {
        Base::AddMessageListener();
        this->AddListener(
            {MessageID::Event_CharacterInfo_UserData, MessageID::Event_CharacterInfo_Skill_Click_SelectionSkill});
    }

    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override {
        Base::OnMessage(msgID, sender, data);
        if (msgID == MessageID::Event_CharacterInfo_UserData) this->_userData = data.As<Data_User>();
        if (msgID != MessageID::Event_CharacterInfo_Skill_Click_SelectionSkill) return;
        _skillData = data.As<Data_Skill_Zovurari>();
        if (_skillData) OnSkill();
    }

    void UpdateUserData(const Ref<Data_User>&) override {
        if (_skillData) UpdateInfo();
    }

    /// A skill has been selected, perhaps the same again.
    virtual void OnSkill() { UpdateInfo(); }

    /// Draws `_skillData`, which is there.
    virtual void UpdateInfo() {}

    Ref<Data_Skill_Zovurari> _skillData;
};

class SelectedSkillView : public ShowsSkill<UIBase> {};
class SelectedSkillButton : public ShowsSkill<UIButtonBase> {};

/// Marks the page's root.
class UICharacterInfo_Skill : public CharacterView {
public:
    /// Opens the dialog that compares the skill's level with the next.
    static void ShowDetails(const Ref<Data_Skill>& skill);
    /// The same dialog, comparing it with the level before.
    static void ShowGain(const Ref<Data_Skill>& skill);
};

class UICharacterInfo_Skill_ActiveSkillSlot : public CharacterButton {
public:
    int SkillIndex = 0;
    Ref<Image> SkillIcon;
    Ref<Label> SkillLevel;
    Ref<GameObject> Selection;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnEnable() override;
    void OnClickImpl() override;
    void OnCharacter() override;
    void UpdateInfo() override;

private:
    Ref<Data_Skill> _skillData;
};

/// The panel around the selected skill's values. It also opens the popup after a training.
class UICharacterInfo_Skill_Active : public SelectedSkillView {
public:
    static constexpr int ScrollEnableCount = 4; // lines that fit

    Ref<ScrollView> StatScroll;

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnSkill() override;
};

/// One of the values that grow with the selected skill's level: now, and after the next training.
class UICharacterInfo_Skill_ActiveStat : public SelectedSkillView {
public:
    int StatIndex = 0;
    Ref<Image> Icon; // only the template's
    Ref<Label> StatName;
    Ref<Label> PreStatValue;
    Ref<Label> NextStatValue;
    Ref<GameObject> Window;
    Ref<GameObject> Next;
    Ref<GameObject> NextStat;

    void Reset();
    void SetEnable(bool enable);

protected:
    void AwakeImpl() override;
    void OnSkill() override;
    void UpdateInfo() override;

private:
    Task UpdateSkillStat();
    /// The pattern with the values of that level in place of its markers.
    String FillIn(const String& pattern, int level);
    String AskValue(const String& marker, int level, int rank);

    String _answer; // of the value service
};

/// The selected skill's name.
class UICharacterInfo_Skill_Button_ActiveSkill : public SelectedSkillButton {
public:
    Ref<Label> SkillName;

protected:
    void OnClickImpl() override;
    void UpdateInfo() override;
};
