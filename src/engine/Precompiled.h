#pragma once

// Headers that many files include, compiled only once to save time.

#include "engine/Event.h"
#include "engine/Physics.h"
#include "engine/Routine.h"
#include "engine/Scene.h"
#include "engine/SceneObject.h"
#include "engine/Skeleton.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <coroutine>
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <random>
#include <set>
#include <span>
#include <sstream>
#include <string>
#include <unordered_map>
#include <variant>
#include <vector>
