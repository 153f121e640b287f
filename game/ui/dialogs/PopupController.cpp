/*
 * Turns messages from the bus into dialogs and toasts. OnMessage looks first in the request table,
 * whose rows unpack the payload and call an opener; the remaining messages are handled in its
 * switch. The openers that show a pooled dialog go through OpenDialog, which spawns it, fills it
 * and enters it in _popList, where the order matches the order on the screen. A dialog leaves that
 * list through Unlist, which switches Window off after the last one, and its object goes back to
 * the pool. The back key holds entries under one shared name, so entries and open dialogs have to
 * be kept in step.
 */
#include "game/ui/dialogs/PopupController.h"

#include "engine/text/Format.h"
#include "engine/ui/Canvas.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/Type_Navigation.h"
#include "game/net/packets/GroupArenaPackets.h"
#include "game/net/packets/PvPPackets.h"
#include "game/net/records/ServerSetting.h"
#include "game/player/Data_User.h"
#include "game/player/arena/Data_PvP.h"
#include "game/player/arena/Data_PvP3vs3.h"
#include "game/screens/lobby/UILobby_TradePopup.h"
#include "game/screens/workshop/UIWorkshopZovurariPieceSlot.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/dialogs/PopupDialog_GreetingChange.h"
#include "game/ui/dialogs/PopupDialog_Reward.h"
#include "game/ui/dialogs/PopupDialog_SkillDetailView.h"
#include "game/ui/dialogs/PopupToast.h"
#include "game/ui/dialogs/ResultDialogs.h"
#include "game/ui/dialogs/StandardDialogs.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

/// In front of everything that the player may have on the screen by then.
constexpr int LastWordOrder = 950;

String Text(const String& key) {
    return TextManager::GetText(key);
}

} // namespace

/// A message that asks for a dialog, and what opens that. A payload of the wrong type arrives as none.
struct PopupController::DialogRequest {
    using Self = PopupController&;
    using Data = const Any&;

    static const DialogRequest All[];

    MessageID id;
    // A plain function pointer, so the rows are lambdas without captures and the controller is
    // passed in as self. Being nested, the struct may call the controller's private methods.
    void (*open)(Self self, Data data);
};

// OnMessage takes the first row whose id matches, so one id should have one row. The cast of the
// payload is done here, which leaves the openers to deal with none.
const PopupController::DialogRequest PopupController::DialogRequest::All[] = {
    {Call_Popup_ShowDialog_OK, [](Self self, Data data) { self.ShowStandard(data.As<Msg_Popup>(), true); }},
    {Call_Popup_ShowDialog_YesNo, [](Self self, Data data) { self.ShowStandard(data.As<Msg_Popup>(), false); }},
    {Call_Popup_ShowDialog_Error, [](Self self, Data data) { self.ShowError(data.As<Msg_Popup>()); }},
    {Call_Popup_ShowDialog_LackGold, [](Self self, Data) { self.ShowLack("ui_popup_lackgold"); }},
    {Call_Popup_ShowDialog_LackDiamond, [](Self self, Data) { self.ShowLack("ui_popup_lackdia"); }},
    {Call_Popup_ShowDialog_LackKey, [](Self self, Data) { self.ShowLack("ui_popup_lackkey"); }},
    {Call_Popup_ShowDialog_LackPDiamond, [](Self self, Data) { self.OfferPaidDiamonds(); }},
    {Call_Popup_ShowDialog_LackHeart, [](Self self, Data) { self.OfferHearts(); }},
    {Call_Popup_ShowDialog_LackPvPTicket, [](Self self, Data) { self.OfferTicket(false); }},
    {Call_Popup_ShowDialog_LackPvP3vs3Ticket, [](Self self, Data) { self.OfferTicket(true); }},
    {Call_Popup_ShowDialog_Charge, [](Self self, Data data) { self.ShowCharge(data.As<Msg_Popup_Charge>()); }},
    {Call_Popup_ShowDialog_ImmediatelyComplete,
     [](Self self, Data data) { self.ShowImmediatelyComplete(data.As<Msg_Popup>(), false); }},
    {Call_Popup_ShowDialog_Unlock,
     [](Self self, Data data) { self.ShowImmediatelyComplete(data.As<Msg_Popup>(), true); }},
    {Call_Popup_ShowDialog_Reward, [](Self self, Data data) { self.ShowReward(data.As<Msg_Popup_Reward>()); }},
    {Call_Popup_ShowDialog_SkillDetailView,
     [](Self self, Data data) { self.ShowSkill(data.As<Msg_Popup_DetailView>()); }},
    {Call_Popup_ShowDialog_GrindResult,
     [](Self self, Data data) { self.ShowGrindResult(data.As<Map<int, Map<int, int>>>()); }},
    {Call_Popup_ShowDialog_ZovurariProductionComplete,
     [](Self self, Data data) { self.ShowProduction(data.As<List<Ref<UIWorkshopZovurariPieceSlot::SlotInfo>>>()); }},
    {Call_Popup_ShowDialog_GreetingChange, [](Self self, Data data) { self.ShowGreeting(data.As<Msg_Popup>()); }},
};

