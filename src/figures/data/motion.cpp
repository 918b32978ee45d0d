/*
 * Turns JSON into animation clips and animator controllers. For a clip with poses, ReadMotion
 * checks the node names against the rig, and ChannelOf gathers three keys per pose, one for each
 * axis, which JoinKeys makes into curves. LoadMotion shares clips by path, and a Motion field
 * reaches it through ReadValue, so a controller's clips are loaded while its file is being read.
 * Format errors travel up to TryReadResource, which logs them.
 */
#include "figures/data/motion.h"

#include <glm/vec3.hpp>
#include <limits>
#include <map>

#include "engine/errors.h"
#include "figures/data/preset.h"

namespace figures {
namespace {

using engine::AnimationChannel;
using engine::AnimationClip;
using engine::CurveKey;
using engine::Layout;

struct RigNode {
  std::string path;
  AnimationChannel::What what = AnimationChannel::Angles;
  glm::vec3 rest{0};
  bool stepped = false;

  DATA_FIELDS(path, what, rest, stepped)
};

// Sets slopes to 0 at both ends and at turning points, so that the curve never exceeds a pose.
void Smooth(std::vector<CurveKey>& keys) {
  for (size_t i = 1; i + 1 < keys.size(); ++i) {
    const float before = (keys[i].value - keys[i - 1].value) / (keys[i].time - keys[i - 1].time);
    const float after = (keys[i + 1].value - keys[i].value) / (keys[i + 1].time - keys[i].time);
    // The harmonic mean leans towards the flatter side: slopes of 1 and 3 give 2 * 1 * 3 / 4 =
    // 1.5, not 2. Opposite or zero slopes leave the tangents as they are.
    if (before * after > 0) keys[i].inTangent = keys[i].outTangent = 2 * before * after / (before + after);
  }
}

engine::Curve JoinKeys(std::vector<CurveKey> keys, bool stepped) {
  // A value that never changes needs a single key. ReadMotion returns early without poses, so keys
  // is not empty here.
  if (std::ranges::all_of(keys, [&](const CurveKey& key) { return key.value == keys.front().value; })) keys.resize(1);
  if (stepped) {
    for (CurveKey& key : keys) key.inTangent = key.outTangent = std::numeric_limits<float>::infinity();
  } else {
    Smooth(keys);
  }
  return engine::Curve(std::move(keys));
}

AnimationChannel ChannelOf(const std::string& name, const RigNode& node, const Layout& poses) {
  std::array<std::vector<CurveKey>, 3> keys;
  for (size_t i = 0; i < poses.Size(); ++i) {
    glm::vec3 value = node.rest;
    if (const Layout posed = poses[i][name]) posed.Read(value);
    const auto time = static_cast<float>(poses[i]["at"].Number());
    // Equal times are refused too, since Smooth divides by the time between keys. Comparing one
    // axis is enough, as all three get the same times.
    if (i > 0 && time <= keys[0].back().time) throw engine::FormatError("Its poses are not in the order of time.");
    for (int axis = 0; axis < 3; ++axis) keys[static_cast<size_t>(axis)].push_back({time, value[axis]});
  }
  AnimationChannel channel{node.path, node.what};
  for (size_t axis = 0; axis < keys.size(); ++axis) channel.axes[axis] = JoinKeys(keys[axis], node.stepped);
  return channel;
}

AnimationClip ReadMotion(const Layout& layout) {
  AnimationClip clip;
  layout.Read(clip);
  const Layout poses = layout["poses"];
  if (poses.Size() == 0) return clip;

  const Layout rig = engine::LoadLayout(layout["rig"].Text());
  for (size_t i = 0; i < poses.Size(); ++i) {
    // ChannelOf only looks up names from the rig, so a misspelled node would otherwise be ignored
    // silently.
    for (const std::string& name : poses[i].Names()) {
      if (name != "at" && !rig[name]) throw engine::FormatError("Its rig has no node '" + name + "'.");
    }
  }
  for (const std::string& name : rig.Names()) {
    RigNode node;
    rig[name].Read(node);
    clip.channels.push_back(ChannelOf(name, node, poses));
  }
  return clip;
}

struct ConditionData : engine::AnimatorCondition {
  DATA_FIELDS(parameter, test, value)
};

struct TransitionData {
  std::string to;
  std::vector<ConditionData> conditions;
  // Negative means that no time was given; ToTransitions turns it into nullopt.
  double after = -1;

  DATA_FIELDS(to, conditions, after)
};

struct AnimatorStateData {
  std::string path;
  Motion clip;
  float speed = 1;
  std::string speedParameter;
  std::vector<TransitionData> leave;

  DATA_FIELDS(path, clip, speed, speedParameter, leave)
};

struct ControllerData {
  std::vector<AnimatorStateData> states;
  std::vector<TransitionData> fromAnywhere;

  DATA_FIELDS(states, fromAnywhere)
};

std::vector<engine::AnimatorTransition> ToTransitions(const std::vector<TransitionData>& written) {
  std::vector<engine::AnimatorTransition> transitions;
  for (const auto& [to, conditions, after] : written)
    transitions.push_back(
        {to, {conditions.begin(), conditions.end()}, after < 0 ? std::nullopt : std::optional(after)});
  return transitions;
}

}  // namespace

engine::AnimationClipPtr LoadMotion(const std::string& path) {
  // Weak pointers let an unused clip be freed. A failed load isn't stored, so the next call tries
  // and logs again.
  static std::map<std::string, std::weak_ptr<const AnimationClip>> loaded;
  if (auto held = loaded[path].lock()) return held;
  const auto clip = std::make_shared<AnimationClip>();
  if (TryReadResource(path, [&](const Layout& layout) { *clip = ReadMotion(layout); })) loaded[path] = clip;
  return clip;
}

void ReadValue(const Layout& layout, Motion& motion) {
  // A layout with keys is an inline motion; one without is taken as a path.
  const bool isPath = layout.Names().empty();
  motion.clip = isPath ? LoadMotion(layout.Text()) : std::make_shared<AnimationClip>(ReadMotion(layout));
}

engine::AnimatorControllerPtr LoadAnimatorController(const std::string& path) {
  const auto data = LoadPreset<ControllerData>(path);
  if (data.states.empty()) return nullptr;
  engine::AnimatorController controller{.name = path, .states = {}, .fromAnywhere = ToTransitions(data.fromAnywhere)};
  // A state's clip is never null, as Motion starts with an empty clip and ReadValue replaces it
  // only with another clip.
  for (const AnimatorStateData& state : data.states)
    controller.states.push_back(
        {state.path, *state.clip.clip, state.speed, state.speedParameter, ToTransitions(state.leave)});
  return std::make_shared<engine::AnimatorController>(std::move(controller));
}

}  // namespace figures
