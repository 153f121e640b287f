/*
 * Feeds potions in two stages: each one goes out as a local packet, whose answer brings the toasts
 * and effects, and the number fed goes to the server later as one request. Both stages share
 * `_levelUpRequest`, which holds back the next step until an answer or another character comes.
 * Lifting the finger, choosing another potion or changing the character sends what is pending.
 */
#include "game/screens/characters/info/UICharacterInfo_Level.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameUtil.h"
#include "game/core/TextManager.h"
#include "game/net/packets/HeroPackets.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/dialogs/Dialogs.h"

using enum MessageID;
using Network::Packet_HeroConsumable;

namespace {

// The toasts of one potion follow each other.
constexpr float LevelUpToastDelay = 0.2f;
// One potion can raise three toasts: the experience at once, the new level after 0.2 s and the
// maximum after 0.4 s.
constexpr float MaxLevelToastDelay = 0.4f;

// Serves both stages: the quantity is 1 for the device and the whole count for the server.
Ref<Packet_HeroConsumable> Feeding(int characterID, int itemID, int quantity) {
    const auto potions = New<Network::ItemInfo>();
    potions->item_id = itemID;
    potions->quantity = quantity;
    const auto packet = New<Packet_HeroConsumable>(characterID);
    packet->Request->items.Add(potions);
    return packet;
}

} // namespace

void UICharacterInfo_Level::AddMessageListener() {
    CharacterView::AddMessageListener();
    AddListener({Event_CharacterInfo_Level_Press_LevelUp, Event_CharacterInfo_Level_Release_LevelUp,
                 Response_LocalNet_Packet, Response_Net_Packet, Response_Net_Error});
}

void UICharacterInfo_Level::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    CharacterView::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_CharacterInfo_Level_Press_LevelUp: return ReadyLevelUp(data.As<Table_Item>());
    case Event_CharacterInfo_Level_Release_LevelUp: return RequestLevelUp();
    case Response_LocalNet_Packet:
        // `OnFed` reads the selected potion, which is null once the batch has been sent.
        if (data.As<Packet_HeroConsumable>() && _selectionItem) OnFed();
        break;
    case Response_Net_Packet:
        if (data.As<Packet_HeroConsumable>()) _levelUpRequest = false;
        break;
    // Without this a failed request would block feeding until the character changes.
    case Response_Net_Error: _levelUpRequest = false; break;
    default: break;
    }
}

void UICharacterInfo_Level::OnCharacter() {
    RequestLevelUp(); // or the last character would keep a level that the server does not know
    // The line above may just have set the flag, and the new character need not wait for that
    // answer.
    _levelUpRequest = false;
    UpdateInfo();
    PotionFxPool->DespawnAll();
}

void UICharacterInfo_Level::UpdateInfo() {
    const float rate = _currentZovurari->ExpRate();
    Level->SetText(FormatValue(_currentZovurari->Level));
    ExpRateBar->SetValue(rate);
    ExpRateValue->SetText(GameUtil::RateToPercentString(rate));
}

void UICharacterInfo_Level::ReadyLevelUp(const Ref<Table_Item>& itemData) {
    // A batch holds one kind of potion. After three of A, a press on B sends A with quantity 3;
    // that sets the flag, so the next line returns and B is fed by a later call.
    if (itemData != _selectionItem) RequestLevelUp();
    if (_levelUpRequest || !_currentZovurari || !itemData) return;
    // The message ends the hold in the list, which would otherwise go on asking.
    if (_currentZovurari->IsMaxLevel()) return SendMessageImmediate(Event_CharacterInfo_MaxLevel);

    _levelUpRequest = true;
    // Kept apart from `_currentZovurari`, which already names the next character when
    // `OnCharacter` sends the batch.
    _fedCharacterID = _currentZovurari->ID();
    _selectionItem = itemData;
    ++_itmeCount;
    // Taken before the packet goes out, so that `OnFed` can tell whether this potion raised the
    // level.
    _preLevel = _currentZovurari->Level;
    SendMessageImmediate(Request_LocalNet_Packet, Feeding(_fedCharacterID, itemData->id, 1));
}

void UICharacterInfo_Level::OnFed() {
    ShowToast(Format(TextManager::GetText("ui_consume_use"), GameUtil::ToNumberText(_selectionItem->value1)),
              Timing::AtOnce);
    if (_currentZovurari->Level > _preLevel) CelebrateLevel();
    if (_currentZovurari->IsMaxLevel())
        SendMessageDelay(Call_Popup_ShowToast, TextManager::GetText("ui_maxlevel_notice"), MaxLevelToastDelay);
    PotionFxPool->Despawn(PotionFxPool->Spawn(), FxDuation);
    _levelUpRequest = false;
}

// A jump over several levels, say from 4 to 6, gives one toast that names both. The voice is left
// out for a character without a row in the voice table.
void UICharacterInfo_Level::CelebrateLevel() {
    SendMessageDelay(Call_Popup_ShowToast,
                     Format(TextManager::GetText("ui_levelup_notice"), _preLevel, _currentZovurari->Level),
                     LevelUpToastDelay);
    if (const auto voices = Table_Manager::Instance()->GetData<Table_Voice>(_currentZovurari->ID()))
        SendMessage(Call_Audio_Voice_One, GameUtil::GetRandomText(voices->ui_lvup));
    SendMessage(Call_Audio_PlayFX, Audio::ui_effect_up_level);
    SendMessage(Event_CharacterInfo_ZovurariDataLevelUp);
}

void UICharacterInfo_Level::RequestLevelUp() {
    if (_levelUpRequest || !_selectionItem) return;
    _levelUpRequest = true;
    SendMessage(Request_Net_Packet, Feeding(_fedCharacterID, _selectionItem->id, _itmeCount));
    // Clearing the potion and the count makes a second call do nothing: five fed potions go out
    // once with quantity 5, even if a release follows a change of character.
    _selectionItem = nullptr;
    _itmeCount = 0;
}
