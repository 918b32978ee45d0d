// What a profile shows of a player.

#pragma once

#include "proto/player.pb.h"

namespace proto {
class GuildSummary;
class PlayerSummary;
class StoredData;
}  // namespace proto

namespace world {

proto::PlayerDetail ProfileOf(const proto::StoredData& data);
// Made up, equipment and all, for those who have no account. `guild` may be null.
proto::PlayerDetail ProfileOf(const proto::PlayerSummary& neighbour, const proto::GuildSummary* guild);
// Steps from 0 to 10, by what the sample players can reach.
void AssessPower(proto::PlayerDetail& detail);

}  // namespace world
