/*
 * Fills one cell of the album from a `SorvelInfo` and turns its buttons into an opened character
 * view or a claim. `Set` comes before any click, since the click handlers read `_data` as they
 * find it. Both claims go through the slot's one `_claim` and get no handler here, so the cell
 * does not refresh itself after an answer. Only the new mark is refreshed in place, when a content
 * notice comes.
 */
#include "game/screens/collection/UICollection_SlotSorvel.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"

using enum MessageID;

// A record alone does not mean ownership, because one may exist for pieces only. A true result
// also guarantees that `ValData` is set, and `Set` relies on that when it reads the record behind
// `isOwned &&`.
bool UICollection_SlotSorvel::SorvelInfo::IsOwned() const {
    return ValData && ValData->IsEnable();
}

// Without a record, each call builds a fresh one from `ValTable`, which must be set. Two calls
// then give different objects, so compare such characters by ID and not by reference.
Ref<Data_Character_Zovurari> UICollection_SlotSorvel::SorvelInfo::GetCharacter() const {
    return ValData ? ValData : ::New<Data_Character_Zovurari>(ValTable);
}

void UICollection_SlotSorvel::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Call_ContentNotice_Update);
    Button_Info->Clicked.Add(this, &UICollection_SlotSorvel::OnClickInfo);
    Button_Reward->Clicked.Add(this, &UICollection_SlotSorvel::OnClickReward);
    Button_GetSorvel->Clicked.Add(this, &UICollection_SlotSorvel::OnClickGetSorvel);
}

void UICollection_SlotSorvel::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // A notice can arrive before `Set` has been called, and `UpdateNew` reads `_data`.
    if (msgID == Call_ContentNotice_Update && _data) UpdateNew();
}

void UICollection_SlotSorvel::Set(const Ref<SorvelInfo>& info) {
    constexpr int Needed = GameDefine::Zovurari_MaxPieceCount;
    _data = info;
    const Ref<Data_Character_Zovurari> record = info->ValData;
    const int pieces = record ? record->Piece : 0;
    const bool isOwned = info->IsOwned();

    TMP_Name->SetText(TextManager::GetText(info->ValTable->name));
    Slot->Set(0, info->ValTable->grade, record ? record->Awaken : 0, record ? record->Rebirth : 0,
              info->ValTable->image_key, false);
    TMP_PieceCount->SetText(Format("{0}/{1}", pieces, Needed));
    // The cast keeps the division from being a whole-number one, which would leave the bar at 0
    // until the pieces are complete. Surplus pieces stop the bar at 1, while the label above still
    // shows their true count.
    ProgressBar->SetValue(std::min(float(pieces) / Needed, 1.0f));
    TMP_Avatar->GetGameObject()->SetActive(isOwned && record->Avatar > 0);
    if (isOwned) TMP_Avatar->SetText(FormatValue(record->Avatar));

    Enable->SetActive(!isOwned);
    GetSorvel->SetActive(pieces >= Needed);
    // `Reward` and `Mark` test `AwakenReward` in opposite ways, so they are never on together. An
    // owned character at awakening 5 shows `Reward` while the flag is false and `Mark` once it is
    // true. Below 5, `IsMaxAwaken` can still let the reward show.
    Reward->SetActive(isOwned && !record->AwakenReward && (record->Awaken >= _maxAwaken || record->IsMaxAwaken()));
    Mark->SetActive(isOwned && record->AwakenReward);
    UpdateNew();
}

void UICollection_SlotSorvel::UpdateNew() {
    New->SetActive(_data->IsOwned() && SaveManager::ContainsStringListItem(SaveManager::Key::NewZovuraris,
                                                                           FormatValue(_data->ValTable->id)));
}

void UICollection_SlotSorvel::OnClickInfo() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // The character travels with the opening of the view. `GetCharacter` supplies one even where
    // the player has no record, so every cell can be opened.
    OpenBehindCurtain(WindowUIName::Collection_CharacterInfo,
                      {{Call_CollectionCharacterInfo_SetZovurariData, _data->GetCharacter()}});
}

void UICollection_SlotSorvel::OnClickReward() {
    Claim(::New<Network::Packet_HeroAwakeReward>(_data->ValTable->id));
}

void UICollection_SlotSorvel::OnClickGetSorvel() {
    Claim(::New<Network::Packet_HeroRecruit>(_data->ValTable->id));
}

/// The list presents the answer, which makes it replace its slots.
void UICollection_SlotSorvel::Claim(const Ref<Network::Packet_Base>& packet) {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    _claim->Send(packet, nullptr);
}
