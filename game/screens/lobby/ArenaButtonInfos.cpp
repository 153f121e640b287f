#include "game/screens/lobby/ArenaButtonInfos.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/ui/widgets/Pictures.h"

namespace {

Ref<Sprite> IconOf(int grade) {
    if (grade == 0) return nullptr;
    return ResourceLoad::GetIcon(
        GameUtil::GetContentIconName(Type_ContentResources::PvPGrade, GameUtil::PvPGradeToNumber(grade)));
}

} // namespace

void UILobbyArenaButtonInfo::SetUserData(const Ref<Data_User>& userData) {
    UpdateUserData(userData);
}

void UILobbyArenaButtonInfo::UpdateUserData(const Ref<Data_User>& userData) {
    const int grade = userData && userData->PvPData ? userData->PvPData->Grade : 0;
    ShowSprite(GradeIcon, IconOf(grade));
    GradePoint->GetGameObject()->SetActive(grade != 0);
    if (grade != 0) GradePoint->SetText(GameUtil::ToPvPRatingText(userData->PvPData->Rating));
}

void UILobby3vs3ArenaButtonInfo::SetUserData(const Ref<Data_User>& userData) {
    UpdateUserData(userData);
}

void UILobby3vs3ArenaButtonInfo::UpdateUserData(const Ref<Data_User>& userData) {
    ShowSprite(GradeIcon, IconOf(userData && userData->PvP3vs3Data ? userData->PvP3vs3Data->Grade : 0));
}
