/*
 * Moves spare copies of characters between two lists and sells the ones set aside for tokens.
 * UIShopTrade_List_HasPiece builds a PieceInfo for each character with copies, and
 * UIShopTrade_List_AddPiece holds references to those same records. A tap first changes CurAmount
 * in the record and then sends a message on which both lists redraw, so no amounts are copied
 * between them. The trade goes out from UIShopTrade_List_AddPiece, but its answer is handled in
 * UIShopTrade_List_HasPiece, which then builds new records from the user data.
 */
#include "game/screens/shop/pieces/PieceTrade.h"

#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/SaveManager.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/Showing.h"

using enum MessageID;
using Network::Packet_HeroesSell;
using PieceInfo = UIShopTrade_List_HasPiece::PieceInfo;

namespace {

// In the order of the grades from R on, since one index serves for the key, the check box in
// Toggle_Grade and the result of PlaceOfGrade.
constexpr SaveManager::Key ToggleKeys[] = {SaveManager::Key::TradeToken_Check_R, SaveManager::Key::TradeToken_Check_SR,
                                           SaveManager::Key::TradeToken_Check_SSR};

/// Among the check boxes and the sprites, which begin at R.
int PlaceOfGrade(const PieceInfo& piece) {
    // R gives 0, and a grade below R gives a negative place, which callers have to expect.
    return int(piece.CharData->Grade()) - int(Type_ZovurariGrade::R);
}

// The step is one more than the place: R, at place 0, asks for step 1, and the grade just below it
// for step 0.
void ShowGrade(const Ref<Image>& image, const List<Ref<Sprite>>& sprites, const PieceInfo& piece) {
    ShowSprite(image, SpriteOfStep(sprites, PlaceOfGrade(piece) + 1));
}

} // namespace

// With OriAmount 5 and CurAmount 3, two copies are set aside. The taps keep CurAmount between 0
// and OriAmount, so this does not turn negative.
int UIShopTrade_List_HasPiece::PieceInfo::SetAside() const {
    return OriAmount - CurAmount;
}

void UIShopTrade_List_HasPiece::AwakeImpl() {
    UIListVertical::AwakeImpl();
    for (int index = 0; index < std::ssize(ToggleKeys); ++index) LoadToggle(index);
    // LoadToggle sets the boxes before it subscribes to them, so the button needs this first
    // update by hand.
    UpdateAllAddButton();
    Button_AllAdd->Clicked.Add(this, &UIShopTrade_List_HasPiece::AddAll);
}

void UIShopTrade_List_HasPiece::LoadToggle(int index) {
    const SaveManager::Key key = ToggleKeys[index];
    // A box that was never stored counts as on, and this is written back at once.
    if (SaveManager::GetInt(key) == ToggleNotSet) SaveManager::SetInt(key, ToggleOn);
    Toggle_Grade[index]->SetOn(SaveManager::GetInt(key) == ToggleOn);
    // Subscribed after SetOn, so that restoring a box neither plays the click sound nor saves it
    // again.
    Toggle_Grade[index]->Changed.Add(this, [this, key](bool on) {
        SendMessage(Call_Audio_PlayFX, Audio::ui_button);
        SaveManager::SetInt(key, on ? ToggleOn : ToggleOff);
        UpdateAllAddButton();
    });
}

void UIShopTrade_List_HasPiece::UpdateAllAddButton() {
    const bool anyGrade = Toggle_Grade.Exists([](const Ref<Toggle>& toggle) { return toggle->IsOn(); });
    Button_AllAdd->Interactable = anyGrade;
    AllAddDIm->SetActive(!anyGrade);
}

void UIShopTrade_List_HasPiece::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener({Event_Shop_Trade_Add, Event_Shop_Trade_Release, Event_Shop_Trade_AllRelease, Response_Net_Packet,
                 Response_Net_Error});
}

void UIShopTrade_List_HasPiece::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    // The tapped item has already changed the shared record, so a redraw is enough.
    if (msgID == Event_Shop_Trade_Add || msgID == Event_Shop_Trade_Release) return UpdateInfos();
    if (msgID == Event_Shop_Trade_AllRelease) return ReleaseAll();

    // Other requests are answered through the same two messages; a packet of another type ends
    // here.
    const auto trade = data.As<Packet_HeroesSell>();
    if (!trade) return;
    if (msgID == Response_Net_Packet) ShowRewards(trade->Response->rewards, false, Timing::AtOnce);
    SetListInfo(); // after a refusal too, which gives the copies back
}

