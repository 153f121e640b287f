/*
 * Shows the end of a lost stage once the server has answered, and closes a repeat run that the
 * defeat has broken off.
 */
#include "game/battle/screens/results/UIBattleResultFailure.h"

#include "game/battle/messages/ResultMessages.h"
#include "game/battle/screens/results/UIBattleResultAutoNextPlay.h"
#include "game/battle/screens/results/UICommonBattleResultCharacterInfo.h"
#include "game/player/teams/Data_Team_Zovurari.h"
#include "game/ui/stack/OpenScreen.h"

void UIBattleResultFailure::OnFirstFrame() {
    // If the answer came before the first frame, ShowAnswer has already opened the window and it
    // must stay open.
    Window->SetActive(_answered);
}

Ref<GameObject> UIBattleResultFailure::GetBanner() const {
    return LoseText;
}

List<String> UIBattleResultFailure::GetCoveringScreens() const {
    return {WindowUIName::Battle_Staistics, WindowUIName::Battle_Result_AutoNextResult, WindowUIName::LobbyTradePopup};
}

bool UIBattleResultFailure::IsVictory() const {
    return false;
}

void UIBattleResultFailure::ShowAnswer(const Ref<Msg_BattleResultNetInfo>& answer) {
    Window->SetActive(true);
    EndRepeatRun();
    if (_clearedTowerStage) RestartButton->SetActive(false);
    BattleResultCharacterInfos->SetTeam(_battleTeam, answer->AcquiredZovurariExp, false);
    OfferHelpAfterDefeat();
}

void UIBattleResultFailure::EndRepeatRun() {
    // A defeat before any victory leaves no totals to sum up, so the run is just cleared.
    if (!RepeatRun::IsOn() || !RepeatRun::GetTotals()) return RepeatRun::End();
    // Stored before the popup opens, because the popup chooses its wording by it.
    RepeatRun::SetEnding(RepeatRun::Ending::Normal);
    OpenPopup(WindowUIName::Battle_Result_AutoNextResult); // which ends the run
}
