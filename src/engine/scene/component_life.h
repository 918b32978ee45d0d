// Calls the life cycle hooks of components and logs their exceptions.

#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {

class ComponentLife {
 public:
  // Updates components whose objects became active or inactive. All Created hooks run before the first Enabled.
  void Turn(const std::vector<Component*>& components);
  // Calls Enabled or Disabled if the component's state has changed.
  void Refresh(Component& component);
  // Calls the last hooks and disposes the component's subscriptions.
  void End(Component& component);
  // Removes destroyed components from the lists, before they are deleted.
  void ForgetEnded();

  void RunStarts();
  void RunUpdates() { Run(Hook::Update, &Component::Update); }
  void RunLateUpdates() { Run(Hook::LateUpdate, &Component::LateUpdate); }
  void RunFixedUpdates() { Run(Hook::FixedUpdate, &Component::FixedUpdate); }

  bool IsRunningHooks() const { return depth > 0; }

  enum Hook { Update, LateUpdate, FixedUpdate, kHooks };
  // Notes that a class doesn't override a hook.
  void Lacks(const Component& component, Hook hook);

 private:
  void Call(Component& component, void (Component::*hook)());
  void Run(Hook hook, void (Component::*call)());

  std::vector<Component*> starting;
  std::vector<Component*> each[kHooks];  // in the order in which they started
  int depth = 0;
  bool ended = false;
  bool lacking = false;
};

}  // namespace engine
