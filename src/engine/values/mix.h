// Interpolates between two values: 0 returns the first, 1 the second. Other ratios extrapolate.

#pragma once

#include <glm/gtc/quaternion.hpp>

#include "engine/values/rounding.h"

namespace engine {

template <class T>
T Mix(const T& from, const T& to, double ratio) {
  if constexpr (std::is_integral_v<T>) {
    return TruncateTo<T>(std::round(static_cast<double>(from) * (1 - ratio) + static_cast<double>(to) * ratio));
  } else if constexpr (std::is_same_v<T, double>) {
    return from * (1 - ratio) + to * ratio;
  } else {
    return from * static_cast<float>(1 - ratio) + to * static_cast<float>(ratio);
  }
}
inline glm::quat Mix(const glm::quat& from, const glm::quat& to, double ratio) {
  return glm::slerp(from, to, static_cast<float>(ratio));
}

}  // namespace engine
