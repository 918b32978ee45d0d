// The scene "ranking": a tab for each category and ranking, and the player's own rank.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/social/rankings/ranking_list_node_view.h"
#include "scene/args/social_args.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/lists/scroll_view.h"
#include "ui/tabs/tab_button_group.h"

namespace social {

// The state of the screen, kept while the player visits a guild or a room.
struct RankingVisit : scene::RankingArgs {
  explicit RankingVisit(const scene::RankingArgs& given) : RankingArgs(given) {}

  std::map<uint32_t, RankingData> lists;      // loaded rankings by id, so that each is requested once
  std::map<uint32_t, glm::vec2> positions;    // scroll positions by ranking
  std::map<uint32_t, uint32_t> lastRankings;  // the last selected ranking by category
  uint64_t openProfile = 0;                   // the profile to reopen: the player whose room or guild was visited
};

class RankingRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  using Ranking = pmaster::Ranking;

  void SetUpCategories();
  void ShowCategory(const RankingCategory& category, uint32_t rankingId);
  void ShowRanking(const Ranking& ranking);
  engine::Task<> Load(const Ranking* ranking);
  void ShowData(const RankingData& data);
  void ShowMyRank(const RankData& mine);
  void KeepPosition();
  engine::Task<> OpenRow(RankingRow row);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup{this, "leftTabButtonGroup"},
      upperTabButtonGroup{this, "upperTabButtonGroup"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::Button> retryButton{this, "retryButton"};  // shown after a refused request
  engine::Ref<engine::Text> myRankTitle{this, "myRankTitle"}, myRankText{this, "myRankText"};
  engine::Ref<engine::Text> myValueTitle{this, "myValueTitle"}, myValueText{this, "myValueText"};
  engine::Ref<RankedEquipmentView> myEquipment{this, "myEquipment"};
  engine::Ref<engine::SceneObject> noGuildNote{this, "noGuildNote"};

  std::shared_ptr<RankingVisit> visit;
  std::vector<RankingCategory> categories;
  const Ranking* shown = nullptr;
  rx::Subject<RankingRow> taps;
  rx::CompositeDisposable tabSubscriptions;
  rx::SerialDisposable loading, profileLeft;
};

}  // namespace social
