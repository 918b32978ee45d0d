// The live list of a raid's top damage dealers.

#pragma once

#include "features/battle/flow/variations/battle_variations.h"
#include "features/battle/hud/hud_widget.h"

namespace battle {

class DamageRankRow : public HudWidget {
 public:
  void SetRanking(const realtime::messages::RankingRow& row);

 private:
  engine::Ref<engine::Text> rank{this, "rank"};
  engine::Ref<engine::Text> name{this, "name"};
  engine::Ref<engine::Text> score{this, "score"};
};

class DamageRankingView : public HudWidget, public IDamageRankingPresenter {
 public:
  void Prepare();  // hides it and its rows
  // Hidden without rows. Row views beyond the given rows stay as they are.
  void UpdateRanking(const std::vector<realtime::messages::RankingRow>& rows) override;
  int GetActiveNum() const;

 private:
  engine::RefList<DamageRankRow> rankings{this, "rankings", 5};
};

}  // namespace battle
