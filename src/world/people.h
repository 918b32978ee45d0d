// Everybody in this world: players, and bots whom the world plays. A bot has the records of a player, so that handlers
// treat both alike: lists, requests, visits, points and battles read and change Request::RecordsOf.

#pragma once

#include <filesystem>
#include <vector>

#include "world/request.h"

namespace app {
class StoredContext;
}
namespace proto {
class PlayerSummary;
}

namespace world {

// By their ids. New players are among them from the moment they have a name.
std::vector<uint64_t> People(Request& request);
bool IsBot(Request& request, uint64_t playerId);
std::vector<uint64_t> MemberIds(Request& request, uint64_t guildId);

// As lists show them. Who doesn't exist refuses the request.
proto::PlayerSummary SummaryOf(Request& request, uint64_t playerId);
uint32_t PowerOf(Request& request, uint64_t playerId);
uint32_t HighestJobLevel(const proto::StoredData& data);
uint32_t TowerFloorOf(const proto::StoredData& data, uint32_t contentsId);  // the highest cleared one; 0 for none
uint32_t FavoriteEquipment(const proto::StoredData& data);                  // the master id of the thumbnail
// The one in use; without any an empty one.
const puser::JobDeck& CurrentDeck(const proto::StoredData& data);
void UseDeck(proto::StoredData& data, const puser::JobDeck& deck);  // of any job
// A copy in the form that the client's rules take.
app::StoredContext ToStoredContext(const proto::StoredData& data);

// The bots that proto.PlayerSummaryList describes in the files of a folder. What was saved of them holds.
void AddBots(Database& database, const std::filesystem::path& folder, int64_t unixNow);
// What a player with that summary has: a job, equipment, a deck and a room. Their power stays as described, since what
// is made up is too plain for it.
Records MakeUpRecords(const proto::PlayerSummary& summary);

}  // namespace world
