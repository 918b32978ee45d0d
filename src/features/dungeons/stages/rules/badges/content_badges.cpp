#include "features/dungeons/stages/rules/badges/content_badges.h"

#include "app/clock/game_day.h"
#include "app/stored_data/contents_queries.h"
#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/player_queries.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "features/dungeons/stages/rules/start/dungeon_challenge_rights.h"
#include "features/dungeons/stages/rules/start/dungeon_hero_reward_acquire_rights.h"
#include "features/dungeons/stages/rules/start/time_attack_battle_playable.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/contents.h"
#include "master/queries/dungeons.h"
#include "master/queries/owned.h"
#include "master/queries/stages.h"
#include "net/cache_latest_api_result.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/arena.pb.h"
#include "proto/stored_contents.pb.h"

namespace dungeons {

namespace {

using app::AppDateTime;

bool IsToday(const std::string& date) { return app::IsSameAppdate(date, AppDateTime::Now()); }

master::RowPtr<pmaster::Stage> FirstStageOf(const pmaster::Area& area) {
  const auto stages = master::FindStageList(area);
  return stages.empty() ? nullptr : stages.front();
}

// Whether an area in period that the story has reached passes `test(area, firstStage)`.
template <class Test>
bool AnyReachedArea(const app::StoredContext& stored, const pmaster::Contents& contents, Test test) {
  const uint32_t clearedStageId = master::LastClearedStoryStageId(stored);
  return std::ranges::any_of(master::FindAllInPeriodArea(contents), [&](const pmaster::Area* area) {
    const auto stage = FirstStageOf(*area);
    return stage && area->unlock_story_stage_id() <= clearedStageId && test(*area, *stage);
  });
}

// Null at the top, and while the next floor is out of its period.
master::RowPtr<pmaster::Stage> OpenNextFloor(const app::StoredContext& stored, const pmaster::Contents& contents) {
  master::RowPtr<pmaster::Stage> next;
  if (const uint32_t cleared = master::LastClearedStageId(stored, contents.id())) {
    next = master::FirstWith<&pmaster::Stage::previous_stage_id>(cleared);
  } else if (const auto area = master::FindArea(contents)) {
    next = master::First(master::Rows<pmaster::Stage>(master::FindStageList(*area)),
                         [](const auto& stage) { return stage.previous_stage_id() == 0; });
  }
  return next && master::IsInPeriod(*next) ? next : nullptr;
}

}  // namespace

bool HasTries(const app::StoredContext& stored, const pmaster::Contents& contents) {
  return DungeonChallengeRights(stored, contents).CurrentCount() > 0;
}

bool HasTriesToday(const app::StoredContext& stored, const pmaster::Contents& contents) {
  for (const auto* area : master::FindAllInPeriodArea(contents)) {
    if (!DungeonLimitWeekday(area->weekday()).IsPlayableToday()) continue;
    const auto stage = FirstStageOf(*area);
    return stage && DungeonChallengeRights(stored, contents, *stage).CurrentCount() > 0;
  }
  return false;
}

bool HasComebackTries(const app::StoredContext& stored, const pmaster::Contents& contents) {
  return app::IsComebackPlayer(stored) &&
         std::ranges::any_of(master::FindAllInPeriodArea(contents), [&](const auto* area) {
           return DungeonChallengeRights(stored, contents, area->id()).CurrentCount() > 0;
         });
}

bool HasEntryItem(const app::StoredContext& stored, const pmaster::Contents& contents) {
  return AnyReachedArea(stored, contents, [&](const auto&, const pmaster::Stage& stage) {
    using Row = pmaster::ContentsResource;
    const auto cost = master::FirstWith<&Row::id, &Row::target_id>(contents.contents_resource_id(), stage.id());
    return cost && app::GetItemQuantity(stored, proto::RewardItemCategory::Item, cost->item_id()) >= cost->cost();
  });
}

bool HasHeroRun(const app::StoredContext& stored, const pmaster::Contents& contents) {
  return AnyReachedArea(stored, contents, [&stored](const pmaster::Area& area, const pmaster::Stage& stage) {
    const auto isOpen = [limit = DungeonLimitWeekday(area.weekday())](const pmaster::PlayableTime* row) {
      return DungeonTimer::IsInPlayableTime(limit, DailyHours::Parse(row->start_time(), row->end_time()));
    };
    return app::MaxJobLv(stored) >= stage.min_job_lv() &&
           std::ranges::any_of(master::FindAllPlayableTime(area), isOpen) &&
           DungeonHeroRewardAcquireRights(stored, area.id()).CanAcquireRewards();
  });
}

bool HasArenaTryOrReward(const app::StoredContext& stored, const pmaster::Contents& contents) {
  const auto seasons = net::CacheLatestApiResult<proto::ArenaSeasonResponse>::Instance().Value();
  if (!seasons || seasons->current_season().id() == 0 || !master::IsInPeriod(seasons->current_season())) return false;
  if (HasTries(stored, contents)) return true;
  const auto arena = stored.Get<puser::Arena>();
  if (!arena || IsToday(arena->daily_reward_received_at()) || !IsToday(arena->daily_acquired_at())) return false;
  return std::ranges::any_of(master::ArenaPointRewardMaster::GetAll(),
                             [&arena](const auto* reward) { return reward->required_pt() <= arena->daily_point(); });
}

bool CanClimbOrSweepTower(const app::StoredContext& stored, const pmaster::Contents& contents) {
  const auto next = OpenNextFloor(stored, contents);
  if (next && master::FindAncientTowerConfig(*next) && HasTries(stored, contents)) return true;
  const auto progress = app::FindContents(stored, contents.id());
  return progress && progress->stage_id() != 0 && !IsToday(progress->last_swept_at());
}

bool CanClimbTowerExtra(const app::StoredContext& stored, const pmaster::Contents& contents) {
  const auto next = OpenNextFloor(stored, contents);
  return next && master::FirstWith<&pmaster::AncientTowerExConfig::stage_id>(next->id()) && HasTries(stored, contents);
}

bool CanPlayTimeAttack(const app::StoredContext& stored, const pmaster::Contents& contents) {
  const auto next = OpenNextFloor(stored, contents);
  const auto terms = master::MasterCache::GetContentsAncientTowerExByContentsId(contents.id());
  return next && terms && master::MasterCache::GetAncientTowerExConfig(contents.id(), next->id()) &&
         DungeonTowerExtraTimeAttackBattlePlayable(stored, *terms).CanPlayable();
}

}  // namespace dungeons