void PopupController::AwakeImpl() {
    MessageListener::AwakeImpl();
    _popupPool = GetComponent<ObjectSpawnPool>();
    Hide();
}

void PopupController::AddMessageListener() {
    MessageListener::AddMessageListener();
    // Subscribes from the same table that OnMessage searches, so a new row needs no second entry
    // here.
    for (const DialogRequest& request : DialogRequest::All) AddListener(request.id);
    AddListener({Call_Popup_ShowToast, Call_Popup_HidePopup, Call_Popup_HideAllPopup, Call_Popup_HideLastPopup,
                 Call_Popup_ToPopuppCanvas, Call_BackKey_Back, Event_Info_UserData, Call_Net_DisableInputLock});
}

// A message with a row in the table returns from the loop, so the switch sees only those that
// don't open a dialog of the table.
void PopupController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    for (const DialogRequest& request : DialogRequest::All)
        if (request.id == msgID) return request.open(*this, data);

    switch (msgID) {
    case Call_Popup_ShowToast: return ShowToast(data.ToString());
    case Call_Popup_HidePopup:
        // Two kinds of payload share this message. A Msg_Popup asks to take back the dialog opened
        // for it; a GameObject is a dialog that reports, from PopupDialogBase::Hide, that its
        // animation is over.
        if (const auto request = data.As<Msg_Popup>()) return Withdraw(request);
        return HidePopup(data.As<GameObject>());
    case Call_Net_DisableInputLock:
        // From here on HideAllPopup and HideLastPopup refuse to close anything, while the buttons
        // of a dialog still work, since those end in HidePopup, which doesn't look at the flag.
        _onlyButtonsClose = true;
        GetComponent<Canvas>()->SortingOrder = LastWordOrder;
        break;
    case Call_Popup_HideAllPopup:
        if (_onlyButtonsClose) break;
        for (const Ref<GameObject>& popup : _popList) HidePopup(popup);
        break;
    case Call_Popup_HideLastPopup:
        // Nobody has touched the back key on this road, so the closed dialog's entry is dropped by
        // hand. Nothing is dropped when nothing was closed.
        if (HideLastPopup()) SendMessage(Call_BackKey_Unregister, Popup);
        break;
    case Call_BackKey_Back: // the key has dropped its entry itself, which a dialog that stays needs again
        // HideLastPopup fails either on an empty list, which needs no entry, or because only
        // buttons may close. Just the second case leaves a dialog open, and that one gets its
        // entry back.
        if (data.ToString() == Popup && !HideLastPopup() && !_popList.IsEmpty())
            SendMessage(Call_BackKey_Register, Popup);
        break;
    case Call_Popup_ToPopuppCanvas:
        if (const Ref<Transform> moved = data.As<Transform>()) {
            // Adopts a foreign object into this canvas and draws it in front. It doesn't enter
            // _popList, so neither the back key nor HideAllPopup reaches it here.
            moved->GetGameObject()->SetParent(GetGameObject());
            moved->GetGameObject()->MoveToLast();
        }
        break;
    // BuyTicket and CountTicketPurchases read this without a test, so it has to have arrived
    // before a ticket is offered.
    case Event_Info_UserData: _userData = data.As<Data_User>(); break;
    default: break;
    }
}

