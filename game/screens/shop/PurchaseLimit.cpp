/*
 * Words a purchase limit for a label, with the text chosen by period.
 */
#include "game/screens/shop/PurchaseLimit.h"

#include "engine/scene/GameObject.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/TextManager.h"

namespace {

// The order is that of the period values, from 0 for the account to 3 for the month.
constexpr const char* KeysByPeriod[] = {"ui_account_purchaseable_count", "ui_day_purchaseable_count",
                                        "ui_week_purchaseable_count", "ui_month_purchaseable_count"};

} // namespace

String PurchaseLimit::ToText() const {
    if (period < 0 || period >= std::ssize(KeysByPeriod)) return "";
    return Format(TextManager::GetText(KeysByPeriod[period]), bought, limit);
}

void PurchaseLimit::ShowOn(const Ref<Label>& label) const {
    // A limit of 0 hides the label, though its text is still set.
    label->GetGameObject()->SetActive(limit > 0);
    label->SetText(ToText());
}
