// A player in the lists of the chat. A tap on the picture opens the profile.

#pragma once

#include "features/common/icons/players/player_info_views.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "master/summaries/player_summaries.h"

namespace social {

class ChatUserProfile : public engine::Component {
 public:
  using Summary = master::DatabasePlayerSummary::Summary;

  void SetPlayerSummaryData(const Summary& data);
  const Summary& PlayerSummaryData() const { return data; }

 private:
  void Created() override;

  engine::Ref<common::ThumbnailPlayerIconView> thumbnail{this, "thumbnail"};
  engine::Ref<engine::Text> nicknameText{this, "nicknameText"}, jobText{this, "jobText"};
  engine::Ref<engine::Text> commentText{this, "commentText"};
  engine::Ref<common::CPView> powerView{this, "powerView"};
  engine::Ref<common::OnlineStatusView> onlineStatus{this, "onlineStatus"};
  engine::Ref<common::GuildInfoView> guildInfoView{this, "guildInfoView"};
  Summary data;
};

}  // namespace social
