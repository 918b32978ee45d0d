// The dialogs of other features that widgets of this area open: a closed list, so that the area depends on no feature.
// Each area's register.cpp sets its own.

#pragma once

#include "app/singleton.h"
#include "engine/rx/disposable.h"
#include "engine/task/task.h"
#include "features/items/equipment/rules/lightweight_equipment.h"

namespace pmaster {
class Rune;
}

namespace common {

struct FeatureDialogs : app::Singleton<FeatureDialogs, app::Lifetime::Process> {
  using Action = std::function<void()>;
  using Wait = std::function<engine::Task<>()>;

  // ---- contents that have no scene
  Action openChat, openAdvertisingPortal;
  Wait openOwnProfile, openLoginBonuses;

  // ---- details of a reward
  std::function<rx::Disposable(const items::EquipmentPtr&, Action onClose)> tryOnEquipment;
  std::function<void(const items::EquipmentPtr&, Action onClose)> openEquipment;
  std::function<rx::Disposable(uint32_t equipmentId)> openEquipmentAtMaxGrowth;
  std::function<void(const pmaster::Rune&, Action onClose)> openRune;
};

}  // namespace common
