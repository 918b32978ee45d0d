// Animation clips as assets. Besides the engine's channels, a motion may be written as poses of a rig:
//
//   { "rig": "Motions/Humanoid/rig", "length": 0.6, "poses": [
//     { "at": 0 }, { "at": 0.3, "armR": [-90, 0, 0], "offset": [0, 0.1, 0] }, { "at": 0.6 } ] }
//
// A rig names the nodes that poses may move: { "armR": { "path": "root/spine/armR", "what": "Angles", "rest": […] } }.
// What a pose leaves out is at rest, so no motion inherits anything from the one before. Poses are joined smoothly;
// a "stepped" node jumps.

#pragma once

#include "engine/animation/animation_clip.h"
#include "engine/animation/animator_controller.h"

namespace figures {

// From an open bundle or the built-in resources, shared while somebody holds it. A missing or broken one is logged and
// moves nothing.
engine::AnimationClipPtr LoadMotion(const std::string& path);

// A field that holds a motion, or the path of one.
struct Motion {
  engine::AnimationClipPtr clip = std::make_shared<engine::AnimationClip>();
};
void ReadValue(const engine::Layout& layout, Motion& motion);

// { "states": [ { "path": "Base Layer.Idle", "clip": "Motions/Humanoid/idle",
//                 "leave": [ { "to": "Base Layer.Run", "conditions": [ { "parameter": "Run" } ] } ] } ] }
// A missing or broken one is logged and gives null, with which an animator answers to every state.
engine::AnimatorControllerPtr LoadAnimatorController(const std::string& path);

}  // namespace figures
