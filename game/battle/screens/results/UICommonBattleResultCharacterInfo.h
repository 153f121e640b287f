#pragma once

#include "game/core/bus/MessageListener.h"

class Data_Team_Characters;
class Label;
class Msg_BattleResultPreInfos;
class UICommonSDImage;
class UIProgressBarBase;

/// One member of the team on a result screen: its figure, and its level growing by what the battle has brought.
class UICommonBattleResultCharacterInfo : public MessageListener {
public:
    int Index = 0;
    Ref<Label> Level;
    Ref<Label> ExpInfo;
    Ref<UIProgressBarBase> ExpBar;
    Ref<UICommonSDImage> CharacterImage;
    Ref<GameObject> Megaphone; // over the one who speaks
    Ref<GameObject> LevelUpFx1;
    Ref<GameObject> LevelUpFx2;

    /// `level` and `expRate` are those after the battle.
    void Set(int id, int level, int acquiredExp, const String& sdResourceName, const String& sdSubResourceName1,
             const String& sdSubResourceName2, float expRate, bool win);
    void SetBlank();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    /// False when nothing is known of the character before the battle.
    bool ShowGrowth();

    int _zovurariID = 0;
    Ref<Msg_BattleResultPreInfos> _preInfos;
};

/// The cards of a team. A position without a card is passed over.
class UICommonBattleResultCharacterInfos : public Component {
public:
    List<Ref<UICommonBattleResultCharacterInfo>> CharacterInfos;

    void SetTeam(const Ref<Data_Team_Characters>& team, int acquiredExp, bool win);
    void Set(int index, int id, int level, int acquiredExp, const String& sdResourceName,
             const String& sdSubResourceName1, const String& sdSubResourceName2, float expRate, bool win);
    void SetBlank(int index);
};