void UIShopTrade_List_HasPiece::SetUserData(const Ref<Data_User>& userData) {
    UIListVertical::SetUserData(userData);
    SetListInfo();
}

// Makes new records with nothing set aside, so whatever was set aside in the old ones is dropped
// from this list.
void UIShopTrade_List_HasPiece::SetListInfo() {
    const auto rows = Table_Manager::Instance()->GetDataList<Table_Character>();
    // The negated grade puts the highest grade first; within a grade the lower id comes first.
    rows.Sort([](const auto& left, const auto& right) {
        return std::pair(-left->grade, left->id) < std::pair(-right->grade, right->id);
    });
    _listPiece.Clear();
    for (const Ref<Table_Character>& row : rows) {
        const auto character = _userData->GetZovurari(row->id);
        // Without an entry in the user data or without copies there is no record, so each record
        // starts with an amount of at least 1.
        if (!character || character->Avatar <= 0) continue;
        const auto piece = New<PieceInfo>();
        piece->CharData = character;
        piece->ID = row->id;
        piece->CurAmount = piece->OriAmount = character->Avatar;
        _listPiece.Add(piece);
    }
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, _listPiece);
}

void UIShopTrade_List_HasPiece::AddAll() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // A grade without a check box, such as the one at place -1 just below R, is taken along
    // whatever the boxes say.
    const auto moved = _listPiece.FindAll([this](const Ref<PieceInfo>& piece) {
        const int box = PlaceOfGrade(*piece);
        return !Toggle_Grade.HasIndex(box) || Toggle_Grade[box]->IsOn();
    });
    // Has to come before the message, because Place reads SetAside() and would drop a record with
    // nothing set aside.
    for (const Ref<PieceInfo>& piece : moved) piece->CurAmount = 0;
    UpdateInfos();
    SendMessage(Event_Shop_Trade_AllAdd, moved);
}

// Restores the counts only; UIShopTrade_List_AddPiece empties its own row before it sends the
// message that leads here.
void UIShopTrade_List_HasPiece::ReleaseAll() {
    for (const Ref<PieceInfo>& piece : _listPiece) piece->CurAmount = piece->OriAmount;
    UpdateInfos();
}

void UIShopTrade_List_AddPiece::AwakeImpl() {
    UIListHorizontal::AwakeImpl();
    Button_AllRelease->Clicked.Add(this, &UIShopTrade_List_AddPiece::ReleaseAll);
    Button_Trade->Clicked.Add(this, &UIShopTrade_List_AddPiece::Trade);
    Refresh();
}

void UIShopTrade_List_AddPiece::AddMessageListener() {
    UIListHorizontal::AddMessageListener();
    AddListener({Event_Shop_Enter_TradePopup, Event_Shop_Trade_Add, Event_Shop_Trade_Release, Event_Shop_Trade_AllAdd});
}

void UIShopTrade_List_AddPiece::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListHorizontal::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Shop_Enter_TradePopup: return Clear();
    case Event_Shop_Trade_Add:
    case Event_Shop_Trade_Release:
        if (const auto piece = data.As<PieceInfo>()) Place(piece);
        return Refresh();
    case Event_Shop_Trade_AllAdd:
        for (const Ref<PieceInfo>& piece : data.As<List<Ref<PieceInfo>>>()) Place(piece);
        return Refresh();
    default: break;
    }
}

// Compares by ID and not by reference, because SetListInfo may have made a new record for the same
// character, which then replaces the old one. A known character keeps its place in the row; a new
// one goes to the end.
void UIShopTrade_List_AddPiece::Place(const Ref<PieceInfo>& piece) {
    const int index = _listPiece.FindIndex([&](const Ref<PieceInfo>& other) { return other->ID == piece->ID; });
    if (index >= 0) _listPiece[index] = piece;
    else _listPiece.Add(piece);
    // Comes last, so that it also takes out a record that was just put in: when the last copy is
    // given back, SetAside() is 0.
    if (piece->SetAside() == 0) _listPiece.Remove(piece);
}

void UIShopTrade_List_AddPiece::Clear() {
    _listPiece.Clear();
    Refresh();
}

