// The arena's seasons, its ranking, and the teams of its players.

#pragma once

#include <optional>
#include <vector>

#include "proto/arena.pb.h"
#include "world/request.h"

namespace world {

struct FightingDeck;

// A season lasts for a fortnight, with a pause of two hours before it.
proto::ArenaSeasonResponse ArenaSeasons(const Request& request);
uint32_t LatestArenaSeason(const Request& request);  // the running season, or the last one during the pause

struct Contestant {
  proto::PlayerSummary player;
  uint32_t points = 0;
  bool isDummy = false;  // one of the arena's made-up opponents, who have no records
  std::string comment = {};
};

// Returns all who took part in a season, the best first.
std::vector<Contestant> RankContestants(Request& request, uint32_t seasonId);
// Returns a player's place in the latest season, counted from 1; 0 if they take no part.
uint32_t ArenaPlaceOf(Request& request, uint64_t playerId);
bool IsOfferedInArena(Request& request, uint64_t playerId);  // in the player's last list of opponents
std::optional<Contestant> FindContestant(Request& request, uint64_t playerId);  // none if the account was deleted

// Returns the player's data with their registered arena team as the current deck, if it has a weapon.
proto::StoredData WithArenaTeam(proto::StoredData player);
proto::ArenaPlayer TeamOf(Request& request, const Contestant& contestant);
// Returns the opponent's deck in a battle: their registered team, or else their current deck.
FightingDeck ArenaDeck(Request& request, uint64_t playerId, int16_t deckId);
// Returns the current deck of `data` for a player who isn't there: it fights on auto. A bot's deck is as strong as the
// power in the lists.
FightingDeck DeckOfAbsent(Request& request, const Contestant& player, const proto::StoredData& data, int16_t deckId);

}  // namespace world
