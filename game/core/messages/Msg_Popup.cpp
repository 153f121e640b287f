/*
 * Formats a dialog request as text and collects rewards for display.
 */
#include "game/core/messages/Msg_Popup.h"

String Msg_Popup::ToString() const {
    const auto show = [](const Any& value) { return value ? value.ToString() : "null"; };
    return fmt::format("PopMsg[Ti:{}/Te:{}/V1:{}/V2:{}]", show(Title), show(Text), show(Value1), show(Value2));
}

void Msg_Popup_Reward::AddRewardInfo(int type, int id, int amount, bool isSeparation) {
    if (amount == 0) return;

    const auto isSame = [&](const Ref<Item>& other) { return other->Currency == type && other->ItemID == id; };
    // Separation concerns only the item being added: 2 added separately, then 3 of the same kind
    // and id without separation, give one item of 5.
    Ref<Item> item = isSeparation ? nullptr : Rewards.Find(isSame);
    if (!item) {
        item = New<Item>();
        item->Currency = type;
        item->ItemID = id;
        Rewards.Add(item);
    }
    item->Count += amount;
}
