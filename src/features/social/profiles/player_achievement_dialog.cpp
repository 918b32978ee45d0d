#include "features/social/profiles/player_achievement_dialog.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "features/common/icons/players/player_info_views.h"
#include "features/dungeons/arena/ranks/dungeon_arena_rank_icon_view.h"
#include "features/dungeons/arena/rules/dungeon_arena_rank_model.h"
#include "master/master_util.h"
#include "master/queries/jobs.h"
#include "pmaster/job.pb.h"
#include "proto/player.pb.h"
#include "ui/dialogs/open_closable.h"

namespace social {

using app::ToCommaString;

class PlayerAchievementDialogView : public ui::InformationDialogView {
 public:
  void Setup(const proto::PlayerDetail& detail) {
    SetJobProgress(detail);
    SetElixirProgress(detail);
    const std::pair<const engine::Ref<engine::Text>&, uint64_t> numbers[] = {
        {towerFloor, detail.floor_number()},
        {achievementRank, std::max(1u, detail.player().achievement_rank())},
        {arenaRank, dungeons::DungeonArenaRankModel::GetRankByPoint(detail.arena_total_point())},
        {animaTotalCount, detail.anima_user_achieve()},
        {maxDamage, detail.max_damage()},
        {totalWinNum, detail.total_win()},
        {maxConsecutiveVictory, detail.max_win_streak()},
        {weeklyContribution, detail.weekly_guild_point()},
        {totalContribution, detail.total_guild_point()},
        {totalYellPoint, detail.total_yell()}};
    for (const auto& [text, number] : numbers) text->SetText(ToCommaString(static_cast<int64_t>(number)));
    arenaRankIcon->SetRank(dungeons::DungeonArenaRankModel::GetRankByPoint(detail.arena_total_point()));
    arenaRankingRank->SetText(ArenaPlace(detail.arena_ranking()));
    achievementRankIcon->SetSprite(
        assets::ResourceContext::Instance().AchievementRankIcon(std::max(1u, detail.player().achievement_rank())));
  }

 private:
  // Jobs that the player hasn't learned are shown at level 1.
  void SetJobProgress(const proto::PlayerDetail& detail) {
    const auto all = master::JobMaster::All();
    for (size_t i = 0; i < jobIcons.size(); ++i) {
      jobIcons[i]->Object().SetActive(i < all.size());
      if (i >= all.size()) continue;
      const auto learned = std::ranges::find(detail.jobs(), all[i]->id(), &puser::Job::job_id);
      jobIcons[i]->Setup(all[i]->id(), learned == detail.jobs().end() ? 1 : learned->level());
    }
  }

  void SetElixirProgress(const proto::PlayerDetail& detail) {
    for (const auto& node : elixirNodes) {
      const auto found = std::ranges::find(detail.elixirs(), node->Type(), &puser::Elixir::elixir_id);
      const bool isMade = found != detail.elixirs().end();
      node->Setup(isMade ? found->rank() : 1, isMade ? found->level() : 0);
    }
  }

  engine::RefList<common::JobMIconView> jobIcons{this, "jobIcons", 7};
  engine::RefList<common::ElixirSNodeView> elixirNodes{this, "elixirNodes", 3};
  engine::Ref<engine::Text> towerFloor{this, "towerFloor"}, achievementRank{this, "achievementRank"};
  engine::Ref<engine::Image> achievementRankIcon{this, "achievementRankIcon"};
  engine::Ref<engine::Text> arenaRank{this, "arenaRank"}, arenaRankingRank{this, "arenaRankingRank"};
  engine::Ref<dungeons::DungeonArenaRankIconView> arenaRankIcon{this, "arenaRankIcon"};
  engine::Ref<engine::Text> animaTotalCount{this, "animaTotalCount"}, maxDamage{this, "maxDamage"};
  engine::Ref<engine::Text> totalWinNum{this, "totalWinNum"}, maxConsecutiveVictory{this, "maxConsecutiveVictory"};
  engine::Ref<engine::Text> weeklyContribution{this, "weeklyContribution"};
  engine::Ref<engine::Text> totalContribution{this, "totalContribution"}, totalYellPoint{this, "totalYellPoint"};
};

rx::Disposable PlayerAchievementDialog::Open(const proto::PlayerDetail& detail) {
  return ui::OpenClosable<PlayerAchievementDialogView>([detail](auto& view) { view.Setup(detail); });
}

std::string ArenaPlace(uint32_t ranking) {
  const auto last = master::MasterUtil::GetConstantValue<uint32_t>("player_details_pvp_ranking_threshold");
  if (ranking == 0 || ranking > last) return app::Term("Ranking/OutSideRange");
  return ToCommaString(ranking);
}

}  // namespace social
