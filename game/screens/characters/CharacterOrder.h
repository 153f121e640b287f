#pragma once

#include "engine/object/List.h"
#include "engine/object/Ref.h"

class Data_Character_Zovurari;

/// How the lists of the player's characters are sorted, filtered and paged through.
class CharacterOrder {
public:
    enum class Type_Sort { Grade, Level, Rebirth, Max };
    enum class Type_Order { Down, Up }; // highest first, lowest first

    /// What a tap on the sort button, and on the order button, leads to.
    static Type_Sort Next(Type_Sort sort);
    static Type_Order Flip(Type_Order order);

    /// Characters that rank alike stand by rising id, in either order.
    static bool Precedes(const Ref<Data_Character_Zovurari>& a, const Ref<Data_Character_Zovurari>& b, Type_Sort sort,
                         Type_Order order);

    /// The one after (step 1) or before (step -1) `shown`, around both ends. None in an empty list.
    static Ref<Data_Character_Zovurari> Neighbour(const List<Ref<Data_Character_Zovurari>>& characters,
                                                  const Ref<Data_Character_Zovurari>& shown, int step);

    // Kept on the device, for each user.
    static bool IsFavorite(int characterID);
    static void SetFavorite(int characterID, bool favorite);
};
