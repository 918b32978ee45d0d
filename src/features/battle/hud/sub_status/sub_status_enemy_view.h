// The panels above ordinary enemies, and above the decks of opposing players.

#pragma once

#include "features/battle/hud/sub_status/sub_status_view.h"
#include "features/common/icons/race_mark_view.h"

namespace battle {

class BattleDeckData;

// The HP and race of a character.
class SubStatusEnemyGauge : public HudWidget {
 public:
  void Setup(const BattleCharacterData& character);
  StatusGaugeView& HpGauge() const { return *hpGauge; }
  void SetMarked(bool marked);  // marks the active character of a deck

 private:
  engine::Ref<common::RaceMarkView> raceIcon{this, "raceIcon"};
  engine::Ref<StatusGaugeView> hpGauge{this, "hpGauge"};
};

class SubStatusEnemyView : public SubStatusViewEnemy {
 public:
  SubStatusViewEnemy& Setup(const BattleCharacterData& character);
  void SetHp(uint8_t index, const Life& hp) override;

 private:
  engine::Ref<SubStatusEnemyGauge> gauge{this, "gauge"};
};

class SubStatusEnemyDeckView : public SubStatusViewEnemy {
 public:
  SubStatusViewEnemy& Setup(const BattleDeckData& deck);
  void SetHp(uint8_t index, const Life& hp) override;

 private:
  engine::RefList<SubStatusEnemyGauge> gauges{this, "gauges", 3};
};

}  // namespace battle