// The open dialogs

Ref<GameObject> PopupController::SpawnPopup(const String& popupName) {
    // The template is loaded at the first request for its name only; later requests spawn from
    // what the pool already has.
    if (!_popupPool->ContainsObject(popupName)) _popupPool->AddObject(popupName, ResourceLoad::GetSubUI(popupName));
    return _popupPool->Spawn(popupName);
}

// Without an object nothing is registered, so a missing template leaves the list and the back key
// as they were. The dialog is filled by Show before RegistPopup makes it the topmost one.
template <class Dialog>
void PopupController::OpenDialog(const String& popupName, const auto&... arguments) {
    const Ref<GameObject> popup = SpawnPopup(popupName);
    if (!popup) return;
    popup->GetComponent<Dialog>()->Show(arguments...);
    RegistPopup(popup);
}

void PopupController::RegistPopup(const Ref<GameObject>& popup) {
    Show();
    // Being last among its siblings matches being last in _popList, so HideLastPopup closes the
    // dialog that lies on top.
    popup->MoveToLast();
    _popList.Add(popup);
    // One entry per dialog: three open dialogs make three entries under the same name, and each
    // close has to use up one.
    SendMessage(Call_BackKey_Register, Popup);
}

void PopupController::Show() {
    Window->SetActive(true);
}

void PopupController::Hide() {
    Window->SetActive(false);
}

void PopupController::HidePopup(const Ref<GameObject>& popup) {
    // A dialog that HideLastPopup has already taken off the list may still report the end of its
    // own hiding. Stopping here keeps it from being despawned and its key entry from being dropped
    // a second time.
    if (!Unlist(popup)) return;
    _popupPool->Despawn(popup);
    SendMessage(Call_BackKey_Unregister, Popup);
}

// Looks at every open dialog rather than stopping at the first, so several that share the
// request's callback all close. Hide only begins the closing; the list and the pool follow when
// the dialog sends Call_Popup_HidePopup back.
void PopupController::Withdraw(const Ref<Msg_Popup>& request) {
    for (const Ref<GameObject>& popup : _popList) {
        const auto dialog = popup->GetComponent<PopupDialogBase>();
        if (dialog->AwaitsAnswerTo(request)) dialog->Hide();
    }
}

bool PopupController::HideLastPopup() {
    if (_popList.IsEmpty() || _onlyButtonsClose) return false;
    const Ref<GameObject> popup = _popList.Last();
    // Taken off the list before the animation starts, so a further press picks the next dialog and
    // not this one again. ForceHide returns the object to the pool itself, and the back key's
    // entry is left to the caller, because one of the two callers has already lost it.
    Unlist(popup);
    popup->GetComponent<PopupDialogBase>()->ForceHide(_popupPool);
    return true;
}

// The one place where dialogs leave the list. The result tells the caller whether the dialog was
// still open, and so whether there is anything left to clean up.
bool PopupController::Unlist(const Ref<GameObject>& popup) {
    if (!_popList.Remove(popup)) return false;
    if (_popList.IsEmpty()) Hide();
    return true;
}

// The kinds of dialog

void PopupController::ShowStandard(const Ref<Msg_Popup>& request, bool okMode) {
    if (!request) return;
    OpenDialog<PopupDialog_Normal>(PopupObjectName_Dialog, request->Title, request->Text, request->YesText,
                                   request->NoText, okMode, request->CallBack);
}

