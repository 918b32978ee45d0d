#pragma once

#include "world/request.h"

namespace proto {
class FieldPlayerDetail;
class FieldTopResponse;
class PlayerSummary;
}  // namespace proto

namespace world {

// What the home field tells of the player's guild, or of invitations into one.
void ShowGuild(Request& request, proto::FieldTopResponse& reply);
// For the plate above a player's character.
void ShowGuild(Request& request, const proto::PlayerSummary& player, proto::FieldPlayerDetail& reply);
// Another player's character, with their favourite weapon.
proto::FieldPlayerDetail FieldPlayer(Request& request, const proto::PlayerSummary& player);

}  // namespace world
