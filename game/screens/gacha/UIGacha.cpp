/*
 * Runs one gacha draw from the button to the reward popup. RequestGacha keeps the packet it sends
 * in _request, which blocks a second draw until OnAnswer or OnError lets it go. An answer leads to
 * Present, which hides UI, fades the music and locks the back key; Reveal then shows the
 * characters, and ShowRewards opens the reward popup and undoes those three steps. While UI is
 * inactive, RequestGacha refuses, so the presentation is guarded as well. Call_Gacha_Force enters
 * at Present, without a request.
 */
#include "game/screens/gacha/UIGacha.h"

#include "engine/anim/Tween.h"
#include "engine/device/Device.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/core/UIStateInfoManager.h"
#include "game/core/messages/CharacterMessages.h"
#include "game/net/ErrorCode.h"
#include "game/net/NetworkController.h"
#include "game/net/packets/GachaPackets.h"
#include "game/screens/gacha/Gacha.h"
#include "game/screens/gacha/UICommonGachaCharacterProduction.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/GachaTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;
using namespace Network;

namespace {

using CharInfo = UICommonGachaCharacterProduction::CharInfo;
using Saved = SaveManager::Key;
using State = UIStateInfoManager::Key;

constexpr float MusicFadeSeconds = 0.5f;
constexpr int MostReviewChances = 3;

/// An HTTP status is not noted in the packet, but this one has ended the session.
int CodeOf(const Ref<Packet_Base>& packet) {
    // Both conditions are needed: a code of 0 or below is passed on as it is, even when the
    // credentials are empty.
    const bool isLoggedOut = packet->ResponseCode > 0 && NetworkController::Credential().IsEmpty();
    return isLoggedOut ? ErrorCode::kUnauthorized : packet->ResponseCode;
}

} // namespace

void UIGacha::OnDestroyImpl() {
    UIBase::OnDestroyImpl();
    // A paid draw has switched the error popup off. If the window goes while the request is still
    // out, it can no longer do so in EndRequest, so the popup is switched on here.
    if (_request) SendMessageImmediate(Call_Net_Error_PopupEnable, true);
}

void UIGacha::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Event_Gacha_Single, Call_Tutorial_PlayGacha, Event_Gacha_Multy, Event_Gacha_Free, Response_Net_Packet,
                 Response_Net_Error, Event_InfoUpdate_Zovuraris, Call_Gacha_Force, Event_UI_Hide});
}

void UIGacha::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Gacha_Single:
    case Call_Tutorial_PlayGacha: return RequestGacha(data.To<int>(), Type_Gacha::Single);
    case Event_Gacha_Multy: return RequestGacha(data.To<int>(), Type_Gacha::Multi);
    case Event_Gacha_Free: return RequestGacha(data.To<int>(), Type_Gacha::Free);
    case Response_Net_Packet: return OnAnswer(data.As<Packet_Base>());
    case Response_Net_Error: return OnError(data.As<Packet_Base>());
    case Event_InfoUpdate_Zovuraris:
        // Reveal tells new characters from repeats by this list; each update replaces the one
        // before.
        if (const auto update = data.As<Msg_ZovurariInfos>()) _newZovuraris = update->NewZovuraris;
        break;
    case Call_Gacha_Force: return Present(data.As<List<int>>(), true);
    case Event_UI_Hide:
        // The exchange stands behind the &&, so the flag is cleared only when the reward popup
        // itself hides. One draw thus counts as one chance at most, however many top characters it
        // held.
        if (data.As<String>() == WindowUIName::GachaReward && std::exchange(_isEvaluation, false)) CountReviewChance();
        break;
    default: break;
    }
}

void UIGacha::SetGachaProduction(const Ref<Gacha>& gacha) {
    TestGacha = gacha;
}

// The request

void UIGacha::RequestGacha(int id, Type_Gacha type) {
    if (_request || !UI->IsActive()) return;
    const int count = type == Type_Gacha::Multi ? 10 : 1;
    if (type == Type_Gacha::Free) {
        _request = New<Packet_GachaFree>(id);
    } else {
        const auto draw = New<Packet_Gacha>(id);
        draw->Request->count = count;
        _request = draw;
        // Only for a paid draw, whose failures OnError words itself. A free draw leaves the popup
        // on, and OnError adds nothing to it.
        SendMessageImmediate(Call_Net_Error_PopupEnable, false);
    }

    SendMessageImmediate(Event_Gacha_Request, id);
    // OnError reads this id back to look up the gacha when the money does not suffice.
    UIStateInfoManager::SetInfo(State::GachaID, id);
    UIStateInfoManager::SetInfo(State::GachaCount, count);
    SendMessage(Request_Net_Packet, _request);
}

// The diamond exchange sends draws of its own, which are presented here too.
void UIGacha::OnAnswer(const Ref<Packet_Base>& packet) {
    EndRequest(packet);
    if (const auto draw = packet.As<Packet_Gacha>()) ResponseGachaPachet(draw->Response->gacha_hero_ids);
    if (const auto draw = packet.As<Packet_GachaFree>()) ResponseGachaPachet(draw->Response->gacha_hero_ids);
}

