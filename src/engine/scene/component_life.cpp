#include "engine/scene/component_life.h"

#include <algorithm>
#include <utility>

#include "engine/log.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

struct Counting {
  explicit Counting(int& depth) : depth(depth) { ++depth; }
  ~Counting() { --depth; }
  int& depth;
};

}  // namespace

void ComponentLife::Call(Component& component, void (Component::*hook)()) {
  const Counting counting(depth);
  try {
    (component.*hook)();
  } catch (...) {
    LogException(std::current_exception());
  }
}

void ComponentLife::Turn(const std::vector<Component*>& components) {
  for (Component* const component : components) {
    if (component->created || component->IsDestroyed() || !component->object->IsActiveInHierarchy()) continue;
    component->created = true;
    Call(*component, &Component::Created);
  }
  for (Component* const component : components) Refresh(*component);
}

void ComponentLife::Refresh(Component& component) {
  if (component.IsDestroyed()) return;
  const bool run = component.created && component.IsActiveAndEnabled();
  if (std::exchange(component.running, run) == run) return;
  if (run && !component.started) starting.push_back(&component);
  Call(component, run ? &Component::Enabled : &Component::Disabled);
}

void ComponentLife::End(Component& component) {
  if (std::exchange(component.running, false)) Call(component, &Component::Disabled);
  if (std::exchange(component.created, false)) Call(component, &Component::Destroyed);
  ended = true;
}

void ComponentLife::ForgetEnded() {
  if (!std::exchange(ended, false)) return;
  const auto gone = [](const Component* component) { return component->IsDestroyed(); };
  std::erase_if(starting, gone);
  for (auto& list : each) std::erase_if(list, gone);
}

void ComponentLife::RunStarts() {
  // Use an index, as Started hooks may activate further components, which start in the same frame.
  for (size_t i = 0; i < starting.size(); ++i) {
    Component& component = *starting[i];
    // Skip components that were deactivated meanwhile; they are queued again when they are activated.
    if (!component.running || component.IsDestroyed() || std::exchange(component.started, true)) continue;
    Call(component, &Component::Started);
    for (int hook = 0; hook < kHooks; ++hook) {
      if (component.kind->updates[hook]) each[hook].push_back(&component);
    }
  }
  starting.clear();
}

void ComponentLife::Lacks(const Component& component, Hook hook) {
  component.kind->updates[hook] = false;
  lacking = true;
}

void ComponentLife::Run(Hook hook, void (Component::*call)()) {
  const Counting counting(depth);
  const std::vector<Component*>& list = each[hook];
  // A single try block around many calls is faster. After an exception, the outer loop continues with the next
  // component.
  for (size_t i = 0; i < list.size();) {
    try {
      for (; i < list.size(); ++i) {
        Component& component = *list[i];
        if (!component.running || component.IsDestroyed()) continue;
        (component.*call)();
      }
    } catch (...) {
      LogException(std::current_exception());
      ++i;
    }
  }
  if (!std::exchange(lacking, false)) return;
  std::erase_if(each[hook], [hook](const Component* component) { return !component->kind->updates[hook]; });
}

}  // namespace engine
