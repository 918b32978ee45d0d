// Settings in a resource file of their own, shared by several views:
//
//   struct GradientPreset : Block { Setting<Color> top{this, "top", kWhite}; … };
//   Setting<Shared<GradientPreset>> preset{this, "preset"};     // layouts contain the resource's path
//   const auto tiers = LoadSettings<TierSettings>("Graphics/TierSettings");

#pragma once

#include "engine/scene/fields.h"

namespace engine {

template <class T>
using Shared = std::shared_ptr<const T>;

Shared<Block> LoadSettings(const std::string& path, std::unique_ptr<Block> (*make)());

// Returns an instance that is shared while there are references to it; null if the resource is missing.
template <class T>
Shared<T> LoadSettings(const std::string& path) {
  return std::static_pointer_cast<const T>(LoadSettings(path, [] { return std::unique_ptr<Block>(new T()); }));
}

template <class T>
  requires std::is_base_of_v<Block, T>
void ReadValue(const Layout& layout, Shared<T>& value) {
  value = LoadSettings<T>(layout.Text());
}

}  // namespace engine
