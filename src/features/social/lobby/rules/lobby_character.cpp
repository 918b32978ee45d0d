#include "features/social/lobby/rules/lobby_character.h"

#include <algorithm>

#include "app/stored_data/job_deck_queries.h"
#include "features/battle/state/rules/server/deck_data_creator.h"
#include "figures/avatars/avatar_equipment.h"
#include "proto/battle_enter.pb.h"

namespace social {
namespace {

using FindEquipment = std::function<std::shared_ptr<const puser::Equipment>(uint64_t ownedId)>;

battle::WeaponData FrontWeapon(const puser::JobDeck& deck, const FindEquipment& find) {
  const std::pair<uint64_t, uint64_t> lines[] = {{deck.line1_main_front(), deck.line1_main_stylish_weapon()},
                                                 {deck.line2_main_front(), deck.line2_main_stylish_weapon()},
                                                 {deck.line3_main_front(), deck.line3_main_stylish_weapon()}};
  const auto* const line = std::ranges::find_if(lines, [](const auto& each) { return each.first != 0; });
  const auto front = line == std::end(lines) ? nullptr : find(line->first);
  if (!front) return {};
  const auto stylish = find(line->second);
  return battle::DataTranslator::Weapon(front->equipment_id(), front->enhancement(),
                                        stylish ? stylish->equipment_id() : 0)
      .value_or(battle::WeaponData());
}

}  // namespace

LobbyCharacter LobbyCharacter::OfPlayer(const app::StoredContext& stored) {
  return {figures::AvatarEquipment::CreateFromStoredData(stored),
          FrontWeapon(*app::CurrentJobDeck(stored),
                      [&stored](uint64_t id) { return app::FindRecord(stored.Get<proto::StoredEquipment>(), id); })};
}

LobbyCharacter LobbyCharacter::Of(const proto::FieldPlayerDetail& other) {
  return {figures::AvatarEquipment::CreateFromFieldPlayerDetail(other),
          FrontWeapon(other.current_job_deck(), [&other](uint64_t id) {
            const auto found = std::ranges::find(other.equipments(), id, &puser::Equipment::id);
            return found == other.equipments().end() ? nullptr : std::make_shared<const puser::Equipment>(*found);
          })};
}

}  // namespace social
