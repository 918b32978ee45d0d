// Counts the coins of a treasure battle.

#pragma once

#include "engine/scene/weak.h"
#include "features/battle/stage/variations/battle_variation_presenter.h"
#include "realtime/messages/progress_messages.h"

namespace battle {

class BattleFieldData;
class BattleTreasureUIView;

class BattleTreasurePresenter final : public BattleVariationUI {
 public:
  static std::vector<float> ClearRanks();  // returns the thresholds in the master data, from B to SSS

  BattleTreasurePresenter(BattleTreasureUIView& view, std::vector<float> rankList, BattleFieldData& field);

  void SetTreasureValue(bool isCritical, bool isBoss, int32_t value, float rate) override;
  // The totals from the server replace the client's own count.
  void SetTreasureBattleStatus(const realtime::messages::TreasureBattleStatus& status);

 private:
  engine::Weak<BattleTreasureUIView> view;
  BattleFieldData& field;
  int64_t dodo = 0, critical = 0;
};

}  // namespace battle
