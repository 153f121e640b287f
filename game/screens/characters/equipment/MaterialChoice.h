#pragma once

#include "engine/object/Any.h"
#include "engine/object/Map.h"
#include "game/core/bus/MessageID.h"

class Data_Equipment;
class Table_Enchant;

namespace Network {
class ItemInfo;
}

/// The materials that have been put towards the next try at an enhancement or an enchant, with its chance and price.
/// Every part of the screen keeps one of its own, and all follow the same messages, so what is shown is what is sent.
class MaterialChoice : public Object {
public:
    enum class Work { Enhance, Enchant };

    /// The messages of one kind of work.
    struct Steps {
        MessageID proposed; // one more unit, by its button
        MessageID accepted; // by the rate panel, if the gold suffices
        MessageID full;     // success is certain
        MessageID cancelled;
        MessageID tried;
    };

    explicit MaterialChoice(Work work) : _work(work) {}

    Ref<Data_Equipment> Equipment;
    Ref<Table_Enchant> Enchant;

    Steps GetSteps() const;
    /// Those that change the choice.
    List<MessageID> Messages() const;
    /// False for a message that means nothing to it.
    bool Follow(MessageID msgID, const Any& data);

    bool IsEmpty() const;
    int CountOf(int itemID) const;
    /// For a request, in the order in which they were first chosen.
    List<Ref<Network::ItemInfo>> ToItems() const;
    /// Between the request for an enhancement and the showing of its result, which nothing may give away.
    bool IsWaiting() const;
    /// The enchant is on the equipment already.
    bool IsApplied() const;

    /// Whether there is a row for the equipment's level, or an enchant. Without one the rest gives 0.
    bool HasTerms() const;
    // In percent, up to 100.
    float UnitRate(int itemID) const;
    int TotalRate() const;
    int Gold() const;
    /// If so many of that material were chosen.
    int GoldWith(int itemID, int count) const;

private:
    Work _work;
    Map<int, int> _addCount; // by item
    bool _direction = false;
};
