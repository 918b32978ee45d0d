// Scene objects belong to one of 32 named layers, by which cameras and ray casts filter them.

#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace engine {

// Returns a layer's number; a new name gets the next free one. 0 is "Default".
int Layer(std::string_view name);

inline constexpr uint32_t kAllLayers = ~0u;
uint32_t LayerMask(std::initializer_list<std::string_view> names);

}  // namespace engine
