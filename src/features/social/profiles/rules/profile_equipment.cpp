/*
 * Builds functions that find a piece of equipment by id among the records sent with a profile or a
 * battle, instead of the player's own stored ones. ShowAsRecorded changes a detail in place so
 * that it shows the state of a battle. It has to run before EquipmentOf, because the lookup copies
 * the records and doesn't see later changes.
 */
#include "features/social/profiles/rules/profile_equipment.h"

#include <unordered_map>

#include "engine/log.h"
#include "engine/text/format.h"
#include "features/character/stats/rules/parameter_entity.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "proto/battle_player.pb.h"
#include "proto/player.pb.h"

namespace social {
namespace {

using Pieces = std::unordered_map<uint64_t, items::EquipmentPtr>;

// Pieces are filed under the id of the record, not the id of the master row. A record without a
// master row is logged and left out, so looking it up gives the empty piece. If an id appears
// twice, the first one stays.
void Add(Pieces& pieces, const puser::Equipment& record) {
  if (const auto row = master::Find<pmaster::Equipment>(record.equipment_id())) {
    pieces.emplace(record.id(), std::make_shared<const items::LightweightEquipment>(
                                    *row, std::make_shared<const puser::Equipment>(record)));
  } else {
    engine::LogError(engine::Format("Master equipment(id={0}) not found.", record.equipment_id()));
  }
}

// The returned function owns the map and stays usable after the message is gone. An unknown id
// gives the empty piece, never null.
character::FindEquipment Among(Pieces pieces) {
  return [pieces = std::move(pieces)](uint64_t id) {
    const auto found = pieces.find(id);
    return found == pieces.end() ? items::LightweightEquipment::Empty() : found->second;
  };
}

}  // namespace

character::FindEquipment EquipmentOf(const proto::PlayerDetail& detail) {
  Pieces pieces;
  for (const puser::Equipment& record : detail.equipments()) Add(pieces, record);
  return Among(std::move(pieces));
}

character::FindEquipment EquipmentOf(const proto::BattlePlayer& player) {
  Pieces pieces;
  for (const auto& [id, record] : player.equipment()) Add(pieces, record);
  return Among(std::move(pieces));
}

void ShowAsRecorded(proto::PlayerDetail& detail, const proto::BattlePlayer& recorded) {
  detail.set_power(character::ParameterFactory::CreateByBattlePlayer(recorded)->Power());
  *detail.mutable_current_job_deck() = recorded.job_deck();

  // Moved out before the list is cleared, because the favourites below may be found only here.
  const auto today = std::move(*detail.mutable_equipments());
  detail.clear_equipments();
  for (const auto& [id, record] : recorded.equipment()) *detail.add_equipments() = record;
  const auto& player = detail.player();
  for (const uint64_t favorite :
       {player.favorite_equipment_id_1(), player.favorite_equipment_id_2(), player.favorite_equipment_id_3()}) {
    const auto found = std::ranges::find(today, favorite, &puser::Equipment::id);
    // The favourites are today's and may not have been in the battle. If 11 and 12 were recorded
    // and the favourites are 12, 40 and 0, only 40 is added, provided that today's list has it.
    if (favorite != 0 && !recorded.equipment().contains(favorite) && found != today.end())
      *detail.add_equipments() = *found;
  }
}

}  // namespace social