void PopupController::ShowError(const Ref<Msg_Popup>& request) {
    if (!request) return;
    OpenDialog<PopupDialog_Error>(PopupObjectName_Dialog_Error, request->Title, request->Text,
                                  request->Value1.ToString(), request->YesText, request->CallBack);
    // Logged even when the template is missing, because OpenDialog then just returns.
    Log::Error("PopupError: {}", request->ToString());
}

void PopupController::ShowLack(const String& textKey) {
    OpenDialog<PopupDialog_Normal>(PopupObjectName_Dialog, "", Text(textKey), "", "", true, nullptr);
}

// Only a yes does something, namely go to the shop. Closing by the back key counts as no, since
// ForceHide answers false.
void PopupController::OfferPaidDiamonds() {
    const PopupResult answer(this, [this](bool yes, int) {
        if (yes) SendMessage(Call_Navigation_Goto, Type_Navigation::Shop_Comet);
    });
    OpenDialog<PopupDialog_Normal>(PopupObjectName_Dialog, "", Text("ui_popup_lackpdia_buy"), "", "", false, answer);
}

// Opens another screen's window in place of a pooled dialog, so nothing is added to _popList here.
void PopupController::OfferHearts() {
    OpenPopup(WindowUIName::LobbyTradePopup, {{Event_Lobby_TradePopUp_Enter, UILobby_TradePopup::PopupType::Active}});
}

// Only asks; whether the purchase is possible is checked after the yes, in BuyTicket. The text
// gets the number bought and then the limit, so with 2 bought of 5 it is formatted with 2 and 5.
// Limit and price are the same for both arenas, the counts are not.
void PopupController::OfferTicket(bool groupArena) {
    const auto setting = GameDefine::Instance()->ServerSetting;
    const auto request = New<Msg_Popup_Charge>();
    request->Title = Text("ui_information");
    request->Text =
        Format(Text("ui_pvpticket_purchase"), CountTicketPurchases(groupArena), setting->ticket_purchasable_count);
    request->CurrencyID = ID_Currency::Diamond;
    request->Cost = setting->ticket_price_cash;
    request->CallBack = {this, [this, groupArena](bool yes, int) {
                             if (yes) BuyTicket(groupArena);
                         }};
    ShowCharge(request);
}

// Tests the limit first, then the diamonds, and sends a packet only when both pass. With a limit
// of 5, a count of 4 may buy and a count of 5 is refused. Diamonds equal to the price are enough.
// Neither the count nor the diamonds are changed here.
void PopupController::BuyTicket(bool groupArena) {
    const auto setting = GameDefine::Instance()->ServerSetting;
    const int limit = setting->ticket_purchasable_count;
    if (CountTicketPurchases(groupArena) >= limit)
        return ShowOKDialog(Format(Text("ui_exceeded_daily_purchases"), limit), nullptr, Timing::AtOnce);
    // Comes back to OnMessage of this class, where the table's row opens the notice about lacking
    // diamonds.
    if (_userData->Diamond < setting->ticket_price_cash) return SendMessageImmediate(Call_Popup_ShowDialog_LackDiamond);

    if (groupArena) SendMessage(Request_Net_Packet, New<Network::Packet_GroupArenaTicket>());
    else SendMessage(Request_Net_Packet, New<Network::Packet_PvP_Ticket>());
}

int PopupController::CountTicketPurchases(bool groupArena) const {
    return groupArena ? _userData->PvP3vs3Data->PvPDailyTicketPurchaseCount
                      : _userData->PvPData->PvPDailyTicketPurchaseCount;
}

// Serves both the charge message and OfferTicket. The button texts are fixed here, so a request
// brings only its title, text, price and callback.
void PopupController::ShowCharge(const Ref<Msg_Popup_Charge>& request) {
    if (!request) return;
    OpenDialog<PopupDialog_Charge>(PopupObjectName_Dialog_Charge, request->Title, request->Text, Text("ui_ok"),
                                   Text("ui_cancel"), request->CurrencyID, request->Cost, request->CallBack);
}

