/*
 * Turns the opening screen and the rune into the buttons of the information dialog: an absent
 * action is hidden, and one mapped to false is shown disabled. The early returns settle the simple
 * cases, so that only `Attach` reaches the equipment checks.
 */
#include "features/items/runes/rules/rune_actions.h"

#include "engine/errors.h"
#include "features/items/runes/rules/rune_mounting.h"
#include "features/items/runes/rules/rune_rarity_up.h"

namespace items {

RuneActions ActionsFor(RuneInfomationType type, const LightweightRune& rune, const puser::Equipment* equipment) {
  using enum RuneAction;
  if (type == RuneInfomationType::None) return {};
  if (type == RuneInfomationType::RarityUpMaterialSelect) return {{Select, true}};
  if (IsMaterial(rune.Master())) return {{Sale, true}};

  RuneActions actions{{Sale, true}, {RarityUp, NextRarityOf(rune.Master()) != nullptr}};
  if (type != RuneInfomationType::Attach) return actions;
  if (!equipment) throw engine::ArgumentError("Attaching a rune needs the equipment.", "equipment");
  // An attached rune gets no Mounting entry at all, while a loose one without a fitting slot keeps
  // a disabled button.
  if (!rune.IsEquipped()) actions[Mounting] = FindMountingSlot(rune.Master(), *equipment).has_value();
  if (GetEquipRuneSlotIndex(*equipment, rune.Id())) actions[Extraction] = true;
  return actions;
}

}  // namespace items
