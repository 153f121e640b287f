#pragma once

#include "game/battle/screens/directions/UIBattleLoading.h"

class Table_Story_low;

/// The cover of a stage battle. For a battle of the story it also puts the team and the stage together.
class UIBattleStageLoading : public UIBattlePictureLoading {
public:
    static constexpr char LoadingImageName[] = "loading_00"; // and a number from 1

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    Task Load(Any ready) override;

private:
    void Lift();
    void StartStoryBattle(const Ref<Table_Story_low>& episode);
};
