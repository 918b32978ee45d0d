// The tracks that all timelines support: model animations and camera shots.

#pragma once

#include "engine/animation/animation_clip.h"
#include "engine/timeline/timeline.h"

namespace engine {

// Animates the object to which the track is bound.
TimelineClip MakeAnimationClip(double start, double duration, AnimationClipPtr animation, double speed = 1);
TimelineTrack MakeAnimationTrack(std::string name, std::vector<TimelineClip> clips);

// Switches to the virtual camera that the player has under that key. The track must be bound to a CameraBrain.
TimelineClip MakeCameraShot(double start, double duration, std::string cameraKey);
TimelineTrack MakeCameraTrack(std::string name, std::vector<TimelineClip> shots);

}  // namespace engine
