#include "engine/scene/scene_object.h"

#include <algorithm>
#include <utility>

#include "engine/errors.h"
#include "engine/rx/subject.h"
#include "engine/scene/scene_world.h"

namespace engine {
namespace {

template <class T>
std::vector<T*> Pointers(const std::vector<std::unique_ptr<T>>& owned) {
  std::vector<T*> pointers;
  pointers.reserve(owned.size());
  for (const auto& one : owned) pointers.push_back(one.get());
  return pointers;
}

}  // namespace

SceneObject& SceneObject::Make(std::string name, SceneObject* parent) {
  return Enter(std::unique_ptr<SceneObject>(new SceneObject(std::move(name))), parent);
}

SceneObject::~SceneObject() {
  // Destroy the children first, while the other members are still valid.
  children.clear();
  components.clear();
}

std::string SceneObject::Path() const { return parent ? parent->Path() + '/' + name : name; }

std::vector<std::unique_ptr<SceneObject>>& SceneObject::Siblings() const {
  return parent ? parent->children : SceneWorld::Current().roots;
}

void SceneObject::TellMoved() const {
  if (Placement* const placement = transform.GetPlacement()) placement->Moved();
}

std::unique_ptr<SceneObject> SceneObject::Leave() {
  TellMoved();
  auto& siblings = Siblings();
  const auto place = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
  auto self = std::move(*place);
  siblings.erase(place);
  return self;
}

SceneObject& SceneObject::Enter(std::unique_ptr<SceneObject> object, SceneObject* parent) {
  SceneObject& entered = *object;
  if (parent && parent->IsDestroyed()) {
    // A child that is added to a destroyed object is destroyed, too.
    entered.parent = nullptr;
    SceneWorld::Current().Discard(std::move(object));
    return entered;
  }
  entered.parent = parent;
  entered.Siblings().push_back(std::move(object));
  entered.RefreshActive();
  entered.TellMoved();
  return entered;
}

void SceneObject::SetActive(bool value) {
  if (std::exchange(active, value) != value && !IsDestroyed()) RefreshActive();
}

void SceneObject::RefreshActive() {
  SceneWorld& world = SceneWorld::Current();
  const bool on = active && (parent ? parent->activeInHierarchy : !world.IsBuilding());
  std::vector<Component*> turned;
  TurnTree(on, turned);
  world.Life().Turn(turned);
}

void SceneObject::TurnTree(bool on, std::vector<Component*>& turned) {
  if (std::exchange(activeInHierarchy, on) == on) return;
  for (const auto& component : components) turned.push_back(component.get());
  for (const auto& child : children) child->TurnTree(on && child->active, turned);
}

void SceneObject::SetLayer(int value, bool withChildren) {
  layer = value;
  if (!withChildren) return;
  for (const auto& child : children) child->SetLayer(value, true);
}

void SceneObject::SetParent(SceneObject* next, Keep keep) {
  if (IsDestroyed() || next == parent) return;
  if (next && next->IsInside(*this)) throw ArgumentError("An object can't stand inside itself.", "parent");
  auto self = Leave();
  if (keep == Keep::WorldPlace) StandLike(transform, next);
  Enter(std::move(self), next);
}

void SceneObject::StandLike(const engine::Transform& place, SceneObject* next) {
  const glm::vec3 position = place.Position(), scale = place.Scale();
  const glm::quat rotation = place.Rotation();
  parent = next;
  transform.SetPosition(position);
  transform.SetRotation(rotation);
  transform.SetScale(scale);
}

bool SceneObject::IsInside(const SceneObject& other) const {
  return this == &other || (parent && parent->IsInside(other));
}

std::vector<SceneObject*> SceneObject::Children() const { return Pointers(children); }
std::vector<Component*> SceneObject::Components() const { return Pointers(components); }

size_t SceneObject::SiblingIndex() const {
  const auto& siblings = Siblings();
  const auto place = std::ranges::find(siblings, this, [](const auto& sibling) { return sibling.get(); });
  return static_cast<size_t>(place - siblings.begin());
}

void SceneObject::SetSiblingIndex(size_t index) {
  if (IsDestroyed()) return;
  auto& siblings = Siblings();
  const auto from = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
  const auto to = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
  if (from < to)
    std::rotate(from, from + 1, to + 1);
  else
    std::rotate(to, from, from + 1);
  TellMoved();
}

void SceneObject::MoveToFront() { SetSiblingIndex(Siblings().size() - 1); }

Component& SceneObject::Attach(Kind& kind, bool isCopy) {
  if (!kind.make) throw InvalidOperation(kind.Name() + " can't be added to an object: it is no component class.");
  Component& component = *components.emplace_back(kind.make());
  component.object = this;
  component.kind = &kind;
  component.Attached(isCopy);
  if (activeInHierarchy && !IsDestroyed()) SceneWorld::Current().Life().Turn({&component});
  return component;
}

SceneObject* SceneObject::Child(std::string_view wanted) const {
  const auto found =
      std::ranges::find(children, wanted, [](const auto& child) { return std::string_view(child->name); });
  return found != children.end() ? found->get() : nullptr;
}

SceneObject* SceneObject::FindRecursively(std::string_view wanted) {
  if (name == wanted) return this;
  for (const auto& child : children) {
    if (SceneObject* const found = child->FindRecursively(wanted)) return found;
  }
  return nullptr;
}

void SceneObject::Destroy() {
  if (!IsDestroyed()) SceneWorld::Current().Discard(Leave());
}

void SceneObject::DestroyNow() {
  Destroy();
  SceneWorld& world = SceneWorld::Current();
  if (!world.Life().IsRunningHooks()) world.DeleteDestroyed();
}

void SceneObject::MarkTreeDestroyed() {
  MarkDestroyed();
  for (const auto& component : components) component->MarkDestroyed();
  for (const auto& child : children) child->MarkTreeDestroyed();
}

void SceneObject::KeepTreeParts() {
  for (const auto& component : components) component->KeepParts();
  for (const auto& child : children) child->KeepTreeParts();
}

void SceneObject::DontDestroyOnLoad() {
  SceneObject* root = this;
  while (root->parent) root = root->parent;
  root->persistent = true;
}

}  // namespace engine
