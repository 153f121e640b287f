/*
 * Shows the opponents an arena offers and turns clicks on them into fights or quick games. A slot
 * stores no opponent: it looks one up by its index in the player's standing each time, so a packet
 * or a language change only has to trigger a redraw. Buttons send a click message that carries
 * their slot's index, and the slot with the same index acts on it, opening the ready popup or
 * requesting a quick game. The flag _pvp3vs3 picks the standing, packets and messages of one arena
 * or the other.
 */
#include "game/screens/arena/EnemySlots.h"

#include "engine/ui/Image.h"
#include "game/battle/arena/ArenaEntry.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/core/messages/BattleSetUpMessages.h"
#include "game/net/packets/PvPPackets.h"
#include "game/player/Data_User.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/screens/arena/UIPvPUserInfo.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

namespace {

constexpr float IllustFadeSeconds = 0.1f;

// Data that holds no packet gives a null here, so other messages count as bringing nothing. Each
// arena has its own list, which keeps its slots from redrawing on the other's answers.
bool BringsEnemies(const Any& data, bool pvp3vs3) {
    using enum Network::PacketID;
    const auto packet = data.As<Network::Packet_Base>();
    const auto ids = pvp3vs3 ? List<Network::PacketID>{GroupArenaUser, GroupArenaEnemies, GroupArenaTeams}
                             : List<Network::PacketID>{PvP_User, PvP_Enemies, PvP_Teams, PvP_Quick};
    return packet && ids.Contains(packet->PacketID);
}

} // namespace

void ArenaEnemySlot::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({_pvp3vs3 ? Event_PvP3vs3_Click_Fight : Event_PvP_Click_Fight, Response_Net_Packet,
                 Event_TextManager_ChangedLanguage});
}

void ArenaEnemySlot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    // This comes before the click check because it needs no index: every slot redraws, whichever
    // opponent has changed.
    if (msgID == Event_TextManager_ChangedLanguage || BringsEnemies(data, _pvp3vs3)) return UpdateOpponentSlot();
    const bool isFight = msgID == Event_PvP_Click_Fight || msgID == Event_PvP3vs3_Click_Fight;
    // All slots hear the same click. Data without an int equals no index, and a slot without an
    // opponent ignores the click, so OpenReadyScreen can count on GetEnemy giving one.
    if (isFight && data.As<int>() == Index && GetEnemy()) OpenReadyScreen();
}

void ArenaEnemySlot::Init() {
    // Hidden until UpdateOpponentSlot finds an opponent.
    Window->SetActive(false);
}

Ref<Data_PvPEnemy> ArenaEnemySlot::GetEnemy() const {
    const auto standing = ArenaTeams::GetStanding(_userData, _pvp3vs3);
    return standing && standing->Enemies.HasIndex(Index) ? standing->Enemies[Index] : nullptr;
}

// Hides the slot again when the opponent at its index is gone; the parts inside then keep their
// old contents unseen.
void ArenaEnemySlot::UpdateOpponentSlot() {
    const Ref<Data_PvPEnemy> enemy = GetEnemy();
    Window->SetActive(bool(enemy));
    if (!enemy) return;
    ArenaViews::ShowGradeIcon(RankGradeIcon, enemy->Grade);
    ShowEnemy(enemy);
}

void ArenaEnemySlot::ShowIllust(const String& resourceKey) {
    // Redraws come with many packets, so a picture already shown is neither loaded nor faded in
    // again. If the image has no sprite, the same key is tried once more.
    if (Illust->Sprite && resourceKey == _illustKey) return;
    _illustKey = resourceKey;
    ShowSprite(Illust, resourceKey.IsEmpty() ? nullptr : ResourceLoad::GetCharacterIllustImage(resourceKey));
    GameUtil::DoFadeInOut(Illust, IllustFadeSeconds);
}

// The popup gets the opponent together with the player's own arena data, in the field that belongs
// to this arena.
void ArenaEnemySlot::OpenReadyScreen() {
    const auto sides = New<Msg_ReadyPvP_Set>();
    sides->EnemyData = GetEnemy();
    if (_pvp3vs3) {
        sides->AllyData_3vs3 = _userData->PvP3vs3Data;
        OpenPopup(WindowUIName::ReadyPvP3vs3, {{Call_PvP3vs3_Ready_SetPvPData, sides}}, Timing::AtOnce);
    } else {
        sides->AllyData = _userData->PvPData;
        OpenPopup(WindowUIName::ReadyPvP, {{Call_ReadyPvP_SetPvPData, sides}}, Timing::AtOnce);
    }
}

