/*
 * Shows the player's arena grade on the lobby's buttons, and the rating as well on one of them.
 * First and later user data take the same path through UpdateUserData. A missing user or missing
 * arena data counts as grade 0.
 */
#include "game/screens/lobby/ArenaButtonInfos.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/arena/ArenaPart.h"
#include "game/core/GameUtil.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/ui/widgets/Pictures.h"

namespace {

// Grade 0 empties the icon instead of asking for a grade picture.
void ShowGrade(const Ref<Image>& icon, int grade) {
    if (grade == 0) ShowSprite(icon, nullptr);
    else ArenaViews::ShowGradeIcon(icon, grade);
}

} // namespace

void UILobbyArenaButtonInfo::SetUserData(const Ref<Data_User>& userData) {
    UpdateUserData(userData);
}

void UILobbyArenaButtonInfo::UpdateUserData(const Ref<Data_User>& userData) {
    const int grade = userData && userData->PvPData ? userData->PvPData->Grade : 0;
    ShowGrade(GradeIcon, grade);
    GradePoint->GetGameObject()->SetActive(grade != 0);
    // The grade can only differ from 0 if both the user and the arena data exist, so neither is
    // checked again.
    if (grade != 0) GradePoint->SetText(GameUtil::ToPvPRatingText(userData->PvPData->Rating));
}

void UILobby3vs3ArenaButtonInfo::SetUserData(const Ref<Data_User>& userData) {
    UpdateUserData(userData);
}

void UILobby3vs3ArenaButtonInfo::UpdateUserData(const Ref<Data_User>& userData) {
    ShowGrade(GradeIcon, userData && userData->PvP3vs3Data ? userData->PvP3vs3Data->Grade : 0);
}
