// The contest's rankings of guilds and of players. Each is loaded when it is opened for the first time.

#pragma once

#include "engine/rx/subject.h"
#include "features/social/rankings/ranking_list_node_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"
#include "ui/tabs/tab_button_group.h"

namespace guild {

class GvETopRankingDialogView : public ui::InformationDialogView {
 public:
  // Disposing the result closes the dialog.
  static rx::Disposable Open();

 private:
  struct Ranking {
    uint32_t id;
    bool isOfGuilds;
    std::string name;
    engine::Task<> loading = {};  // repeated if it has failed
    social::RankingData data = {};
    glm::vec2 position{0};
  };

  void Created() override;
  void ChangeRanking(size_t index);
  engine::Task<> Load(size_t index);
  void ShowData();
  engine::Task<> OpenRow(social::RankingRow row);

  engine::Ref<ui::TabButtonGroup> upperTabButtonGroup{this, "upperTabButtonGroup"};
  engine::Ref<ui::VerticalScrollView> rankingScrollList{this, "rankingScrollList"};
  engine::Ref<engine::Text> myRankText{this, "myRankText"}, myRankValue{this, "myRankValue"};

  std::vector<Ranking> rankings;
  size_t shown = 0;
  rx::Subject<social::RankingRow> taps;
};

}  // namespace guild
