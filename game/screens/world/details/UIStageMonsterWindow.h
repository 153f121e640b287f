#pragma once

#include "game/ui/controls/SendButton.h"

class Data_Stage;
class Image;
class Label;

/// Knows its monster; a tap does nothing.
class UIStageMonster_Button_SkillInfo : public UIButtonBase {
public:
    void SetMonsterID(int monsterID);

private:
    int _monsterID = 0;
};

class UIStageMonsterInfo : public MessageListener {
public:
    Ref<Label> MonsterName;
    Ref<Label> MonsterLevel;
    Ref<Image> MonsterImage;
    Ref<UIStageMonster_Button_SkillInfo> SkillInfoButton;

    void Set(int id, int level);
};

/// A stage's boss and the other kinds of monster in it. It is opened with `Event_StageMonster_StageInfo`.
class UIStageMonsterWindow : public MessageListener {
public:
    Ref<UIStageMonsterInfo> BossInfo;
    List<Ref<UIStageMonsterInfo>> MonsterInfos;

    void SetInfo(const Ref<Data_Stage>& stage);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

class UIStageMonster_Button_Close : public SendButton<UIStageMonster_Button_Close, MessageID::Call_UI_Pop> {};
