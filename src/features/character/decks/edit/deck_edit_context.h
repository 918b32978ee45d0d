// The state that the three screens of the deck scene share.

#pragma once

#include "engine/task/task.h"
#include "features/character/decks/rules/deck_equipment_state.h"
#include "features/character/decks/rules/deck_repository.h"
#include "features/character/decks/rules/editors/deck_edit.h"
#include "features/character/decks/selection/equipment_selection_dialog.h"
#include "features/character/stats/rules/observable_parameter.h"
#include "features/items/equipment/rules/owned_repositories.h"

namespace character {

// Decks may share pieces, so a piece that is only in other decks counts as unused here.
class EquipmentStateProviderForDeckScene : public DeckEquipmentStateProvider {
 public:
  using DeckEquipmentStateProvider::DeckEquipmentStateProvider;
  items::EquipmentState GetEquipmentState(uint64_t id) const override;
};

struct DeckEditContext {
  explicit DeckEditContext(const app::StoredContext& stored)
      : owned(stored), decks(stored, owned), states(stored), total(stored), selectionDialog(owned, states) {}

  const items::LightweightEquipmentRepository owned;
  const DeckRepository decks;
  const EquipmentStateProviderForDeckScene states;
  const ObservableParameter total;
  const EquipmentSelectionDialog selectionDialog;
};

// Tells the player why the edit is refused, or sends it and waits for the reply.
engine::Task<> ApplyDeckEdit(DeckEdit edit);

// For a long press on a slot.
rx::Disposable OpenSlotDetail(const items::EquipmentPtr& equipment);

}  // namespace character