// Unlocking differs only in the text, which is then a fixed one in place of the request's. A
// Value1 that isn't an int counts as 0.
void PopupController::ShowImmediatelyComplete(const Ref<Msg_Popup>& request, bool unlock) {
    if (!request) return;
    OpenDialog<PopupDialog_ImmediatelyComplete>(PopupObjectName_Dialog_ImmediatelyComplete, Text("ui_information"),
                                                unlock ? Text("ui_popup_unlock_dia") : request->Text, Text("ui_ok"),
                                                Text("ui_cancel"), request->CurrenchID, request->ItemID,
                                                request->Value1.As<int>().value_or(0), request->CallBack);
}

void PopupController::ShowReward(const Ref<Msg_Popup_Reward>& request) {
    if (!request) return;
    SendMessage(Call_Audio_PlayFX, Audio::ui_effect_get);
    // Opened without a callback; what follows the confirmation is done by
    // PopupDialog_Reward::OnClickYesImpl.
    OpenDialog<PopupDialog_Reward>(PopupObjectName_Dialog_Reward, request, nullptr);
}

void PopupController::ShowSkill(const Ref<Msg_Popup_DetailView>& request) {
    if (!request || !request->SkillData) return;
    OpenDialog<PopupDialog_SkillDetailView>(PopupObjectName_Dialog_SkillDetailView, Text("ui_lab_st_skill_details"),
                                            Text("ui_ok"), request->SkillData, request->LevelUpInfo,
                                            request->OnlyMaxLevelInfo, nullptr);
}

void PopupController::ShowGrindResult(const Map<int, Map<int, int>>& results) {
    if (results) OpenDialog<PopupDialog_GrindResult>(PopupObjectName_Dialog_GrindResult, results, nullptr);
}

void PopupController::ShowProduction(const List<Ref<UIWorkshopZovurariPieceSlot_SlotInfo>>& made) {
    if (!made) return;
    OpenDialog<PopupDialog_ZovurariProductionComplete>(PopupObjectName_Dialog_ZovurariProductionComplete,
                                                       Text("ui_lab_vp_complete"), Text("ui_ok"), made, nullptr);
}

// The request's Text is the present greeting. It fills the input field and is what the dialog
// later compares the new one with.
void PopupController::ShowGreeting(const Ref<Msg_Popup>& request) {
    if (!request) return;
    OpenDialog<PopupDialog_GreetingChange>(PopupObjectName_Dialog_GreetingChange, Text("ui_change_greeting1"),
                                           Text("ui_chagegreeting_notice"), Text("ui_replace"), Text("ui_cancel"),
                                           request->Text, request->CallBack);
}

// Toasts

void PopupController::ShowToast(const String& text) {
    // Each new toast hurries the oldest one. With three showing, that one gets ForceHide(false)
    // and stays listed, so the list grows to four. With five showing it gets ForceHide(true) and
    // leaves the list at once, so the new one makes five again.
    if (!_toastList.IsEmpty()) {
        const Ref<PopupToast> oldest = _toastList.First();
        const bool full = _toastList.Count() >= ToastMaxCount;
        oldest->ForceHide(full);
        if (full) _toastList.Remove(oldest);
    }

    const Ref<GameObject> object = SpawnPopup(PopupObjectName_Toast);
    if (!object) return;
    object->MoveToLast();
    // Listed before Show, which is handed the controller, so that RemoveToast finds the toast
    // however soon it is called. Toasts stay out of _popList and don't concern the back key.
    _toastList.Add(object->GetComponent<PopupToast>());
    _toastList.Last()->Show(text, this);
}

// A toast that ShowToast pushed out of a full list is no longer in _toastList, but its object
// still has to be given back, which is done here alone.
void PopupController::RemoveToast(const Ref<PopupToast>& toast) {
    _popupPool->Despawn(toast->GetGameObject());
    _toastList.Remove(toast);
}
