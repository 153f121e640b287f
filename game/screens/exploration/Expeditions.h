#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

class Data_User;
class Data_World;
class Msg_Popup;
class Table_World;
namespace Network {
class Packet_WorldSearchComplete;
}

/// The buildings that expeditions find, in the order in which the player's data and the server list them.
enum class Type_SearchBuilding { Mine, Key, Factory, Energy };

/// What the screens of the exploration ("search") have in common.
class Expeditions {
public:
    /// "Left today: 7/10".
    static String CountText(const Ref<Data_User>& user);
    /// "Duration : 1 h 30 min".
    static String DurationText(const Ref<Table_World>& world);

    /// A land sends and takes in parties once the last stage of its first difficulty is cleared.
    static bool IsOpen(const Ref<Data_User>& user, const Ref<Table_World>& world);
    /// The same, but if not, the player is told so.
    static bool MayEnter(const Ref<Data_User>& user, const Ref<Table_World>& world);

    /// If today's are used up, the player is told so.
    static bool MayStartAnother(const Ref<Data_User>& user);

    /// For `Call_Popup_ShowDialog_ImmediatelyComplete`, still without its callback.
    static Ref<Msg_Popup> MakeOffer(const String& actionKey, const String& textKey, int currency, int price);

    static void OpenSetUp(const Ref<Table_World>& world);
    /// The members are copied, without the empty slots.
    static void OpenResult(const Ref<Network::Packet_WorldSearchComplete>& packet, const Ref<Table_World>& row,
                           const Ref<Data_World>& world, const List<int>& members);
};
