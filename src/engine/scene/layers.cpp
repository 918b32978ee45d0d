#include "engine/scene/layers.h"

#include <algorithm>
#include <string>
#include <vector>

#include "engine/errors.h"

namespace engine {

int Layer(std::string_view name) {
  static std::vector<std::string> names{"Default"};
  const auto found = std::ranges::find(names, name);
  if (found != names.end()) return static_cast<int>(found - names.begin());
  if (names.size() == 32) throw InvalidOperation("There is no room for another layer: " + std::string(name));
  names.emplace_back(name);
  return static_cast<int>(names.size()) - 1;
}

uint32_t LayerMask(std::initializer_list<std::string_view> names) {
  uint32_t mask = 0;
  for (const auto name : names) mask |= 1u << Layer(name);
  return mask;
}

}  // namespace engine
