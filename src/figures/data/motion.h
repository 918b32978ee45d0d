// Animation clips as assets. Besides the engine's channels, a file may contain poses of a rig:
//
//   { "rig": "Motions/Humanoid/rig", "length": 0.6, "poses": [
//     { "at": 0 }, { "at": 0.3, "armR": [-90, 0, 0], "offset": [0, 0.1, 0] }, { "at": 0.6 } ] }
//
// A rig names the nodes that poses may move: { "armR": { "path": "root/spine/armR", "what": "Angles", "rest": […] } }.
// Nodes that a pose leaves out are in their rest position, so no motion depends on the previous one. Poses are
// interpolated smoothly, except for "stepped" nodes.

#pragma once

#include "engine/animation/animation_clip.h"
#include "engine/animation/animator_controller.h"

namespace figures {

// Loads a motion from an open bundle or the built-in resources. It is shared while there are references to it. A
// missing or invalid one is logged and has no effect.
engine::AnimationClipPtr LoadMotion(const std::string& path);

// A field that contains a motion or the path of one.
struct Motion {
  engine::AnimationClipPtr clip = std::make_shared<engine::AnimationClip>();
};
void ReadValue(const engine::Layout& layout, Motion& motion);

// Reads { "states": [ { "path": "Base Layer.Idle", "clip": "Motions/Humanoid/idle",
//                 "leave": [ { "to": "Base Layer.Run", "conditions": [ { "parameter": "Run" } ] } ] } ] }
// A missing or invalid one is logged and returns null; an animator without a controller accepts every state name.
engine::AnimatorControllerPtr LoadAnimatorController(const std::string& path);

}  // namespace figures
