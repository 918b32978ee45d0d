#include "world/arena/arena_battle.h"

#include "world/arena/arena_league.h"
#include "world/referee/battles.h"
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

}  // namespace world
