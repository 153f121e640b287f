/*
 * Runs the tabs of the season pass and the button that buys the pass. Tab buttons, tab windows and
 * the screen itself share one message that carries the chosen tab, so none of them refers to
 * another. Each window compares that tab with its own and shows or hides its page.
 */
#include "game/screens/pass/UILustrelPass.h"

#include "engine/ui/Label.h"
#include "game/core/Identifiers.h"
#include "game/player/Data_User.h"
#include "game/player/rewards/Data_Vault.h"
#include "game/tables/ShopTables.h"
#include "game/tables/Table_Manager.h"

using enum MessageID;

namespace {

Ref<Table_Shop> FindProduct() {
    return Table_Manager::Instance()->GetData<Table_Shop>(ID_ShopGoods::LustrelPass);
}

} // namespace

void UILustrelPass::OnFirstFrame() {
    // Chooses the reward tab by default, but only if no choice has come in yet; otherwise it would
    // override the tab that a navigation asked for.
    if (!_hasTab) SendMessageImmediate(Event_LustrelPath_OnClick_Tap, UILustrelPass_Button_Tap::Tap::Reward);
}

void UILustrelPass::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_LustrelPath_OnClick_Tap);
}

void UILustrelPass::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID == Event_LustrelPath_OnClick_Tap) _hasTab = true;
}

Any UILustrelPass_Button_Tap::GetChoice() const {
    return ButtonTap;
}

void UILustrelPass_Button_Tap::ShowChosen(bool chosen) {
    Enable->SetActive(chosen);
    Normal->SetActive(!chosen);
}

void UILustrelPassTapWindow::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_LustrelPath_OnClick_Tap);
}

void UILustrelPassTapWindow::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != Event_LustrelPath_OnClick_Tap) return;
    const bool isChosen = data.As<UILustrelPass_Button_Tap_Tap>() == Tap;
    // Once made, the page is only switched on and off, so it keeps its state between visits.
    if (_windowObject) return _windowObject->SetActive(isChosen);
    if (!isChosen) return;
    _windowObject = Instantiate(WindowObject, GetGameObject());
    // The new page has missed any earlier announcement of the player, so data that is already
    // known is announced again.
    if (_userData) SendMessageImmediate(Event_Info_UserData, _userData);
}

void UILustrelPassReward_Button_Buy::AwakeImpl() {
    UIButtonBase::AwakeImpl();
    // Dimmed until the player's data arrives and shows whether the pass can still be bought.
    Dim->SetActive(true);
    const auto product = FindProduct();
    Price->SetText(product ? String(product->currency + product->amount) : String(""));
}

void UILustrelPassReward_Button_Buy::SetUserData(const Ref<Data_User>&) {
    UpdateButton();
}

void UILustrelPassReward_Button_Buy::UpdateUserData(const Ref<Data_User>&) {
    UpdateButton();
}

void UILustrelPassReward_Button_Buy::UpdateButton() {
    const auto product = FindProduct();
    // A pass that waits in the vault counts as owned too, which keeps it from being bought a
    // second time. Needs _userData to be set.
    Dim->SetActive(_userData->GetItemCount(ID_Item::LustrelPath) > 0 ||
                   (product && _userData->VaultData->HasVault(product->product_id)));
}

void UILustrelPassReward_Button_Buy::OnClickImpl() {
    if (const auto product = FindProduct(); product && !Dim->IsActive())
        SendMessage(Request_Shop_Commodity, product->product_id);
}
