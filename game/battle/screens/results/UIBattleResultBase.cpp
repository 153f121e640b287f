/*
 * Carries the behaviour that result screens share: sounds, the banner's position, the report to
 * the server and an offer of help after a defeat. A derived screen names its banner and the popups
 * that cover it, and the messages about shown and hidden screens then move the banner away and
 * back. A refused report brings up the way out of the battle.
 */
#include "game/battle/screens/results/UIBattleResultBase.h"

#include "game/battle/screens/results/BattleContentOpenCheck.h"
#include "game/content/audio/Audio.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/player/TutorialDataManager.h"
#include "game/ui/dialogs/Dialogs.h"

using enum MessageID;

namespace {

// The banner is moved and not deactivated, so its active state remains for the derived screens to
// control.
constexpr Vector3 OutOfSight = {10000, 10000, 10000};

} // namespace

void UIBattleResultBase::AwakeImpl() {
    UIBase::AwakeImpl();
    // Must be read before the first move, since MoveBannerAway puts the banner back exactly here.
    _bannerPosition = GetBanner()->GetTransform()->GetLocalPosition();
    WayOut->SetActive(false);
}

void UIBattleResultBase::OnDestroyImpl() {
    UIBase::OnDestroyImpl();
    // Cuts off a jingle that is still playing when the screen goes.
    SendMessage(Call_Audio_StopAllFx);
}

void UIBattleResultBase::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_UI_Showed, Event_UI_Hidden});
}

void UIBattleResultBase::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != Event_UI_Showed && msgID != Event_UI_Hidden) return;
    if (GetCoveringScreens().Contains(data.As<String>())) MoveBannerAway(msgID == Event_UI_Showed);
}

void UIBattleResultBase::MoveBannerAway(bool away) {
    GetBanner()->GetTransform()->SetLocalPosition(away ? OutOfSight : _bannerPosition);
}

void UIBattleResultBase::PlayJingle(bool win) {
    SendMessage(Call_Audio_PlayFX, win ? Audio::ingame_effect_win : Audio::ingame_effect_lose);
    SendMessage(Call_Audio_PlayFX, win ? Audio::ingame_effect_result_win : Audio::ingame_effect_result_defeat);
}

void UIBattleResultBase::Report(const Ref<Network::Packet_Base>& packet, const Callback<void()>& onAnswer) {
    _report->Send(packet, onAnswer, {this, &UIBattleResultBase::OnReportRefused});
}

void UIBattleResultBase::OnReportRefused() {
    WayOut->SetActive(true);
}

void UIBattleResultBase::OfferHelpAfterDefeat() {
    const Ref<TutorialDataManager> tutorials = TutorialDataManager::Instance();
    if (tutorials->IsCompleteEnterTutorial(ID_EnterTutorial::LobbyToPotion)) return;
    // Recorded before the dialog opens, so declining uses up the offer as well.
    tutorials->SetEnterTutorial(ID_EnterTutorial::LobbyToPotion);
    ShowYesNoDialog(TextManager::GetText("stage_fail_popup_msg"), {this, &UIBattleResultBase::GoToHelp});
}

// Runs when the player accepts. Whoever has already done the Potion tutorial is led to the
// management screen; for others it is recorded now and the guide starts from the lobby.
void UIBattleResultBase::GoToHelp() {
    const Ref<TutorialDataManager> tutorials = TutorialDataManager::Instance();
    if (tutorials->IsCompleteEnterTutorial(ID_EnterTutorial::Potion)) {
        GoToGuide(ID_EnterTutorial::LobbyToPotion2, Type_Navigation::SorvelManagement);
        return;
    }
    tutorials->SetEnterTutorial(ID_EnterTutorial::Potion);
    GoToGuide(ID_EnterTutorial::LobbyToPotion, Type_Navigation::Lobby);
}
