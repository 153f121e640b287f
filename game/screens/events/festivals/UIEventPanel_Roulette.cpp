/*
 * Runs the roulette: it pays with event points, plays one spin for each prize drawn and shows the
 * rewards at the end. The server's answer to Spin brings the prize ids and rewards to BeginRun,
 * which locks input and starts the animator. OnFrame then steps _curIndex through the ids with a
 * pause between spins, until EndRun unlocks input. SetTargetSlot lays out the slots for the
 * current id, so the wheel only displays a result that is already settled.
 */
#include "game/screens/events/festivals/UIEventPanel_Roulette.h"

#include "engine/anim/Animator.h"
#include "engine/math/Random.h"
#include "engine/task/Time.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/TextManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/net/packets/GachaPackets.h"
#include "game/player/Data_User.h"
#include "game/tables/EventTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

// Index from 0 of the slot that receives the won prize; SlotList must reach at least this far.
constexpr int WinningSlot = 7;
constexpr float SecondsBetweenSpins = 0.5f;
constexpr float SecondsOfSlotMove = 0.25f;

void ShowPrize(const Ref<UIEventPanel_Roulette_Slot>& slot, const Ref<Table_Random_box>& prize) {
    slot->SetSlot(prize->goods_type, prize->goods_id, prize->goods_count);
}

} // namespace

void UIEventPanel_Roulette_Slot::SetSlot(int curType, int id, int count) {
    Slot->Set(curType, id, count);
    Slot->SetEnableBack(true);
}

void UIEventPanel_Roulette_Slot::SetIndex(int index) {
    _index = index;
}

void UIEventPanel_Roulette_Slot::MoveSlot(float duration, int count) {
    // Ends a move still under way, so that two tweens do not pull at the same slot.
    _tween.Stop();
    // `duration` is a distance here: 150 with a count of 2 gives an x of 300. The time is fixed by
    // SecondsOfSlotMove.
    _tween = Tween::MoveLocalX(GetTransform(), count * duration, SecondsOfSlotMove);
}

void UIEventPanel_Roulette::AwakeImpl() {
    UIEventPanelBase::AwakeImpl();
    Button_Single->Clicked.Add(this, &UIEventPanel_Roulette::OnClickSingle);
    Button_Multy->Clicked.Add(this, &UIEventPanel_Roulette::OnClickMulty);
    _tableRandom = Table_Manager::Instance()->GetDataList<Table_Random_box>();
    // Fills the slots before the first spin, with no prize marked as won.
    SetRandomSlotList(false, 0);
}

void UIEventPanel_Roulette::OnDestroyImpl() {
    UIEventPanelBase::OnDestroyImpl();
    // The index is valid only in the middle of a run. EndRun can then no longer come, so the input
    // lock has to be released here.
    if (_listID.HasIndex(_curIndex)) SendMessage(Call_InputEvent_Unlock);
}

void UIEventPanel_Roulette::SetUserDataPanel(const Ref<Data_User>& userData) {
    UIEventPanelBase::SetUserDataPanel(userData);
    SetPointInfo();
}

// `isRandom` says that there is a won prize, whose id is `id`; when false, the id is ignored and
// the whole table serves as filler.
void UIEventPanel_Roulette::SetRandomSlotList(bool isRandom, int id) {
    const auto isWon = [&](const Ref<Table_Random_box>& row) { return isRandom && row->id == id; };
    // The won prize is kept out of the filler, so it shows up in the winning slot alone.
    const auto decoys = _tableRandom.FindAll(std::not_fn(isWon));
    List<Ref<Table_Random_box>> undrawn;
    for (int index = 0; index < SlotList.Count() && !decoys.IsEmpty(); ++index) {
        // Prizes are drawn without repeats until the pool is empty: 5 fillers for 12 slots are
        // dealt out twice in full and then in part. The copy keeps RemoveAt from emptying
        // `decoys`.
        if (undrawn.IsEmpty()) undrawn = decoys.Copy(); // a short table comes round again
        const int drawn = Random::Range(0, undrawn.Count());
        ShowPrize(SlotList[index], undrawn[drawn]);
        SlotList[index]->SetIndex(index);
        undrawn.RemoveAt(drawn);
    }
    // Comes after the loop, because it replaces the filler that was put in this slot.
    if (const auto won = _tableRandom.Find(isWon)) ShowPrize(SlotList[WinningSlot], won);
}

void UIEventPanel_Roulette::SetTargetSlot() {
    if (_listID.HasIndex(_curIndex)) SetRandomSlotList(true, _listID[_curIndex]);
}

