#include "world/referee/battle_kind.h"

#include "features/dungeons/modes/rules/find_dungeon.h"
#include "world/referee/battles.h"
#include "world/referee/settlement.h"
#include "world/refusal.h"
#include "world/stage_tries.h"

namespace world {

int BattleKind::Places() const { return dungeons::IsForParties(battle.fight->stage) ? 4 : 1; }

FightingDeck BattleKind::Admit(uint64_t playerId, int16_t deckId, bool paysEntry) {
  battle.battles.Edit(playerId, [&](Request& request) {
    Require(!paysEntry || HasTry(request, battle.fight->stage), "no try is left");
    OpenBattle(request, battle.room.State().name);
  });
  auto deck = DeckOf(playerId, deckId);
  deck.playerId = playerId;
  deck.paysEntry = paysEntry;
  return deck;
}

FightingDeck BattleKind::DeckOf(uint64_t playerId, int16_t deckId) {
  return battle.battles.DeckOf(playerId, deckId, battle.fight->stage);
}

}  // namespace world
