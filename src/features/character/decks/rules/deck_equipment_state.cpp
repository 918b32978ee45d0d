/*
 * Answers where a piece is worn from an index that maps its id to a state and, where it applies,
 * to another job. FindPlaces builds the index in one pass over the decks and the favourites, and
 * the first place found for an id wins, so the order of the marking is the order of precedence.
 * Changes to the player, the jobs or the job decks only drop the index; PlaceOf builds it again at
 * the next question. Several changes in a row therefore cost one rebuild.
 */
#include "features/character/decks/rules/deck_equipment_state.h"

#include "app/stored_data/job_deck_queries.h"
#include "app/stored_data/player_queries.h"

namespace character {
namespace {

using items::EquipmentState;

// An id keeps the first place that it is given.
template <class Places>
void Mark(Places& index, const std::vector<uint64_t>& ids, EquipmentState state, uint32_t otherJob = 0) {
  for (const uint64_t id : ids) {
    // Id 0 is an empty position; without the test, all of them would be indexed as one worn piece.
    // An existing entry is left alone by try_emplace, which is what makes the first place win.
    if (id != 0) index.try_emplace(id, state, otherJob);
  }
}

template <class Places>
void MarkDeck(Places& index, const puser::JobDeck& deck, EquipmentState main, EquipmentState sub,
              uint32_t otherJob = 0) {
  // Within one deck, main comes before sub and sub before stylish, so an id found in two of them
  // keeps the earlier state.
  Mark(index, app::MainEquipmentIds(deck), main, otherJob);
  Mark(index, app::SubEquipmentIds(deck), sub, otherJob);
  Mark(index, app::StylishEquipmentIds(deck), EquipmentState::EquippedAsStylish, otherJob);
}

template <class Places>
void MarkFavorites(Places& index, const puser::Player& player) {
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

}  // namespace

DeckEquipmentStateProvider::Places DeckEquipmentStateProvider::FindPlaces(const app::StoredContext& stored) {
  Places places;
  const auto player = stored.Get<puser::Player>();
  // Must come before the loop, which visits this deck again as one of all the decks. By then its
  // pieces are already indexed, so EquippedAsOther does not replace their state.
  if (const auto current = app::CurrentJobDeck(stored))
    MarkDeck(places, *current, EquipmentState::EquippedAsMain, EquipmentState::EquippedAsSub);
  for (const auto& [id, deck] : stored.Get<proto::StoredJobDeck>()) {
    // Names a job only when the deck belongs to one other than the player's. If the player has job
    // 3, a piece in another deck of job 3 gets 0 and a piece in a deck of job 5 gets 5. Without a
    // player it stays 0.
    const uint32_t otherJob = player && deck->job_id() != player->job_id() ? deck->job_id() : 0;
    MarkDeck(places, *deck, EquipmentState::EquippedAsOther, EquipmentState::EquippedAsOther, otherJob);
  }
  // Last, so a favourite that is also in a deck is reported as worn in the deck.
  if (player) MarkFavorites(places, *player);
  return places;
}

DeckEquipmentStateProvider::DeckEquipmentStateProvider(const app::StoredContext& stored) : stored(stored) {
  // Subscribed before any listener of the change signal, so none of them sees a stale index.
  const auto invalidate = [this](const auto&) { index.reset(); };
  subscriptions << stored.ObserveStoredData<puser::Player>().Subscribe(invalidate);
  subscriptions << stored.ObserveStoredData<proto::StoredJob>().Subscribe(invalidate);
  subscriptions << stored.ObserveStoredData<proto::StoredJobDeck>().Subscribe(invalidate);
}

DeckEquipmentStateProvider::Place DeckEquipmentStateProvider::PlaceOf(uint64_t id) const {
  // The index is mutable so that this const query can build it on demand.
  if (!index) index = FindPlaces(stored);
  const auto found = index->find(id);
  // An id that is worn nowhere gives the default Place: Free, with job 0.
  return found == index->end() ? Place() : found->second;
}

EquipmentState DeckEquipmentStateProvider::GetEquipmentState(uint64_t id) const { return PlaceOf(id).state; }
uint32_t DeckEquipmentStateProvider::GetOtherJob(uint64_t id) const { return PlaceOf(id).otherJob; }

rx::Observable<rx::Unit> DeckEquipmentStateProvider::ObserveEquipmentStateChanged() const {
  return app::ObserveJobDeckChanged(stored).AsUnit().Merge(app::ObserveFavoriteEquipmentChanged(stored));
}

}  // namespace character
