// Tracks that every timeline can have: movements of a model and shots of a camera.

#pragma once

#include "engine/animation/animation_clip.h"
#include "engine/timeline/timeline.h"

namespace engine {

// Moves the object that the track is bound to.
TimelineClip MakeAnimationClip(double start, double duration, AnimationClipPtr animation, double speed = 1);
TimelineTrack MakeAnimationTrack(std::string name, std::vector<TimelineClip> clips);

// Shows what the virtual camera sees that the player has under that key. Such tracks are bound to a CameraBrain.
TimelineClip MakeCameraShot(double start, double duration, std::string cameraKey);
TimelineTrack MakeCameraTrack(std::string name, std::vector<TimelineClip> shots);

}  // namespace engine