// Each change of the row ends here, so the token count and the state of the buttons follow from
// _listPiece alone.
void UIShopTrade_List_AddPiece::Refresh() {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, _listPiece);
    const int tokens = CountTokens();
    TMP_AddAmount->SetText(std::to_string(tokens));
    TMP_AddAmount->SetColor(tokens < 1 ? Color::Red : Color::White);

    const bool isEmpty = _listPiece.IsEmpty();
    SetAllActive({InfoText, OffButton, DimAllRelease}, isEmpty);
    OnButton->SetActive(!isEmpty);
    Button_AllRelease->Interactable = !isEmpty;
}

int UIShopTrade_List_AddPiece::CountTokens() const {
    const auto rates = Table_Manager::Instance()->GetDataList<Table_Decomposition>();
    int tokens = 0;
    // The rate is found by its place in the table: a grade of value 1 uses the first row. Three
    // copies at a rate of 10 add 30 tokens, and a grade without a row adds none.
    for (const Ref<PieceInfo>& piece : _listPiece)
        if (const int index = int(piece->CharData->Grade()) - 1; rates.HasIndex(index))
            tokens += piece->SetAside() * rates[index]->exchange_result;
    return tokens;
}

void UIShopTrade_List_AddPiece::ReleaseAll() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // This list does not listen for Event_Shop_Trade_AllRelease, so it clears itself; the message
    // is for the list that restores the counts.
    Clear();
    SendMessage(Event_Shop_Trade_AllRelease);
}

void UIShopTrade_List_AddPiece::Trade() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    const auto packet = New<Packet_HeroesSell>();
    for (const Ref<PieceInfo>& piece : _listPiece) {
        const auto sold = New<Packet_HeroesSell::Heroes>();
        sold->hero_id = piece->ID;
        sold->avatar = piece->SetAside();
        if (sold->avatar > 0) packet->Request->heroes.Add(sold);
    }
    // An empty request is not sent, and the row stays as it is when Send returns false. The packet
    // has its own numbers by now, so clearing the row does not change what is sold. No callback is
    // passed, as UIShopTrade_List_HasPiece picks up the answer.
    if (!packet->Request->heroes.IsEmpty() && _trade->Send(packet, nullptr)) Clear();
}

void UIShopTrade_List_ItemHasPiece::UpdateInfo() {
    const auto piece = _data.As<PieceInfo>();
    ShowGrade(Image_GradeMark, Sprites_Mark, *piece);
    ShowGrade(Image_Frame, Sprites_Frame, *piece);
    Image_Portrait->Sprite = ResourceLoad::GetCharacterPotraitImage(piece->CharData->ResourceKey());
    TMP_Amount->SetText(std::to_string(piece->CurAmount));
    TMP_Amount->SetColor(piece->CurAmount < 1 ? Color_AmountZero : Color::White);
    Selected->SetActive(piece->SetAside() != 0);
}

void UIShopTrade_List_ItemHasPiece::OnClickImpl() {
    const auto piece = _data.As<PieceInfo>();
    // Keeps CurAmount from going below 0. The count changes before the message goes out, since the
    // listeners read it from the record.
    if (piece->CurAmount <= 0) return;
    --piece->CurAmount;
    SendMessage(Event_Shop_Trade_Add, piece);
}

void UIShopTrade_List_ItemAddPiece::UpdateInfo() {
    const auto piece = _data.As<PieceInfo>();
    ShowGrade(Image_Frame, Sprites_Frame, *piece);
    Image_Portrait->Sprite = ResourceLoad::GetCharacterPotraitImage(piece->CharData->ResourceKey());
    TMP_Amount->SetText(std::to_string(piece->SetAside()));
}

void UIShopTrade_List_ItemAddPiece::OnClickImpl() {
    const auto piece = _data.As<PieceInfo>();
    // Keeps CurAmount from rising above OriAmount.
    if (piece->SetAside() == 0) return;
    ++piece->CurAmount;
    SendMessage(Event_Shop_Trade_Release, piece);
}

void UIShopTrade_Button_AllAdd::AddMessageListener() {
    UIButtonBase::AddMessageListener();
    AddListener(Event_Shop_Trade_Release);
}

void UIShopTrade_Button_AllAdd::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIButtonBase::OnMessage(msgID, sender, data);
    if (msgID != Event_Shop_Trade_Release) return;
    // A copy was just given back, so there is something to add again.
    Dim->SetActive(false);
    Button->Interactable = true;
}

void UIShopTrade_Button_AllAdd::OnClickImpl() {
    SendMessage(Event_Shop_Trade_AllAdd);
}
