// A piece's large illustration, the character in 3D, and a line of their voice.

#pragma once

#include "engine/rx/disposable.h"
#include "features/items/equipment/rules/lightweight_equipment.h"

namespace character {

struct FullViewEquipmentDialog {
  // Opens on the illustration.
  static rx::Disposable Create(const items::EquipmentPtr& equipment, std::function<void()> closeAction = {});
  // Shows only the 3D model.
  static rx::Disposable CreateThreeDCharacter(const items::EquipmentPtr& equipment,
                                              std::function<void()> closeAction = {});
};

}  // namespace character
