#include "features/character/details/rules/player_progress.h"

#include <cmath>

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "features/character/jobs/rules/job_skill_repository.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "master/queries/items.h"
#include "master/queries/missions.h"
#include "master/queries/owned.h"
#include "master/queries/presentation.h"
#include "pmaster/achievement.pb.h"
#include "pmaster/anima.pb.h"
#include "pmaster/condition.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/item.pb.h"
#include "proto/stored_data.pb.h"

namespace character {
namespace {

// 1 only when nothing is missing, however small the rest is.
float ShareOf(uint64_t reached, uint64_t total) {
  if (total == 0) return 0;
  if (reached >= total) return 1;
  return std::min(static_cast<float>(reached) / static_cast<float>(total), std::nextafter(1.f, 0.f));
}

bool IsRankingTitle(const pmaster::Title& title) {
  constexpr uint32_t kFirstRankingType = 601, kLastRankingType = 606;
  const auto category = master::Find<pmaster::ConditionCategory>(title.condition_category_id());
  return category && category->condition_type_id() >= kFirstRankingType &&
         category->condition_type_id() <= kLastRankingType;
}

}  // namespace

float PlayerProgress::SkillBoard(const JobSkills& board) {
  uint64_t reached = 0, total = 0;
  for (const JobSkill* skill : board.Values()) {
    if (skill->HasLearned()) reached += skill->Level();
    total += skill->MaxLevel();
  }
  return ShareOf(reached, total);
}

float PlayerProgress::Elixirs(const app::StoredContext& stored) {
  uint64_t reached = 0, total = 0;
  for (const auto* row : master::ElixirMaster::FindAll()) total += row->max_lv();
  for (const auto& [id, elixir] : stored.Get<proto::StoredElixir>()) {
    reached += elixir->level();  // in its rank
    for (const auto* row : master::ElixirMaster::FindAllById(elixir->elixir_id())) {
      if (row->rank() < elixir->rank()) reached += row->max_lv();
    }
  }
  return ShareOf(reached, total);
}

float PlayerProgress::Animas(const app::StoredContext& stored) {
  uint64_t reached = 0, total = 0;
  for (const auto& [id, anima] : stored.Get<proto::StoredAnima>()) reached += anima->put();
  if (reached == 0) return 0;
  for (const auto* area : master::AnimaAreaMaster::GetAll()) {
    for (const auto* page : master::AnimaPageMaster::FindAllByAnimaAreaId(area->id())) {
      for (const auto* level : master::MasterCache::GetAnimaPageLevels(page->id())) total += level->require();
    }
  }
  return ShareOf(reached, total);
}

float PlayerProgress::Titles(const app::StoredContext& stored) {
  const size_t owned = stored.Get<proto::StoredTitle>().size();
  if (owned == 0) return 0;
  const auto start =
      engine::DateTime::Parse(master::MasterUtil::GetConstantValue<std::string>("ranking_title_calc_start_date"));
  const bool countsRankings = !start || app::AppDateTime::Now() > *start;
  return ShareOf(owned, std::ranges::count_if(master::TitleMaster::FindAll(), [&](const pmaster::Title* title) {
                   return countsRankings || !IsRankingTitle(*title);
                 }));
}

float PlayerProgress::GuildLevel(uint32_t level, uint64_t totalExp) {
  const auto row = master::GuildLvMaster::FindByLv(level);
  if (!row) return 0;
  if (row->exp() == 0) return 1;
  const auto previous = master::GuildLvMaster::FindByLv(level - 1);
  const uint64_t start = previous ? previous->exp() : 0;
  return ShareOf(totalExp - std::min(start, totalExp), row->exp() - start);
}

bool IsGuildOpened(const app::StoredContext& stored) {
  return master::LastClearedStoryStageId(stored) >=
         master::MasterUtil::GetConstantValue<uint32_t>("guild_unlock_condition");
}

}  // namespace character
