// The result of the war: the winner, the reason, and everybody's contribution.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/guild_symbol_icon_view.h"
#include "features/gvg/field/result/result_rules.h"
#include "ui/lists/scroll_list_controller.h"

namespace gvg {

class ContributionRankView : public engine::Component {
 public:
  void Setup(const WarResult::Contribution& row);
  // Slides in from the right.
  void Show(double delay);

 private:
  engine::Ref<engine::Widget> line{this, "line"};
  engine::Ref<engine::SceneObject> playerFrame{this, "playerFrame"};
  // The last one is for all lower ranks.
  engine::RefList<engine::SceneObject> rankBackgrounds{this, "rankBackgrounds", 4};
  engine::Ref<engine::Text> rankText{this, "rankText"}, playerNameLabel{this, "playerNameLabel"};
  engine::Ref<engine::Text> contributionLabel{this, "contributionLabel"};
  engine::Ref<common::GuildSymbolIconView> guildSymbolIconView{this, "guildSymbolIconView"};
};

// The arrow in the header of a sortable column.
class SortArrow : public engine::Component {
 public:
  void Show(const RankingOrder& order, SortType type);
  rx::Observable<rx::Unit> ObserveClick() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Text> label{this, "label"};
  engine::Ref<engine::SceneObject> arrowDefault{this, "arrowDefault"};
  engine::Ref<engine::SceneObject> arrowAscending{this, "arrowAscending"}, arrowDescending{this, "arrowDescending"};
};

class GvgResult : public engine::Component {
 public:
  void ShowResult(const WarResult& shown);

 private:
  void Created() override;
  using Rows = ui::ScrollListController<ContributionRankView, WarResult::Contribution>;
  void ShowRanking(const Rows::NodeCallback& created = {});

  engine::Ref<engine::SceneObject> winObj{this, "winObj"}, loseObj{this, "loseObj"};
  engine::Ref<engine::Text> resultCondition{this, "resultCondition"};
  engine::Ref<engine::Text> playerScore{this, "playerScore"}, opponentScore{this, "opponentScore"};
  engine::Ref<engine::Button> timelineButton{this, "timelineButton"};
  engine::RefList<SortArrow> heads{this, "heads", 4};
  engine::Ref<ui::VerticalScrollView> content{this, "content"};
  std::optional<Rows> rows;
  std::optional<WarResult> result;
  RankingOrder order;
};

}  // namespace gvg
