#include "features/character/decks/rules/deck_equipment_state.h"

#include "app/stored_data/job_deck_queries.h"
#include "app/stored_data/player_queries.h"

namespace character {
namespace {

using items::EquipmentState;
using StateIndex = std::unordered_map<uint64_t, EquipmentState>;

// An id keeps the first state that it is given.
void Mark(StateIndex& index, const std::vector<uint64_t>& ids, EquipmentState state) {
  for (const uint64_t id : ids) {
    if (id != 0) index.emplace(id, state);
  }
}

void MarkDeck(StateIndex& index, const puser::JobDeck& deck, EquipmentState main, EquipmentState sub) {
  Mark(index, app::MainEquipmentIds(deck), main);
  Mark(index, app::SubEquipmentIds(deck), sub);
  Mark(index, app::StylishEquipmentIds(deck), EquipmentState::EquippedAsStylish);
}

void MarkFavorites(StateIndex& index, const puser::Player& player) {
  Mark(index, {player.favorite_equipment_id_1(), player.favorite_equipment_id_2(), player.favorite_equipment_id_3()},
       EquipmentState::EquippedAsFavorite);
  Mark(index,
       {player.favorite_equipment_id_1_costume(), player.favorite_equipment_id_1_stylish_head(),
        player.favorite_equipment_id_1_stylish_body(), player.favorite_equipment_id_2_costume(),
        player.favorite_equipment_id_2_stylish_head(), player.favorite_equipment_id_2_stylish_body(),
        player.favorite_equipment_id_3_costume(), player.favorite_equipment_id_3_stylish_head(),
        player.favorite_equipment_id_3_stylish_body()},
       EquipmentState::EquippedAsStylish);
}

StateIndex BuildStateIndex(const app::StoredContext& stored) {
  StateIndex index;
  if (const auto current = app::CurrentJobDeck(stored))
    MarkDeck(index, *current, EquipmentState::EquippedAsMain, EquipmentState::EquippedAsSub);
  for (const auto& [id, deck] : stored.Get<proto::StoredJobDeck>())
    MarkDeck(index, *deck, EquipmentState::EquippedAsOther, EquipmentState::EquippedAsOther);
  if (const auto player = stored.Get<puser::Player>()) MarkFavorites(index, *player);
  return index;
}

}  // namespace

DeckEquipmentStateProvider::DeckEquipmentStateProvider(const app::StoredContext& stored) : stored(stored) {
  // Subscribed before any listener of the change signal, so none of them sees a stale index.
  const auto invalidate = [this](const auto&) { index.reset(); };
  subscriptions << stored.ObserveStoredData<puser::Player>().Subscribe(invalidate);
  subscriptions << stored.ObserveStoredData<proto::StoredJob>().Subscribe(invalidate);
  subscriptions << stored.ObserveStoredData<proto::StoredJobDeck>().Subscribe(invalidate);
}

EquipmentState DeckEquipmentStateProvider::GetEquipmentState(uint64_t id) const {
  if (!index) index = BuildStateIndex(stored);
  const auto found = index->find(id);
  return found == index->end() ? EquipmentState::Free : found->second;
}

rx::Observable<rx::Unit> DeckEquipmentStateProvider::ObserveEquipmentStateChanged() const {
  return app::ObserveJobDeckChanged(stored).AsUnit().Merge(app::ObserveFavoriteEquipmentChanged(stored));
}

}  // namespace character
