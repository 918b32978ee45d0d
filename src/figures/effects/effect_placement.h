// Positions effects on characters, and orders their targets: for timeline commands and support skills.

#pragma once

#include "figures/actions/command_provider.h"
#include "figures/effects/playing_effect_controller.h"

namespace figures {

// Attaches a playing effect according to the settings. FollowCamera has no effect here.
void PlaceAtLocation(PlayingEffectController& effect, const LocatedEffectSettings& settings,
                     engine::SceneObject& location, float groundHeight);

// Places an effect on a target, scaled to its size.
void PlaceOnTarget(PlayingEffectController& effect, const LocatedEffectSettings& settings,
                   const TargetCharacter& target, float groundHeight);

// Returns the point of the stage from which a delay mode measures distances, before the sides are resolved.
StageLocationType DelayOrigin(EffectDelayMode mode, bool isUserAlly);

// Sorts the targets by distance from `origin`, the nearest first. With Left the farthest is first; Random shuffles
// them.
void SortByDelayMode(std::vector<TargetCharacter>& targets, EffectDelayMode mode, const glm::vec3& origin);

}  // namespace figures
