/*
 * Registers the two item scenes by name and fills in the shared dialog hooks, so that other
 * features can open equipment and rune dialogs through the hooks alone. It has to run before a
 * scene or hook is used.
 */
#include "features/items/register.h"

#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "features/common/feature_dialogs.h"
#include "features/items/blacksmith/blacksmith_root_behaviour.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "features/items/equipment/equipment_detail_max_parameter_dialog.h"
#include "features/items/equipment/runes/rune_stats_dialog.h"
#include "features/items/inventory/screen/character_top_root_behaviour.h"

namespace items {

void Register() {
  engine::Scenes::Register("blacksmith", [] { engine::Build<BlacksmithRootBehaviour>(); });
  engine::Scenes::Register("character_top", [] { engine::Build<CharacterTopRootBehaviour>(); });

  auto& dialogs = common::FeatureDialogs::Instance();
  // Wrapped in a lambda because Open takes its close callback inside an options struct, while the
  // hook passes a plain function.
  dialogs.openEquipment = [](const EquipmentPtr& piece, std::function<void()> onClose) {
    EquipmentDetailDialog(EquipmentDetailDialog::Source::Empty).Open(piece, {.onClose = std::move(onClose)});
  };
  dialogs.openEquipmentAtMaxGrowth = EquipmentDetailMaxParameterDialog::Open;
  dialogs.openRune = RuneStatsDialog::Open;
}

}  // namespace items
