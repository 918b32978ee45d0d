/*
 * Answers which runes a piece carries from the cheapest source that knows: nothing, the player's
 * stored records, or a server reply that is then cached by piece id.
 */
#include "features/items/equipment/requests/equipment_rune_repository.h"

#include "app/stored_data/stored_context.h"
#include "engine/rx/sources.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "net/api/equipment_api.h"
#include "proto/equipment.pb.h"
#include "proto/stored_data.pb.h"

namespace items {
namespace {

RuneTable StoredRunesOf(const puser::Equipment& equipment) {
  const auto& stored = app::StoredContext::Instance().Get<proto::StoredRune>();
  RuneTable runes;
  for (const uint64_t id : GetEquipRuneIds(equipment)) {
    // An attached id without a stored record is left out, so the table can be smaller than the id
    // list.
    if (const auto rune = app::FindRecord(stored, id)) runes[id] = rune;
  }
  return runes;
}

}  // namespace

rx::Observable<RuneTable> EquipmentRuneRepository::ObserveRunes(const puser::Equipment& equipment) const {
  if (source == Source::Empty || !AnyEquipRune(equipment)) return rx::Return(RuneTable());
  if (source == Source::Player) return rx::Return(StoredRunesOf(equipment));
  if (fetched->contains(equipment.id())) return rx::Return(fetched->at(equipment.id()));

  // Captures the shared cache rather than this, so a late reply can still be stored after the
  // repository is gone.
  const auto remember = [cache = fetched](const std::shared_ptr<const proto::EquipmentDetail>& reply) {
    RuneTable runes;
    // Each entry shares ownership of the whole reply and points into it, so no rune is copied.
    for (const auto& rune : reply->runes()) runes[rune.id()] = {reply, &rune};
    (*cache)[reply->equipment_id()] = runes;
    return runes;
  };
  return net::EquipmentApi::EquipmentDetail(equipment.player_id(), equipment.id()).Observe().Select(remember);
}

}  // namespace items
