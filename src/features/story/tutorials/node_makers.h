// Mark nodes of recycled inventory lists as tutorial targets. A list calls Mark whenever it binds a node and disposes
// the handle when the node is reused. A list without a tutorial has no maker.

#pragma once

#include "ui/tutorial_targets/tutorial_event_system.h"

namespace pmaster {
class Item;
}

namespace story {

// Marks the node of the first line's main weapon.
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
