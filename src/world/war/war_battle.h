// A battle of a guild war on the battle server. Red is team 0 and Blue is team 1. Players start with the health
// that they have on the field, and get bonuses for their guild's castle and their side's buildings.

#pragma once

#include <vector>

#include "realtime/messages/gvg_entry_request.h"
#include "world/referee/battle_kind.h"
#include "world/war/war_terms.h"

namespace world {

class WarBattle final : public BattleKind {
 public:
  WarBattle(Battle& battle, int32_t attackerNr, const messages::GvgEntryRequest& request);

  // Returns the battle's wave. A duel has one, too, as every battle needs a wave.
  static uint32_t WaveOf(const messages::GvgEntryRequest& request);

  int TeamOf(int32_t actorNr) const override;
  int Places() const override { return 6; }  // three players, and a building's monsters
  void Prepare(FightingDeck& deck) override;
  bool MayReturn(uint64_t playerId) const override;
  void Begin() override;
  void BeginWave() override;
  void Advance(float seconds) override;
  EventResult OnEvent(int32_t actorNr, realtime::EvCode code, const realtime::Content& content) override;
  void End(bool attackersWin) override;

 private:
  void Support(const realtime::Table& shot);
  void TellWar(std::optional<bool> attackersWin);
  void SettleAfterWar();

  character::ParameterSet BonusOf(const FightingDeck& deck) const;

  const uint32_t battleFieldId;
  const uint64_t firstAttackerId;  // 0: nobody
  std::vector<messages::GvgTeam> sides;
  std::vector<messages::GvgPlayer> worn;  // with their health on the field
  float sinceReport = 0;
  bool isInWar = false;  // whether a war began this battle
};

// Returns the remaining health of both sides.
WarLives LivesIn(const Fight& fight);

}  // namespace world
