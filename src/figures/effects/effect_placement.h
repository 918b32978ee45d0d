// Where and in which order effects appear on characters: for timeline commands and for support skills.

#pragma once

#include "figures/actions/command_provider.h"
#include "figures/effects/playing_effect_controller.h"

namespace figures {

// Attaches a playing effect as the settings say. FollowCamera leaves it where it is.
void PlaceAtLocation(PlayingEffectController& effect, const LocatedEffectSettings& settings,
                     engine::SceneObject& location, float groundHeight);

// The same on a target, and as large as that is.
void PlaceOnTarget(PlayingEffectController& effect, const LocatedEffectSettings& settings,
                   const TargetCharacter& target, float groundHeight);

// The point of the stage from which a delay mode counts, before the sides are resolved.
StageLocationType DelayOrigin(EffectDelayMode mode, bool isUserAlly);

// The nearest to `origin` first; for Left the farthest, for Random any.
void SortByDelayMode(std::vector<TargetCharacter>& targets, EffectDelayMode mode, const glm::vec3& origin);

}  // namespace figures
