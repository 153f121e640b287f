#pragma once

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <coroutine>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <ostream>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include <fmt/format.h>
