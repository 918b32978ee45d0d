// Journey tests of screens that show equipment icons.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/button.h"
#include "features/common/icons/equipment_icon_view.h"
#include "support/journey_test.h"

namespace character {

struct EquipmentJourney : support::JourneyTest {
  // Touches what is called `name` anywhere below what is called `area`.
  void PressIn(const std::string& area, const std::string& name) {
    Touch([&] { return engine::simulation::FindVisible(area).FindRecursively(name); });
  }

  // Touches the icon of an owned piece.
  void PressPiece(const std::string& area, uint64_t id) {
    Touch([&]() -> engine::SceneObject* {
      const auto* const icon = FindIcon(area, id);
      return icon ? &icon->Button()->Object() : nullptr;
    });
  }

  static common::EquipmentIconView* FindIcon(const std::string& area, uint64_t id) {
    const auto& parent = engine::simulation::FindVisible(area);
    for (auto* const icon :
         parent.GetAllInChildren<common::EquipmentIconView>(engine::SceneObject::Which::ActiveOnly)) {
      if (icon->EquipmentId() == id) return icon;
    }
    return nullptr;
  }

 private:
  void Touch(const std::function<engine::SceneObject*()>& find) {
    WaitUntil([&] { return find() && engine::simulation::FindTouchablePoint(*find()); });
    engine::simulation::Press(*find());
    Settle();
  }
};

}  // namespace character