void UIPvPEnemySlot::AddMessageListener() {
    ArenaEnemySlot::AddMessageListener();
    AddListener(Event_PvP_Click_Sweep);
}

void UIPvPEnemySlot::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    ArenaEnemySlot::OnMessage(msgID, sender, data);
    if (msgID == Event_PvP_Click_Sweep && data.As<int>() == Index && GetEnemy()) PlayQuickGame();
}

void UIPvPEnemySlot::ShowEnemy(const Ref<Data_PvPEnemy>& enemy) {
    // An opponent without a main team counts as power 0.
    const int power = enemy->MainTeam() ? enemy->MainTeam()->Power : 0;
    ShowIllust(enemy->LeaderResourceKey());
    PvPUserInfo->Set(enemy->Name, enemy->GuildName, enemy->Level, power, enemy->Grade, enemy->Rating);

    const int ownPower = ArenaTeams::SumPower(ArenaTeams::OfPlayer(_userData->PvPData));
    const bool isWalkover = GameUtil::GetSweepCheckPower(ownPower) >= power;
    // Exactly one of the two buttons shows. An opponent whose power equals the result of
    // GetSweepCheckPower still counts as a walkover.
    SweepButton->SetActive(isWalkover);
    FightButton->SetActive(!isWalkover);
}

void UIPvPEnemySlot::PlayQuickGame() {
    // The ticket check comes first, so a refusal neither locks the input nor opens the result
    // screen.
    if (!ArenaEntry::CheckTicket(_userData, false)) return;
    const auto packet = New<Network::Packet_PvP_Quick>();
    packet->Request->enemy_id = GetEnemy()->UserID;
    SendMessageImmediate(Call_InputEvent_Lock);

    // The request waits for the screen, or a quick answer would find nobody to show it.
    OpenScreen(WindowUIName::PvPBattle_Result_Success, {{Request_Net_Packet, packet}});
}

// The argument goes unused, as the slot reads its opponent through GetEnemy. The group slots
// redraw here and in UpdateUserData as well as on packets.
void UIPvP3vs3EnemySlot::SetUserData(const Ref<Data_User>&) {
    UpdateOpponentSlot();
}

void UIPvP3vs3EnemySlot::UpdateUserData(const Ref<Data_User>&) {
    UpdateOpponentSlot();
}

// Unlike the slot for one team, this takes the profile picture and the opponent's power as a
// whole, not the main team's.
void UIPvP3vs3EnemySlot::ShowEnemy(const Ref<Data_PvPEnemy>& enemy) {
    ShowIllust(enemy->ProfileResourceKey());
    PvPUserInfo->Set(enemy->Name, enemy->GuildName, enemy->Level, enemy->Power(), enemy->Grade, enemy->Rating);
}

void ArenaEnemyButton::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    Disable->SetActive(false);
}

void ArenaEnemyButton::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Response_Net_Packet);
}

// Every message that it hears may have changed the opponents.
void ArenaEnemyButton::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    UpdateState();
}

void ArenaEnemyButton::UpdateState() {
    // Without an opponent the grey cover stays as it was.
    if (const auto enemy = Slot->GetEnemy()) Disable->SetActive(!enemy->IsEnable());
}

void ArenaEnemyButton::Choose(MessageID click) {
    using Place = GameAnalyticsManager::Progression03;
    // The greyed button can still receive clicks, so they are stopped here.
    if (Disable->IsActive()) return;
    const List<Place> places = {Place::LeftEnemy, Place::CenterEnemy, Place::RightEnemy};
    // Index 0 is left, 1 is center and 2 is right. Any other index leaves the place noted before,
    // but the click is still sent.
    if (places.HasIndex(Slot->Index)) GameAnalyticsManager::Instance()->PvPEnemy = places[Slot->Index];
    SendMessageImmediate(click, Slot->Index);
}

void UIPvPEnemySlot_Button_FightButton::OnClickImpl() {
    Choose(Event_PvP_Click_Fight);
}

void UIPvPEnemySlot_Button_SweepButton::OnClickImpl() {
    Choose(Event_PvP_Click_Sweep);
}

// Goes around Choose, since a click may reach the slot only when the player's teams are ready;
// otherwise a dialog tells the player.
void UIPvP3vs3EnemySlot_Button_Fight::OnClickImpl() {
    if (Disable->IsActive()) return;
    if (_userData->PvP3vs3Data->IsBattleReady()) SendMessageImmediate(Event_PvP3vs3_Click_Fight, Slot->Index);
    else ShowOKDialog(TextManager::GetText("ui_pvp_guide_notice"));
}
