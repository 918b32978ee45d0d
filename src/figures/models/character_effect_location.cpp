/*
 * Finds the attach points of a model by node name, keeps them as weak references in an array
 * indexed by LocationType, and hands them out. Lookups run FindNodes first, so they also work
 * before Created was called. Extension points are the exception: they have no node at first and
 * are made when GetLocation is first asked for them.
 */
#include "figures/models/character_effect_location.h"

#include "engine/effects/vfx_instance.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"

namespace figures {

using engine::EnumName;
using engine::SceneObject;

namespace {

// Both tests depend on the order of LocationType: the effect points must stay contiguous and the
// extension points last.
bool IsEffectPoint(LocationType type) { return type >= LocationType::Effect01 && type <= LocationType::Effect05; }
bool IsExtension(LocationType type) { return type >= LocationType::Eextension01; }

}  // namespace

void CharacterEffectLocation::FindNodes() {
  // The flag is set before the search, so the names are looked up once per object; nodes that are
  // added or renamed later aren't noticed.
  if (std::exchange(hasFoundNodes, true)) return;
  // The order must match LocationType because the index is cast to it, so index 2 is Head. The
  // nine names leave the last two of the eleven slots empty for the extension points.
  const NodeName* const names[] = {&root,     &spineCenter, &head,     &effect01,   &effect02,
                                   &effect03, &effect04,    &effect05, &weakPoint01};
  for (size_t i = 0; i < std::size(names); ++i) {
    const auto type = static_cast<LocationType>(i);
    nodes[i] = Object().FindRecursively(names[i]->Get());
    if (!nodes[i] && !IsEffectPoint(type))
      engine::LogError(Object().Name() + "のnode:" + EnumName(type) + "がnullです");
  }
}

engine::Weak<SceneObject>& CharacterEffectLocation::NodeOf(LocationType type) {
  FindNodes();
  return nodes.at(static_cast<size_t>(type));
}

SceneObject& CharacterEffectLocation::GetLocation(LocationType type) {
  // An inactive node isn't returned either: an inactive Effect03 leads to the root, an inactive
  // Head throws. The fallback can't recurse endlessly, since a missing root is no effect point and
  // throws as well.
  if (IsActiveLocation(type)) return *NodeOf(type);
  if (IsExtension(type) && !NodeOf(type)) return MakeExtension(type);
  if (!IsEffectPoint(type))
    throw engine::ArgumentError(Object().Name() + "のnode" + EnumName(type) + "がnullです", "type");
  engine::LogWarning(
      engine::Format("Requested effect location {0} is not set on {1}", EnumName(type), Object().Name()));
  return GetLocation(LocationType::EffectRoot);
}

SceneObject& CharacterEffectLocation::MakeExtension(LocationType type) {
  const bool isFirst = type == LocationType::Eextension01;
  const std::string& parentName = isFirst ? parentExtension01.Get() : parentExtension02.Get();
  SceneObject* const parent = parentName.empty() ? nullptr : Object().FindRecursively(parentName);
  if (!parent) {
    engine::LogWarning(engine::Format("Requested effect rextension location {0} is not set Parent on {1}",
                                      EnumName(type), Object().Name()));
    return GetLocation(LocationType::EffectRoot);
  }
  SceneObject& point = SceneObject::Make(EnumName(type), parent);
  point.Transform().SetLocalPosition(isFirst ? offsetExtension01.Get() : offsetExtension02.Get());
  // Stored so that the next request finds this point instead of making another.
  NodeOf(type) = point;
  return point;
}

bool CharacterEffectLocation::IsActiveLocation(LocationType type) { return NodeOf(type) && NodeOf(type)->IsActive(); }

std::vector<SceneObject*> CharacterEffectLocation::GetLocationList() {
  FindNodes();
  std::vector<SceneObject*> found;
  for (const auto& node : nodes) {
    if (node) found.push_back(node.Get());
  }
  return found;
}

glm::vec3 CharacterEffectLocation::StatusPosition() {
  const engine::Transform& base = NodeOf(LocationType::EffectRoot)->Transform();
  const SceneObject* const parent = Object().Parent();
  // The offset turns with the model and is scaled per axis. An offset of (0, 2, 0) on an upright
  // model whose parent has scale 1.5 ends 3 above the root.
  const glm::vec3 scale = parent ? parent->Transform().LocalScale() : base.Scale();
  return base.Position() + Object().Transform().TransformDirection(statusOffset) * scale;
}

void CharacterEffectLocation::DetachEffects() {
  for (SceneObject* const location : GetLocationList()) {
    for (SceneObject* const child : location->Children()) {
      if (child->Get<engine::VfxInstance>()) child->SetParent(nullptr, SceneObject::Keep::WorldPlace);
    }
  }
}

// Works on the nodes, not on their names: a node of `to` becomes active exactly if `from` has that
// node, whether active there or not. Points that `from` lacks then count as unavailable in
// GetLocation.
void CharacterEffectLocation::CopyStatus(CharacterEffectLocation& to, CharacterEffectLocation& from) {
  for (int i = 0; i < kLocationTypeCount; ++i) {
    const auto type = static_cast<LocationType>(i);
    if (const auto& node = to.NodeOf(type)) node->SetActive(static_cast<bool>(from.NodeOf(type)));
  }
  to.statusOffset = from.statusOffset.Get();
}

}  // namespace figures
