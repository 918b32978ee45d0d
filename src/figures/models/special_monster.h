// Components for monsters with special abilities.

#pragma once

#include "engine/errors.h"
#include "engine/scene/scene_object.h"

namespace figures {

enum class SpecialMonsterType { None, MonsterEquipment };

class SpecialMonsterComponent : public engine::Component {
 public:
  virtual SpecialMonsterType GetSpecialMonsterType() const = 0;
};

// A monster that carries other monsters as equipment. EquipmentTransform attaches them.
class MonsterEquipmentParentSetting : public SpecialMonsterComponent {
 public:
  SpecialMonsterType GetSpecialMonsterType() const override { return SpecialMonsterType::MonsterEquipment; }

  size_t SlotCount() const { return listEquipment->size(); }
  engine::SceneObject& GetLocation(size_t slot) const {
    auto* const node = slot < SlotCount() ? Object().FindRecursively(listEquipment.Get()[slot]) : nullptr;
    if (!node) throw engine::ArgumentOutOfRange(Object().Name() + " has no such equipment slot.", "slot");
    return *node;
  }

  engine::Setting<uint32_t> id{this, "id"};

 private:
  engine::Setting<std::vector<std::string>> listEquipment{this, "listEquipment"};  // the node name for each slot
};

}  // namespace figures
