// Finds the equipment in another player's record.

#pragma once

#include "features/character/decks/rules/deck_fields.h"

namespace proto {
class BattlePlayer;
class PlayerDetail;
}  // namespace proto

namespace social {

// Searches the equipment of another player. The result keeps the parts of the record that it needs.
character::FindEquipment EquipmentOf(const proto::PlayerDetail& detail);
character::FindEquipment EquipmentOf(const proto::BattlePlayer& player);

// Replaces the player's current deck, equipment and power with those recorded in a battle. The favourites stay.
void ShowAsRecorded(proto::PlayerDetail& detail, const proto::BattlePlayer& recorded);

}  // namespace social
