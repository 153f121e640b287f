/*
 * Declares the list that lays out one world's stages for one difficulty at a time, driven by the
 * lobby's messages.
 */
#pragma once

#include "game/core/GameTypes.h"
#include "game/ui/lists/UIListHorizontal.h"
#include "game/ui/navigation/UIStage_List_WorldInfo.h"

class Label;
class Table_Stage;
class UIStage_List_Item_StageInfo;
class UIStage_Tutorial;

/// The stages of one world and one difficulty, as a path that zigzags to the right.
class UIStage_List : public UIListHorizontal {
public:
    using WorldInfo = UIStage_List_WorldInfo;

    /// The world whose first difficulty is not announced.
    static constexpr int BeginnerLevelOpenSkipWorldID = 1;
    // Slot positions in the list's own coordinates. The Halloween world replaces the horizontal
    // start and step.
    static constexpr float SlotStart_X = 235;
    static constexpr float SlotStart_Y = -260;
    static constexpr float SlotSpace_X = 220;
    static constexpr float SlotSpace_Y = -20;
    static constexpr int ListLine = 1;

    // Shown in place of a world's path for the tutorial stage, and hidden again when a world is
    // entered.
    Ref<UIStage_Tutorial> Tutorial;
    Ref<Label> TMP_WorldName;

    // Works on the rows of the world last entered; worldID does not load others, so it has to name
    // that same world.
    void ApplyFilter(int worldID, Type_Stage type);
    // Needs a world to have been entered, as it reads _worldInfo unchecked.
    void SetWorldName();
    void CreateSlots(int worldID, const List<Ref<UIStage_List_Item_StageInfo>>& infoList);

protected:
    void AwakeImpl() override;
    void OnFirstFrame() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void UpdatePos(const Ref<Transform>& updateTransform, int index) override;

private:
    void EnterWorld(const Ref<WorldInfo>& world);
    void ShowTutorial(const Ref<Table_Stage>& stage);
    void AnnounceDifficulty(int worldID, Type_Stage type);
    Task LiftCurtain();

    // Sorted by id and kept between filter changes.
    List<Ref<Table_Stage>> _listStage; // of all difficulties
    // Null until the first world is entered.
    Ref<WorldInfo> _worldInfo;
    Type_Stage _curFilter = Type_Stage::Beginner;
};
