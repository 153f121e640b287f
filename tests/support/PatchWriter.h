#pragma once

#include "engine/object/Any.h"

/// The MS-NRBF stream of a patch or of one of its records, laid out as the format's own writer does it: objects follow
/// each other and are linked by id, a class is described once, and the array of a list has room to spare.
Bytes WriteObjectGraph(const Any& root);
