/*
 * Gives each bag tab's own value as the choice it stands for.
 */
#include "game/screens/bag/BagButtons.h"

Any UIBag_TabType::GetChoice() const {
    return Type;
}

Any UIBag_TabNavi::GetChoice() const {
    return Tag;
}
