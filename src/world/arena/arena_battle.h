// A battle in the arena, in which another player's team takes the place of the monsters.

#pragma once

#include "world/referee/battle_kind.h"

namespace world {

class ArenaBattle final : public BattleKind {
 public:
  ArenaBattle(Battle& battle, uint64_t opponentId) : BattleKind(battle), opponentId(opponentId) {}

  void Begin() override;

 private:
  FightingDeck DeckOf(uint64_t playerId, int16_t deckId) override;  // the player's arena team

  uint64_t opponentId;
};

}  // namespace world
