// The argument of the scene "character_detail": which of the two lists it shows.

#pragma once

#include "features/character/details/rules/equipment_detail_group.h"
#include "scene/navigation/transition.h"

namespace character {

struct CharacterDetailArg : scene::SceneArg {
  explicit CharacterDetailArg(EquipmentDetailGroup group = EquipmentDetailGroup::Character) : group(group) {}

  static auto ForCharacter() { return std::make_shared<CharacterDetailArg>(EquipmentDetailGroup::Character); }
  static auto ForAccessory() { return std::make_shared<CharacterDetailArg>(EquipmentDetailGroup::Accessory); }

  const EquipmentDetailGroup group;
};

}  // namespace character
