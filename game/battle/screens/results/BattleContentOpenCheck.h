#pragma once

#include "engine/object/Ref.h"
#include "engine/object/String.h"
#include "game/core/Type_Navigation.h"

class Data_User;
class Table_Contents_enter_info;
class Table_Contents_open_info;

/// Whether a victory has opened a content, or leads into one of the guides for young accounts. Each is offered once.
class BattleContentOpenCheck : public Object {
public:
    static constexpr int AchievementAndMissionCheckStageID = 1011;

    // The account levels of the guides.
    static constexpr int Tutorial_StoryTutorialCheckLevel = 3;
    static constexpr int Tutorial_AccountCheckLevel = 5;
    static constexpr int Tutorial_Recruit = 6;
    static constexpr int Tutorial_Grind = 25;

    void Set(int stageID, bool levelUp, const Ref<Data_User>& userData);

    /// Whether there is anything to go to, and its name.
    bool IsTutorialPlay() const;
    String GetTutorialName() const;

    /// Leaves the battle for it. False when there is nothing.
    bool Move();

    /// Leaves it for later. A content is not offered again, though the first visit still introduces it. A guide is, at
    /// the next level-up.
    void Decline();

private:
    bool MayOffer() const;
    bool IsReached(const Ref<Table_Contents_open_info>& content) const;
    bool IsMissionGuideDue() const;
    bool IsLevelGuideDue(int level, int enterTutorial) const;
    Ref<Table_Contents_enter_info> FindGuide() const;

    void MoveToContent();
    void NoteContentAsShown();
    bool MoveToMissionGuide();
    bool MoveToLevelGuide();

    Ref<Table_Contents_open_info> _contentsOpenInfo;
    Ref<Data_User> _userData;
    int _stageID = 0;
    bool _levelUp = false;
};

/// Goes to the place, and there plays the tutorial of a row of `Table_Contents_enter_info`. False without that row.
bool GoToGuide(int rowID, Type_Navigation place);
