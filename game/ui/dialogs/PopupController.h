#pragma once

#include "game/core/bus/MessageListener.h"
#include "game/core/messages/Msg_Popup.h"

class Data_User;
class ObjectSpawnPool;
class PopupToast;
class UIWorkshopZovurariPieceSlot_SlotInfo;

/// Shows every dialog and toast of the game, from the pool on its object. Each request gets a dialog of its own, above
/// those that are open. Dialogs.h has the everyday requests.
///
/// A new kind of dialog is a row in `DialogRequest::All`, and a method that calls `OpenDialog`.
class PopupController : public MessageListener {
public:
    using PopupResult = ::PopupResult;

    /// The name by which the back key knows every dialog.
    static constexpr char Popup[] = "Popup";
    static constexpr int ToastMaxCount = 5;

    // Templates in "UI/SubUI/".
    static constexpr char PopupObjectName_Dialog[] = "UIPopDialog";
    static constexpr char PopupObjectName_Dialog_Error[] = "UIPopDialog_Error";
    static constexpr char PopupObjectName_Dialog_Charge[] = "UIPopDialog_Charge";
    static constexpr char PopupObjectName_Dialog_ImmediatelyComplete[] = "UIPopDialog_ImmediatelyComplete";
    static constexpr char PopupObjectName_Dialog_Reward[] = "UIPopDialog_Reward";
    static constexpr char PopupObjectName_Dialog_SkillDetailView[] = "UIPopDialog_SkillDetailView";
    static constexpr char PopupObjectName_Dialog_GrindResult[] = "UIPopDialog_GrindResult";
    static constexpr char PopupObjectName_Dialog_ZovurariProductionComplete[] =
        "UIPopDialog_ZovurariProductionComplete";
    static constexpr char PopupObjectName_Dialog_GreetingChange[] = "UIPopDialog_GreetingChange";
    static constexpr char PopupObjectName_Toast[] = "UIPopToast";

    /// Active while a dialog is open.
    Ref<GameObject> Window;

    /// None, with an error line, when there is no such template.
    Ref<GameObject> SpawnPopup(const String& popupName);

    /// Puts a dialog on top, and tells the back key.
    void RegistPopup(const Ref<GameObject>& popup);
    void RemoveToast(const Ref<PopupToast>& toast);

    // Of `Window`.
    void Show();
    void Hide();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    struct DialogRequest;

    /// Takes a dialog from the pool and hands the arguments to its `Show`.
    template <class Dialog>
    void OpenDialog(const String& popupName, const auto&... arguments);

    void ShowStandard(const Ref<Msg_Popup>& request, bool okMode);
    void ShowError(const Ref<Msg_Popup>& request);
    void ShowLack(const String& textKey);
    void OfferPaidDiamonds();
    void OfferHearts();
    void OfferTicket(bool groupArena);
    void BuyTicket(bool groupArena);
    int CountTicketPurchases(bool groupArena) const;
    void ShowCharge(const Ref<Msg_Popup_Charge>& request);
    void ShowImmediatelyComplete(const Ref<Msg_Popup>& request, bool unlock);
    void ShowReward(const Ref<Msg_Popup_Reward>& request);
    void ShowSkill(const Ref<Msg_Popup_DetailView>& request);
    void ShowGrindResult(const Map<int, Map<int, int>>& results);
    void ShowProduction(const List<Ref<UIWorkshopZovurariPieceSlot_SlotInfo>>& made);
    void ShowGreeting(const Ref<Msg_Popup>& request);
    void ShowToast(const String& text);

    void HidePopup(const Ref<GameObject>& popup);

    /// Closes the request's own dialog, which then gives no answer.
    void Withdraw(const Ref<Msg_Popup>& request);

    /// False when there is none to close.
    bool HideLastPopup();
    bool Unlist(const Ref<GameObject>& popup);

    Ref<ObjectSpawnPool> _popupPool;
    List<Ref<GameObject>> _popList;   // the open dialogs, the topmost last
    List<Ref<PopupToast>> _toastList; // oldest first
    Ref<Data_User> _userData;

    /// From the last word on, which ends the game. A navigation under way would sweep it off the screen.
    bool _onlyButtonsClose = false;
};
