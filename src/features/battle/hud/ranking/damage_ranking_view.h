// The current ranking of players by their damage to a raid boss.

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
  void Prepare();  // hides the view and its rows
  // Hides the view if there are no rows. Doesn't change the row views after the last row.
  void UpdateRanking(const std::vector<realtime::messages::RankingRow>& rows) override;
  int GetActiveNum() const;

 private:
  engine::RefList<DamageRankRow> rankings{this, "rankings", 5};
};

}  // namespace battle
