// A ranking by clear time with the player's own rank and time.

#pragma once

#include "engine/ui/text.h"
#include "features/battle/results/requests/time_attack_ranking.h"
#include "features/common/icons/players/player_info_views.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace pmaster {
class ContentsRanking;
}

namespace battle {

// Rankings by points in the risk dungeons also use this row.
class TimeAttackRankingNodeView : public engine::Component {
 public:
  void Set(const TimeAttackRankingPlayer& player, const std::string& score);

 private:
  void Created() override;

  engine::Ref<engine::Text> rank{this, "rank"};
  engine::Ref<engine::Text> time{this, "time"};
  engine::Ref<common::ThumbnailPlayerIconView> thumbnailPlayerIcon{this, "thumbnailPlayerIcon"};
  engine::Ref<engine::Text> playerName{this, "playerName"};
  engine::Ref<engine::Text> playerComment{this, "playerComment"};
  engine::Ref<common::GuildInfoView> guildInfoView{this, "guildInfoView"};
  uint64_t playerId = 0;
};

class TimeAttackRankingDialog : public ui::InformationDialogView {
 public:
  // Disposing the result closes the dialog.
  static rx::Disposable Open(const pmaster::ContentsRanking& contentsRanking, const TimeAttackRanking& data);

 private:
  void Setup(const TimeAttackRanking& data, uint32_t minorityDigit);

  engine::Ref<engine::Text> playerRank{this, "playerRank"};
  engine::Ref<engine::Text> playerTime{this, "playerTime"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
};

}  // namespace battle
