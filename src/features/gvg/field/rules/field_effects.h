// The visual effects of the war field: how large they are, and which of them the state of the war calls for.

#pragma once

#include <compare>
#include <glm/vec3.hpp>

#include "features/gvg/war/rules/war.h"

namespace gvg {

// The effect files. Each says what its triggers show.
inline constexpr const char* kGvGEffect01Id = "636000001";
inline constexpr const char* kGvGEffect02Id = "636000002";
inline constexpr const char* kGvGDashEffectId = "636000004";

struct GvGEffectSettings {
  float scale = 1, y = 0;  // y: how high above the ground

  // For an effect on a building.
  static GvGEffectSettings GetSetting(std::string_view name, int trigger, eMapObjType type);
};

// Goes on for as long as its cause does. All are in the first file.
struct LastingEffect {
  struct Key {
    eGvgEffectType type{};
    int uniqueNo = 0;  // of the player, facility or battle
    int trigger = 0;

    auto operator<=>(const Key&) const = default;
  };

  Key key;
  glm::vec3 position{0};
  float scale = 1;
};
// Battles are known to everybody; of the rest only what the side sees.
std::vector<LastingEffect> LastingEffects(const War& war, eTeam side);

}  // namespace gvg
