#pragma once

#include "game/core/Type_Navigation.h"
#include "game/ui/controls/UIButtonBase.h"

/// Goes to the place that its template names. The two shops that take real money are closed to it.
class UICommonNaviation_Button : public UIButtonBase {
public:
    Type_Navigation Navigation = Type_Navigation::Shop;

protected:
    void OnClickImpl() override;
};
