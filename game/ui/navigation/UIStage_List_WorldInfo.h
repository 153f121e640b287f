#pragma once

#include "engine/object/Ref.h"

namespace Network {
struct Game_events;
}

/// The world whose stages are to be shown.
class UIStage_List_WorldInfo : public Object {
public:
    int WorldID = 0;
    Ref<Network::Game_events> EventInfo; // the running discount on hearts, if the sender knows of one
};
