// The arena of this world: its seasons, who takes part, and how their teams fight.

#pragma once

#include <optional>
#include <vector>

#include "proto/arena.pb.h"
#include "world/request.h"

namespace world {

struct FightingDeck;

// Fortnights, with two hours between them.
proto::ArenaSeasonResponse ArenaSeasons(const Request& request);
uint32_t LatestArenaSeason(const Request& request);  // the one that runs, or has just ended

struct Contestant {
  proto::PlayerSummary player;
  uint32_t points = 0;
  bool isDummy = false;  // one of the arena's own
  std::string comment = {};
};

// Everybody who took part, the best first.
std::vector<Contestant> RankContestants(Request& request, uint32_t seasonId);
// In the latest season, counted from 1; 0 for whoever isn't in it.
uint32_t ArenaPlaceOf(Request& request, uint64_t playerId);
bool IsOfferedInArena(Request& request, uint64_t playerId);                     // by the last list of opponents
std::optional<Contestant> FindContestant(Request& request, uint64_t playerId);  // none once an account is deleted

// Their records with the registered team in use, if there is one that can fight.
proto::StoredData WithArenaTeam(proto::StoredData player);
proto::ArenaPlayer TeamOf(Request& request, const Contestant& contestant);
// The team that a player has registered, or else their current deck.
FightingDeck ArenaDeck(Request& request, uint64_t playerId, int16_t deckId);
// The current deck of `data`, which plays by itself. Bots are as strong as lists show them.
FightingDeck DeckOfAbsent(Request& request, const Contestant& player, const proto::StoredData& data, int16_t deckId);

}  // namespace world