void UIGacha::OnError(const Ref<Packet_Base>& packet) {
    // Must be read before EndRequest, which clears _request and would make the comparison fail.
    const bool isOwnPaidDraw = packet == _request && packet.As<Packet_Gacha>();
    EndRequest(packet);
    if (!isOwnPaidDraw) return;

    const int code = CodeOf(packet);
    if (code != ErrorCode::kNotEnoughCash)
        return ErrorCode::ShowDialog(code, packet->Error.IsEmpty() ? ErrorCode::GetText(code) : packet->Error);
    const int id = UIStateInfoManager::GetInfo(State::GachaID).As<int>().value_or(0);
    // The row only proves that the stored id belongs to a gacha; nothing of it goes into the text.
    // With no id stored, 0 is looked up.
    if (Table_Manager::Instance()->GetData<Table_Gacha_basic>(id)) ShowToast(TextManager::GetText("ui_popup_lackdia"));
}

void UIGacha::EndRequest(const Ref<Packet_Base>& packet) {
    // Only the very packet that was sent frees the window; the answer to another one leaves the
    // draw waiting.
    if (packet == _request) _request = nullptr;
    SendMessageImmediate(Call_Net_Error_PopupEnable, true);
}

void UIGacha::ResponseGachaPachet(const List<int>& gacha_hero_ids) {
    // An empty draw stops here, so neither the presentation nor the Packet_Gachas request follows.
    if (gacha_hero_ids.IsEmpty()) return;
    Present(gacha_hero_ids.Copy(), false);
    SendMessage(Request_Net_Packet, New<Packet_Gachas>());
}

// The presentation

void UIGacha::Present(const List<int>& ids, bool allNew) {
    // Call_Gacha_Force comes straight here, so the list is checked again. Past this line the
    // window is hidden and the back key locked, and it takes the whole way to ShowRewards to undo
    // that.
    if (ids.IsEmpty()) return;
    UI->SetActive(false);
    SendMessage(Call_Audio_BGMFadeOut, MusicFadeSeconds);
    SendMessage(Call_InputEvent_BackKey_Lock);

    // The news of the characters comes a frame behind the answer.
    const Callback<void()> reveal(this, [=, this] { Reveal(ids, allNew); });
    // With a production, PlayProduction is handed the reveal; without one, the reveal waits as
    // long as the music fades.
    if (TestGacha) TestGacha->PlayProduction(ids, reveal);
    else After(this, MusicFadeSeconds, Clock::Real, reveal);
}

void UIGacha::Reveal(const List<int>& ids, bool allNew) {
    List<Ref<CharInfo>> toReveal; // whose marks the reveal takes off
    List<Ref<CharInfo>> drawn;
    for (const int id : ids) {
        const auto character = Table_Manager::Instance()->GetData<Table_Character>(id);
        // An id without a table row is dropped, so fewer characters may be shown than ids came in.
        if (!character) continue;
        // The list holds only the characters before this one, so the first of two equal draws can
        // be new and the second cannot. Ids 7, 9, 7 with only 7 in _newZovuraris give new, not
        // new, not new. A forced presentation marks them all as new.
        const bool isRepeat = drawn.Exists([&](const Ref<CharInfo>& info) { return info->CharTable == character; });
        const bool isNew = allNew || (_newZovuraris.Contains(id) && !isRepeat);
        // Two objects with the same content, not one shared: the reveal changes its own, while the
        // reward popup still needs IsNew from the other.
        toReveal.Add(New<CharInfo>(character, isNew));
        drawn.Add(New<CharInfo>(character, isNew));
        if (isNew && character->grade >= Gacha::TopGrade && MayAskForReview()) _isEvaluation = true;
    }

    GachaReward->GetGameObject()->SetActive(true);
    GachaReward->Set(toReveal, {this, [=, this] { ShowRewards(drawn); }}, true);
}

// The characters must be the List<Ref<CharInfo>> that Reveal built, for UIGachaReward::OnMessage
// unpacks exactly that type.
void UIGacha::ShowRewards(const Any& characters) {
    SendMessage(Call_Audio_BGMFadeIn, MusicFadeSeconds);
    OpenPopup(WindowUIName::GachaReward, {{Event_Gacha_Reward, characters}, {Call_InputEvent_BackKey_Unlock}},
              Timing::AtOnce);
    UI->SetActive(true);
}

bool UIGacha::MayAskForReview() const {
    // With a count of 2 one chance is left, with 3 none. Either of the other two values, once it
    // is not 0, refuses as well.
    return SaveManager::GetInt(Saved::EvaluationCount) < MostReviewChances &&
           SaveManager::GetInt(Saved::EvaluationComplete) == 0 &&
           SaveManager::GetInt(Saved::EvaluationDayComplete) == 0;
}

void UIGacha::CountReviewChance() {
    SaveManager::SetInt(Saved::EvaluationCount, SaveManager::GetInt(Saved::EvaluationCount) + 1);
    // While this is 1, MayAskForReview refuses. The chance is used up on a desktop too, although
    // no popup opens there.
    SaveManager::SetInt(Saved::EvaluationDayComplete, 1);
    if (Device::IsMobile()) OpenPopup(WindowUIName::Evaluation); // a desktop has no store
}
