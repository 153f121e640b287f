#pragma once

#include "engine/files/Resources.h"

/// All that `Resources` keeps at this moment, whether it is shown or not. Those of one kind are in the order of their
/// paths.
List<Ref<Asset>> GetLoadedAssets();
