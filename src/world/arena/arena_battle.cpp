#include "world/arena/arena_battle.h"

#include "proto/stored_data.pb.h"
#include "world/arena/arena_league.h"
#include "world/referee/battles.h"
#include "world/referee/roster.h"
#include "world/refusal.h"

namespace world {

void ArenaBattle::Begin() {
  constexpr int16_t kOpponent = 1011;
  auto& fight = *battle.fight;
  battle.battles.Edit(battle.FirstPlayer().playerId, [&](Request& request) {
    Require(ArenaSeasons(request).has_current_season(), "no arena season is running");
    Require(IsOfferedInArena(request, opponentId), "this opponent wasn't offered");
    auto opponent = ArenaDeck(request, opponentId, kOpponent);
    std::erase_if(fight.decks, [](const auto& deck) { return !deck.IsAlly(); });
    fight.decks.push_back(std::move(opponent));
  });
  fight.opponentId = opponentId;
}

FightingDeck ArenaBattle::DeckOf(uint64_t playerId, int16_t deckId) {
  FightingDeck deck;
  battle.battles.Edit(playerId, [&](Request& request) {
    const auto player = WithArenaTeam(request.DataOf(playerId));
    deck = PlayerDeck(player, deckId, BonusesOf(request, player, battle.fight->stage));
  });
  return deck;
}

}  // namespace world
