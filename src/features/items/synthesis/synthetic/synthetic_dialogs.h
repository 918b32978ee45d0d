// The dialogs of the single and the batch synthesis. `kind` is UnitSynthetic or EquipmentSynthetic.

#pragma once

#include "features/items/blacksmith/parts/decision_button.h"
#include "features/items/blacksmith/rules/possession_model.h"
#include "features/items/blacksmith/rules/sub_menus.h"

namespace items {

std::vector<InventoryCategory> SyntheticTabs(SubTitleType kind);
std::string SyntheticQuestion(SubTitleType kind);

// Tells the player why a piece that is in use or has runes can't be a base, and returns whether it did.
bool RefuseAsSyntheticBase(const LightweightEquipment& piece, const PossessionModel& list);
// The price, then a second question if a base is locked.
engine::Task<bool> ConfirmSynthesis(ui::PriceQuestion price, bool isAnyLocked);

}  // namespace items
