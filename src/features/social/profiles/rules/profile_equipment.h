// The equipment that a record of another player brings along.

#pragma once

#include "features/character/decks/rules/deck_fields.h"

namespace proto {
class BattlePlayer;
class PlayerDetail;
}  // namespace proto

namespace social {

// Looks pieces up among those of another player. Keeps what it needs of the record.
character::FindEquipment EquipmentOf(const proto::PlayerDetail& detail);
character::FindEquipment EquipmentOf(const proto::BattlePlayer& player);

// Puts the deck, the equipment and the power that a battle has recorded in place of today's. The favourites stay.
void ShowAsRecorded(proto::PlayerDetail& detail, const proto::BattlePlayer& recorded);

}  // namespace social
