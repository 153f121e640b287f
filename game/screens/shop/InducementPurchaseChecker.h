#pragma once

#include "engine/object/Ref.h"

class Data_User;
class Table_Shop;

/// The package that is offered to a player who has just cleared a certain stage.
class InducementPurchaseChecker : public Object {
public:
    Ref<Table_Shop> TableGoods; // none when no offer applies

    InducementPurchaseChecker(int stageID, const Ref<Data_User>& userData);

    /// The offer after a stage is switched off: always false.
    bool IsFirstPopupViewAble() const;

    /// Notes the offer and its time on the device, and opens its popup.
    void ShowFirstPopup();

private:
    Ref<Data_User> _userData;
};
