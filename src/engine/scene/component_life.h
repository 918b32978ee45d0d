// Calls the hooks of components in their order and logs their exceptions.

#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {

class ComponentLife {
 public:
  // Their objects became active or inactive. All new ones are created before any is enabled.
  void Turn(const std::vector<Component*>& components);
  // Calls Enabled or Disabled, if its state changed.
  void Refresh(Component& component);
  // Calls the last hooks and disposes what it owns.
  void End(Component& component);
  // Before destroyed components are deleted.
  void ForgetEnded();

  void RunStarts();
  void RunUpdates() { Run(Hook::Update, &Component::Update); }
  void RunLateUpdates() { Run(Hook::LateUpdate, &Component::LateUpdate); }
  void RunFixedUpdates() { Run(Hook::FixedUpdate, &Component::FixedUpdate); }

  bool IsRunningHooks() const { return depth > 0; }

  enum Hook { Update, LateUpdate, FixedUpdate, kHooks };
  // A class turned out to have no such hook of its own.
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
