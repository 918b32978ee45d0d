// Pages that rank the players or parties of a battle.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "features/battle/results/pages/battle_result_page.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"

namespace battle {

class ContributionRank : public engine::Component {
 public:
  void Show(const ContributionRankEntry& entry);

 private:
  engine::Ref<engine::Button> playerDetails{this, "playerDetails"};
  engine::Ref<engine::Text> contributionRank{this, "contributionRank"};
  engine::Ref<engine::Image> contributionRankIcon{this, "contributionRankIcon"};
  engine::Ref<common::ThumbnailPlayerIconView> memberThumbnail{this, "memberThumbnail"};
  engine::Ref<engine::Text> playerName{this, "playerName"};
  engine::Ref<engine::Image> jobIcon{this, "jobIcon"};
  engine::Ref<engine::Text> jobLevel{this, "jobLevel"};
  engine::Ref<engine::Slider> contributionGauge{this, "contributionGauge"};
  engine::Ref<engine::Text> contributionPercent{this, "contributionPercent"};
  engine::Ref<engine::SceneObject> ownMark{this, "ownMark"};
};

// The contribution of each player. The local player is always in the list.
class ContributionRankPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::RefList<ContributionRank> contributionRanks{this, "contributionRanks", 4};
};

class DamageRankView : public engine::Component {
 public:
  void Show(const std::pair<uint32_t, proto::DamageRank>& rankAndEntry);

 private:
  engine::Ref<engine::Text> rankText{this, "rankText"};
  engine::Ref<engine::Image> rankIcon{this, "rankIcon"};
  engine::Ref<engine::Text> playerNameLabel{this, "playerNameLabel"};
  engine::Ref<engine::Text> contributionLabel{this, "contributionLabel"};
  engine::Ref<engine::SceneObject> playerParty{this, "playerParty"};
  engine::Ref<engine::SceneObject> mvp{this, "mvp"};
};

// The parties in a raid, ranked by their damage.
class DamageRankPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Task<> Reveal() override;

  engine::RefList<DamageRankView> damageRanks{this, "damageRanks", 7};
};

}  // namespace battle
