// The part below the shared guild missions: the time left in this week, and the members with the most cleared missions.

#pragma once

#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "features/goals/missions/requests/guild_missions.h"

namespace proto {
class PlayerSummary;
}

namespace goals {

class GuildSharedPlayerView : public engine::Component {
 public:
  // Null shows an empty place.
  void Set(const proto::PlayerSummary* player, int rank, uint32_t clearCount);

 private:
  void Created() override;

  engine::Ref<common::ThumbnailPlayerIconView> thumbnail{this, "thumbnail"};
  engine::Ref<engine::Text> playerNameText{this, "playerNameText"}, clearCountText{this, "clearCountText"};
  uint64_t playerId = 0;
};

class GuildSharedBottomView : public engine::Component {
 public:
  void SetModel(const GuildMissions& guild);
  rx::Observable<rx::Unit> TapOpenDialog() const { return missionListDialogButton->ObserveClick(); }

 private:
  void Created() override;
  void UpdateTimer();
  engine::Task<> ShowRanking(std::vector<GuildMissions::Rank> ranking);

  engine::RefList<GuildSharedPlayerView> players{this, "players", 3};
  engine::Ref<engine::Text> remainText{this, "remainText"}, unacceptedCountText{this, "unacceptedCountText"};
  engine::Ref<engine::Button> missionListDialogButton{this, "missionListDialogButton"};
  rx::SerialDisposable loading;
};

}  // namespace goals
