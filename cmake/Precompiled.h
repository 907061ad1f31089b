// Only what nobody here edits, or what nearly every source includes anyway.
#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <coroutine>
#include <cstring>
#include <deque>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <numeric>
#include <optional>
#include <ranges>
#include <set>
#include <span>
#include <sstream>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <variant>
#include <vector>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#ifdef WITH_COMPONENTS
#include "engine/core/Clock.h"
#include "engine/core/Event.h"
#include "engine/core/Log.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#endif

#ifdef WITH_GOOGLETEST
#include <gmock/gmock.h>
#endif
