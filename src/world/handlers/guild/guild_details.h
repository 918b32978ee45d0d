#pragma once

#include "world/request.h"

namespace proto {
class FieldPlayerDetail;
class FieldTopResponse;
class PlayerSummary;
}  // namespace proto

namespace world {

// Adds the player's guild to the home screen, or tells whether they have invitations.
void ShowGuild(Request& request, proto::FieldTopResponse& reply);
// Adds the guild to the name plate above a player's character.
void ShowGuild(Request& request, const proto::PlayerSummary& player, proto::FieldPlayerDetail& reply);
// Another player's character on a field, with their favourite weapon.
proto::FieldPlayerDetail FieldPlayer(Request& request, const proto::PlayerSummary& player);

}  // namespace world
