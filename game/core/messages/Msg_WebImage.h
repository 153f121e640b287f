#pragma once

#include "engine/object/Any.h"

class Texture;

/// Asks for a picture from the web.
class Msg_WebImage : public Object {
public:
    String URL;
    Callback<void(const Ref<Texture>&)> CallBack;
};
