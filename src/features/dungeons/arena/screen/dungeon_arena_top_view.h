// The arena's first page: the player's rank, points and team, the season with its best, and the ways on.

#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "features/common/icons/players/player_info_views.h"
#include "features/dungeons/arena/players/dungeon_arena_ranker_view.h"
#include "features/dungeons/arena/ranks/dungeon_arena_rank_icon_view.h"
#include "features/dungeons/arena/rules/dungeon_arena_rank_model.h"
#include "features/dungeons/arena/rules/dungeon_arena_team.h"
#include "features/dungeons/arena/rules/dungeon_arena_user_data.h"
#include "features/dungeons/stages/start/dungeon_battle_start_button_view.h"

namespace dungeons {

// The gauge of the points towards the next rank.
class DungeonArenaRankGaugeView : public engine::Component {
 public:
  // Once now reaches required, the view of the remaining points is hidden.
  void SetPoints(uint32_t now, uint32_t required);

 private:
  engine::Ref<engine::Text> nowPointText{this, "nowPointText"}, requiredPointText{this, "requiredPointText"};
  engine::Ref<engine::Slider> pointGauge{this, "pointGauge"};
  // Contains no value itself; it is switched off when no points remain, and the text below then
  // keeps its last words.
  engine::Ref<engine::SceneObject> remainPointView{this, "remainPointView"};
  engine::Ref<engine::Text> remainPointText{this, "remainPointText"};
};

// Displays what its owner hands it and knows no model. The buttons are public because their
// actions belong to the owner, which subscribes to them; this class doesn't react to them itself.
class DungeonArenaTopView : public engine::Component {
 public:
  // A model without a rank detail changes the gauge alone.
  void SetRank(const DungeonArenaRankModel& model);
  // Meant to be called with every new record, also when the daily and weekly points have returned
  // to zero.
  void SetUserData(const DungeonArenaUserData& userData);
  void SetTeam(const DungeonArenaTeam& team);
  // Apart from SetTeam, since the power comes from a stream of its own and can change while the
  // team stays.
  void SetPlayerCP(uint32_t power) { playerCombatPowerView->SetValue(power); }

  // Between seasons the title says that the season is over, and the dates are hidden.
  void SetSeason(const proto::ArenaSeasonResponse& seasons);
  // No ranking, and a record that isn't in the ranking, look the same: "-" for both order and
  // rate.
  void SetRanking(const std::optional<DungeonArenaMyRanking>& mine);
  void SetRankers(const DungeonArenaRankers& rankers);
  // Joins the clicks on the rankers' icons. It passes on the player's whole data, dummy flag
  // included, which the owner needs to choose the kind of profile.
  rx::Observable<DungeonArenaRankingPlayerData> ObserveRankerIconClick() const { return rankerIconClick; }

  // The caller decides, from the reward list and the user data; it is independent of the boost
  // icon.
  void SetDailyRewardBadge(bool isShown) { dailyRewardBadge->SetActive(isShown); }
  void SetDailyRewardBoostIcon(bool isShown) { dailyRewardBoostIcon->SetActive(isShown); }
  // Handed out as a whole, because the owner sets its battle check and its text and listens for
  // the start.
  DungeonBattleStartButtonView& StartButton() const { return *startButton; }

  engine::Ref<engine::Button> arenaRankButton{this, "arenaRankButton"}, rankingButton{this, "rankingButton"};
  engine::Ref<engine::Button> combatPowerDetailButton{this, "combatPowerDetailButton"};
  engine::Ref<engine::Button> teamFormationRegistrationButton{this, "teamFormationRegistrationButton"};
  engine::Ref<engine::Button> historyButton{this, "historyButton"}, arenaBoostButton{this, "arenaBoostButton"};
  engine::Ref<engine::Button> arenaExchangeButton{this, "arenaExchangeButton"};
  engine::Ref<engine::Button> dailyRewardButton{this, "dailyRewardButton"};

 private:
  // Connects the rankers' icons to rankerIconClick.
  void Created() override;

  engine::Ref<DungeonArenaRankIconView> rankIconView{this, "rankIconView"};
  engine::Ref<engine::Text> arenaRankNameText{this, "arenaRankNameText"};
  engine::Ref<DungeonArenaRankGaugeView> arenaRankGaugeView{this, "arenaRankGaugeView"};
  // The sum of the rank's bonuses as a whole number, with a plus sign.
  engine::Ref<engine::Text> totalBuffStatusText{this, "totalBuffStatusText"};
  engine::Ref<engine::Text> arenaPointText{this, "arenaPointText"}, dailyArenaPointText{this, "dailyArenaPointText"};
  engine::Ref<engine::Text> weeklyArenaPointText{this, "weeklyArenaPointText"};
  engine::Ref<engine::Text> maxConsecutiveWinText{this, "maxConsecutiveWinText"};

  // The title is shown in and out of season, the dates during a season alone.
  engine::Ref<engine::Text> titleSeasonText{this, "titleSeasonText"}, duringSeasonText{this, "duringSeasonText"};
  engine::Ref<engine::Text> rankingText{this, "rankingText"}, rankingRateText{this, "rankingRateText"};
  engine::RefList<DungeonArenaRankerView> rankerList{this, "rankerList", 3};

  engine::Ref<engine::Text> playerDeckNameText{this, "playerDeckNameText"};
  engine::Ref<common::JobMIconView> playerJob{this, "playerJob"};
  engine::Ref<common::CPView> playerCombatPowerView{this, "playerCombatPowerView"};

  engine::Ref<engine::SceneObject> dailyRewardBadge{this, "dailyRewardBadge"};
  engine::Ref<engine::SceneObject> dailyRewardBoostIcon{this, "dailyRewardBoostIcon"};
  engine::Ref<DungeonBattleStartButtonView> startButton{this, "startButton"};

  // A subject keeps no past clicks: a subscriber receives those made after it subscribed.
  rx::Subject<DungeonArenaRankingPlayerData> rankerIconClick;
};

}  // namespace dungeons
