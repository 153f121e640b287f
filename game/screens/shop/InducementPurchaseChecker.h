#pragma once

#include "engine/object/Ref.h"

class Data_User;
class Table_Shop;

/// The package that is offered to a player who has just cleared a certain stage, for some hours from its first showing.
class InducementPurchaseChecker : public Object {
public:
    static constexpr int OfferHours = 4;

    Ref<Table_Shop> TableGoods; // none when no offer applies

    InducementPurchaseChecker(int stageID, const Ref<Data_User>& userData);

    /// For the offer that the device has noted.
    InducementPurchaseChecker(const Ref<Data_User>& userData, int shopID);

    /// The offer after a stage is switched off: always false.
    bool IsFirstPopupViewAble() const;

    /// Whether this is the noted offer, has not been bought, and still runs.
    bool IsAfterPopupViewAble() const;

    /// Of the noted offer; 0 when its time cannot be read.
    static int LeftSeconds();

    /// Forgets the noted offer.
    void InitSaveData();

    /// Notes the offer and its time on the device, and opens its popup.
    void ShowFirstPopup();
    void ShowAfterPopup();

private:
    void Open();

    Ref<Data_User> _userData;
};
