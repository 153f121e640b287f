#pragma once

#include "game/screens/characters/skills/SkillsTab.h"
#include "game/ui/base/PendingRequest.h"

// Raising the selected skill by one level.

class UICommonRewardSlot;
class UIMaterialImage;
class UIMaterialString;

/// Shows the price, and tells what is lacking before anything is sent. Hidden at the skill's last level.
class UICharacterInfo_Skill_Button_SkillTraining : public SelectedSkillButton {
public:
    Ref<GameObject> Ready; // only the template's
    Ref<UIMaterialString> GoldValue;
    Ref<UIMaterialImage> GoldButtonBack;

    /// The skill kits that the step from this level takes.
    static int NeedSkillMaxKitCount(int level, Type_Skill skilltype);

protected:
    void OnClickImpl() override;
    void UpdateInfo() override;

private:
    Ref<PendingRequest> _request = New<PendingRequest>();
};

class UICharacterInfo_Skill_NeedMaterial : public SelectedSkillView {
public:
    Ref<GameObject> Ready;
    Ref<GameObject> MaxLevel;
    Ref<GameObject> NeedMaterial2Window; // the kits, which only the higher levels take
    Ref<UICommonRewardSlot> NeedMaterial1_Icon;
    Ref<UIMaterialString> NeedMaterial1_Amount;
    Ref<UICommonRewardSlot> NeedMaterial2_Icon;
    Ref<UIMaterialString> NeedMaterial2_Amount;

protected:
    void UpdateInfo() override;
};

/// The popup for a skill that has just gained a level.
class UILabSkillTrainingComplete : public MessageListener {
public:
    Ref<Label> TMP_SkillLevel;
    Ref<Label> TMP_SkillName;
    Ref<Image> Image_SkillIcon;
    Ref<Button> Button_Close;
    Ref<Button> Button_Detail;

    void SetSkillInfo(const Ref<Data_Skill_Zovurari>& skill);
    void OnClickClose();
    /// Shows what the level has changed.
    void OnClickDetail();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    Ref<Data_Skill_Zovurari> _data;
};
