// Finds and describes the people of this world: players, and bots, which the world plays. A bot has the same records as
// a player, so handlers treat both alike: Request::RecordsOf().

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

// Returns the ids of all players and bots. New players are included once they have a name.
std::vector<uint64_t> People(Request& request);
bool IsBot(Request& request, uint64_t playerId);
std::vector<uint64_t> MemberIds(Request& request, uint64_t guildId);

uint32_t CurrentJobLevel(const proto::StoredData& data);
uint32_t HighestJobLevel(const proto::StoredData& data);
uint32_t TowerFloorOf(const proto::StoredData& data, uint32_t contentsId);  // the highest cleared floor; 0 without one
uint32_t FavoriteEquipment(const proto::StoredData& data);  // the master id of the piece in the player's thumbnail
// Returns the deck in use, or an empty one.
const puser::JobDeck& CurrentDeck(const proto::StoredData& data);
void UseDeck(proto::StoredData& data, const puser::JobDeck& deck);  // also changes the job to the deck's
// Copies the data into the form that the client's rules take.
app::StoredContext ToStoredContext(const proto::StoredData& data);

// Adds the bots that the proto.PlayerSummaryList in a folder's files describes. Saves of them take precedence.
void AddBots(Database& database, const std::filesystem::path& folder, int64_t unixNow);
// Makes up a job, equipment, a deck and a room for a player with that summary. The power is that of the summary, since
// the made-up equipment would give less.
Records MakeUpRecords(const proto::PlayerSummary& summary);

}  // namespace world
