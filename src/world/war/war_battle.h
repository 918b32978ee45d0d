// How the battle server plays a battle of a guild war, which the war knows as a WarFight. Red is team 0 and Blue is
// team 1. Players start with the health that they have on the field, and get bonuses for their guild's castle and their
// side's buildings.

#pragma once

#include <memory>
#include <vector>

#include "realtime/messages/gvg_entry_request.h"
#include "world/referee/battle_kind.h"

namespace world {

class WarFight;

class WarBattle final : public BattleKind {
 public:
  WarBattle(Battle& battle, WarFight& fight, const messages::GvgEntryRequest& request);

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
  void TellWar();
  void SettleAfterWar();

  character::ParameterSet BonusOf(const FightingDeck& deck) const;

  WarFight& warFight;
  const uint32_t battleFieldId;
  const uint64_t firstAttackerId;  // 0: nobody
  std::vector<messages::GvgTeam> sides;
  std::vector<messages::GvgPlayer> worn;  // with their health on the field
  float sinceReport = 0;
};

}  // namespace world