void UIEventPanel_Roulette::SetPointInfo() {
    const auto text = &TextManager::GetText;
    TMP_DailyPoint->SetText(
        Format("{0}{1:N0}/{2:N0}", text("ui_random_box_string_1"), _userData->EventDailyPoint, _dailyMaxPoint));
    TMP_HasPoint->SetText(Format("{0}{1:N0}P", text("ui_random_box_string_2"), _userData->EventPoint));
    TMP_DailyPvEPoint->SetText(Format(text("ui_random_box_string_5"), _pvePoint));
    TMP_NormalPvEPoint->SetText(Format(text("ui_random_box_string_4"), _pvePoint));
    TMP_PvPPoint->SetText(Format(text("ui_random_box_string_6"), _pvpPoint));
    ShowCost(GameDefine::Event_SpineMinCost, TMP_SingleCost, SingleDisable, Button_Single);
    ShowCost(_multyCost, TMP_MultyCost, MultyDisable, Button_Multy);
}

// The same comparison drives colour, cover and button, so a price in red always goes with a button
// that cannot be pressed.
void UIEventPanel_Roulette::ShowCost(int cost, const Ref<Label>& label, const Ref<GameObject>& cover,
                                     const Ref<Button>& button) {
    const bool canPay = _userData->EventPoint >= cost;
    label->SetText(Format("{0:N0}P", cost));
    label->SetColor(canPay ? Color_Ori : Color::Red);
    cover->SetActive(!canPay);
    button->SetEnabled(canPay);
}

void UIEventPanel_Roulette::OnClickSingle() {
    Spin(SingleCount);
}

void UIEventPanel_Roulette::OnClickMulty() {
    Spin(MultiCount);
}

void UIEventPanel_Roulette::Spin(int count) {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    const auto packet = New<Network::Packet_GachaPoint>();
    packet->Request->count = count;
    // The callback holds the packet, since the response is read from that same object when it
    // arrives.
    _request->Send(packet,
                   {this, [this, packet] { BeginRun(packet->Response->point_gacha_ids, packet->Response->rewards); }});
}

void UIEventPanel_Roulette::BeginRun(const List<int>& ids, const List<Ref<Network::RewardInfo>>& rewards) {
    _listID = ids;
    _listREward = rewards;
    // Has to be reset before the first frame of the run, as OnFrame and SetTargetSlot both look up
    // the id by it.
    _curIndex = 0;
    // With no ids there is nothing to animate, so the rewards are shown at once.
    if (ids.IsEmpty()) return EndRun();
    Ani_Slot->SetEnabled(true);
    Ani_Slot->Restart();
    SendMessageImmediate(Call_InputEvent_Lock);
}

void UIEventPanel_Roulette::OnFrame() {
    // While waiting, the finished animation is not looked at again; otherwise its end would be
    // counted in every frame.
    if (_isDelay) {
        _deltaTime += Time::GetDelta(Clock::Game);
        if (_deltaTime < SecondsBetweenSpins) return;
        _deltaTime = 0;
        _isDelay = false;
        return Ani_Slot->Restart();
    }
    // Outside a run the animator is disabled, which makes this the idle exit too.
    if (!Ani_Slot->IsEnabled() || Ani_Slot->GetNormalizedTime() < 1) return;
    // Counts the finished spin. With 3 ids the index goes to 1 and 2, each followed by a pause,
    // and then to 3, which is out of range and ends the run.
    _isDelay = _listID.HasIndex(++_curIndex);
    if (!_isDelay) EndRun();
}

void UIEventPanel_Roulette::EndRun() {
    // Stops OnFrame from seeing the finished animation again and ending the run twice.
    Ani_Slot->SetEnabled(false);
    SetPointInfo();
    // Input is released before the rewards appear, so that their window does not open under the
    // lock.
    SendMessageImmediate(Call_InputEvent_Unlock);
    ShowRewards(_listREward, true, Timing::AtOnce);
}

void UIEVentPanel_Roulette_Production::SetSlotItem() {
    // Must happen while _curIndex still points at the running spin; once the run is over,
    // SetTargetSlot changes nothing.
    Roulette->SetTargetSlot();
}

void UIEVentPanel_Roulette_Production::BeginAnimation() {
    MessageManager::SendMessage(Call_Audio_PlayFX, Audio::ui_effect_roulette_start);
}

void UIEVentPanel_Roulette_Production::SelectedItem() {
    MessageManager::SendMessage(Call_Audio_PlayFX, Audio::ui_effect_roulette_select);
}
