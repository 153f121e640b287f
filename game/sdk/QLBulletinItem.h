#pragma once

#include "engine/object/Ref.h"
#include "engine/object/String.h"

/// One of the publisher's bulletins.
class QLBulletinItem : public Object {
public:
    String content; // HTML
};
