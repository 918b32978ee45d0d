// The visual effects of the war field: their sizes, and which of them the state of the war requires.

#pragma once

#include <compare>
#include <glm/vec3.hpp>

#include "features/gvg/war/rules/war.h"

namespace gvg {

// The effect files. Their comments list the triggers.
inline constexpr const char* kGvGEffect01Id = "636000001";
inline constexpr const char* kGvGEffect02Id = "636000002";
inline constexpr const char* kGvGDashEffectId = "636000004";

struct GvGEffectSettings {
  float scale = 1, y = 0;  // y is the height above the ground

  // The settings of an effect on a building.
  static GvGEffectSettings GetSetting(std::string_view name, int trigger, eMapObjType type);
};

// An effect that plays as long as its cause exists, from the first effect file.
struct LastingEffect {
  struct Key {
    eGvgEffectType type{};
    int uniqueNo = 0;  // the id of the player, facility or battle
    int trigger = 0;

    auto operator<=>(const Key&) const = default;
  };

  Key key;
  glm::vec3 position{0};
  float scale = 1;
};
// Both sides see the effects of battles; other effects only where the side can see.
std::vector<LastingEffect> LastingEffects(const War& war, eTeam side);

}  // namespace gvg
