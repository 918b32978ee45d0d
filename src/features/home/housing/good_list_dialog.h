// Lists the likes that the player's room has received and those that the player has sent.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/player_info_views.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "features/home/housing/rules/good_list.h"
#include "features/social/titles/player_title_views.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"
#include "ui/tabs/general_tab_group.h"

namespace proto {
class RorizGoodHistoryList;
class RorizGoodPlayerSummary;
}  // namespace proto

namespace home {

// Requests the likes, and clears the badge.
engine::Task<> OpenGoodList(std::shared_ptr<RorizGoodListRepository> repository);
// Opens another player's room. With 0, the server selects one.
void VisitRoom(uint64_t playerId);

class RorizGoodListNodeView : public engine::Component {
 public:
  void Setup(const proto::RorizGoodPlayerSummary& player);

 private:
  void Created() override;

  engine::Ref<common::ThumbnailPlayerIconView> thumbnail{this, "thumbnail"};
  engine::Ref<engine::Text> playerName{this, "playerName"}, comment{this, "comment"};
  engine::Ref<social::PlayerTitleDefinitionView> playerTitle{this, "playerTitle"};
  engine::Ref<common::GuildInfoView> guild{this, "guild"};
  engine::Ref<common::CPView> power{this, "power"};
  engine::Ref<engine::Text> visitTime{this, "visitTime"};
  engine::Ref<engine::Button> buttonJumpOtherRoom{this, "buttonJumpOtherRoom"};
  engine::Ref<engine::SceneObject> rootReward{this, "rootReward"};
  uint64_t playerId = 0;
};

class RorizGoodListDialogView : public ui::InformationDialogView {
 public:
  void Setup(std::shared_ptr<const proto::RorizGoodHistoryList> history);

 private:
  enum class Tab { Receive, Send };
  void ResetList(std::shared_ptr<const proto::RorizGoodHistoryList> history, Tab tab);

  engine::Ref<ui::TabButtonGroup> tabButtons{this, "tabButtons"};
  engine::Ref<ui::VerticalScrollView> list{this, "list"};
  engine::Ref<engine::Text> countTodaySend{this, "countTodaySend"}, countTodayReceive{this, "countTodayReceive"};
  engine::Ref<engine::Text> countTotalReceive{this, "countTotalReceive"};
  std::optional<ui::GeneralTabGroup<Tab>> tabs;
};

}  // namespace home
