// Mark nodes of recycled inventory lists as tutorial targets. A list calls Mark when it binds a node, and disposes the
// handle when the node is reused. Lists have a maker only during a tutorial.

#pragma once

#include "ui/tutorial_targets/tutorial_event_system.h"

namespace pmaster {
class Item;
}

namespace story {

// Marks the node of the main weapon in the first job deck line.
class EquippedWeaponNodeMaker {
 public:
  explicit EquippedWeaponNodeMaker(ui::TutorialEvCode::Enum code);
  rx::Disposable Mark(engine::Button& button, uint64_t equipmentId) const;

 private:
  ui::TutorialEvCode::Enum code;
};

// Marks the first node of the smallest level-up material, and of the smallest enhancement material.
struct MaterialItemNodeMaker {
  rx::Disposable Mark(engine::Button& button, const pmaster::Item& item) const;
};

}  // namespace story
