/*
 * Collects the passive skills that come from the account's own progress and from the guild, not
 * from equipment. Each source finds the master rows that its records have reached and counts their
 * skill ids in a PassiveSkillTable. Anima and arena pick one step from a running total of points
 * with ReachedStep. CreateAccountPassiveSkillTable adds the sources up; the guild's facilities are
 * handed in by the caller, the rest is read from StoredContext.
 */
#include "features/character/stats/rules/passive_skills/account_passive_skills.h"

#include "app/collections/keys.h"
#include "app/stored_data/stored_context.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "pmaster/achievement.pb.h"
#include "pmaster/anima.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/job.pb.h"
#include "pmaster/roriz.pb.h"
#include "proto/guild_contents.pb.h"
#include "proto/stored_data.pb.h"

namespace character {
namespace {

using app::StoredContext;
using master::MasterCache;

// Calls `grant(record, table)` for each of the logged-in player's records.
template <class Container, class Grant>
PassiveSkillTable CollectSkills(const StoredContext& stored, Grant grant) {
  PassiveSkillTable table;
  // Without a stored player no record matches, and the result is an empty table.
  const auto player = stored.Get<puser::Player>();
  for (const auto& [id, record] : stored.Get<Container>())
    if (player && record->player_id() == player->id()) grant(*record, table);
  return table;
}

// Each step's span leads to the next step, so the first is always reached. Null without steps.
template <class Step>
const Step* ReachedStep(const master::List<Step>& steps, uint32_t (Step::*span)() const, uint32_t points) {
  // The sum is 64 bits wide because 32-bit spans could overflow together, and a wrapped end would
  // pick the wrong step. Ends build up in list order, so callers must sort the steps first. With
  // spans 10, 20 and 30 the ends are 10, 30 and 60: 9 points give the first step, 10 the second,
  // 30 the third.
  uint64_t end = 0;
  for (const auto* step : steps) {
    end += (step->*span)();
    if (points < end) return step;
  }
  // Points at or past the last end stay on the last step, so its own span doesn't matter: 60 or
  // 1000 points both give the third step above.
  return steps.empty() ? nullptr : steps.back();
}

}  // namespace

std::optional<PassiveSkillTable> AchievementPassiveSkill::CreateTable(const StoredContext& stored) {
  const auto player = stored.Get<puser::Player>();
  if (!player) return std::nullopt;
  const auto rank = master::Find<pmaster::AchievementRank>(player->achievement_rank());
  return rank ? std::optional(CreateTable(*rank)) : std::nullopt;
}

PassiveSkillTable AchievementPassiveSkill::CreateTable(const pmaster::AchievementRank& rank) {
  return CountPassiveSkills({rank.passive_skill_id_1(), rank.passive_skill_id_2(), rank.passive_skill_id_3(),
                             rank.passive_skill_id_4(), rank.passive_skill_id_5(), rank.passive_skill_id_6(),
                             rank.passive_skill_id_7()});
}

PassiveSkillTable AchievementEquipmentPassiveSkill::CreateTable(const StoredContext& stored) {
  return CollectSkills<proto::StoredAchievementEquipmentReceive>(
      stored, [](const auto& step, PassiveSkillTable& table) {
        // The row is chosen by equipment id and seq together, so several received steps of the
        // same equipment add up.
        if (const auto row = MasterCache::GetAchievementEquipment(step.achievement_equipment_id(), step.seq()))
          table.AddEach({row->passive_skill_id_1(), row->passive_skill_id_2(), row->passive_skill_id_3()});
      });
}

PassiveSkillTable TitlePassiveSkill::CreateTable(const StoredContext& stored) {
  return CollectSkills<proto::StoredTitle>(stored, [](const auto& title, PassiveSkillTable& table) {
    if (const auto row = master::Find<pmaster::Title>(title.id())) table += CreateTable(*row);
  });
}

PassiveSkillTable TitlePassiveSkill::CreateTable(const pmaster::Title& title) {
  return CountPassiveSkills({title.passive_skill_id_1(), title.passive_skill_id_2(), title.passive_skill_id_3(),
                             title.passive_skill_id_4(), title.passive_skill_id_5()});
}

PassiveSkillTable AnimaPassiveSkill::CreateTable(const StoredContext& stored) {
  using Level = pmaster::AnimaPageLevel;
  return CollectSkills<proto::StoredAnima>(stored, [](const auto& anima, PassiveSkillTable& table) {
    // ReachedStep compares put with the running sum of require, so put is a total over all levels,
    // not the progress within one. The sum needs the rows in level order. The reached level's row
    // counts alone; skills of lower levels are not added.
    const auto levels = master::SortedBy<&Level::level>(MasterCache::GetAnimaPageLevels(anima.id()));
    if (const auto* level = ReachedStep(levels, &Level::require, anima.put())) table += CreateTable(*level);
  });
}

PassiveSkillTable AnimaPassiveSkill::CreateTable(const pmaster::AnimaPageLevel& level) {
  return CountPassiveSkills({level.passive_skill_id_1(), level.passive_skill_id_2(), level.passive_skill_id_3()});
}

PassiveSkillTable ElixirPassiveSkill::CreateTable(const StoredContext& stored) {
  return CollectSkills<proto::StoredElixir>(stored, [](const auto& elixir, PassiveSkillTable& table) {
    for (const auto* row : MasterCache::GetElixirs(elixir.elixir_id())) {
      if (row->rank() > elixir.rank()) continue;
      // Finished ranks count with their max_lv, the current rank with the elixir's level. At rank
      // 3 and level 4, with a max_lv of 10 in ranks 1 and 2, a skill named once in each of the
      // three rows gets 10 + 10 + 4 = 24.
      table.AddEach(
          {row->passive_skill_id_1(), row->passive_skill_id_2(), row->passive_skill_id_3(), row->passive_skill_id_4()},
          row->rank() < elixir.rank() ? row->max_lv() : elixir.level());
    }
  });
}

std::optional<PassiveSkillTable> ArenaPassiveSkill::CreateTable(const StoredContext& stored) {
  using Rank = pmaster::ArenaRank;
  const auto arena = stored.Get<puser::Arena>();
  if (!arena) return std::nullopt;
  // The ids give the order of the ranks, since ReachedStep sums required_pt row by row. An empty
  // list makes it return null, which becomes nullopt below.
  const auto ranks = master::SortedBy<&Rank::id>(master::MasterRepository::Data().GetOrEmpty<Rank>());
  const auto* rank = ReachedStep(ranks, &Rank::required_pt, arena->total_point());
  return rank ? std::optional(CreateTable(*rank)) : std::nullopt;
}

PassiveSkillTable ArenaPassiveSkill::CreateTable(const pmaster::ArenaRank& rank) {
  // Despite their names, these fields hold passive skill ids.
  return CountPassiveSkills({rank.hp(), rank.mp(), rank.phy_atk(), rank.mag_atk(), rank.heal(), rank.phy_def(),
                             rank.mag_def(), rank.accuracy(), rank.dodge(), rank.critical(), rank.agility()});
}

PassiveSkillTable RorizPassiveSkill::CreateTable(const StoredContext& stored) {
  PassiveSkillTable table;
  for (const auto& [type, visitors] : stored.Get<proto::StoredRorizCountReward>()) {
    const app::BitFlagExtend2 received{visitors->received_count_seq(), visitors->received_count_seq2()};
    // A reward needs both the visitor count and its received flag, so one that is reached but not
    // yet received grants nothing. Flags start at bit 0: seq 1 tests bit 0, seq 5 tests bit 4.
    for (const auto* row : master::AllWith<&pmaster::RorizVisitorCountReward::type>(type))
      if (visitors->count() >= row->value() && received.IsBit(static_cast<int>(row->seq()) - 1))
        table.AddEach({row->passive_skill_id_1(), row->passive_skill_id_2()});
  }
  return table;
}

PassiveSkillTable GuildFacilityPassiveSkill::CreateTable(const proto::GuildFacilityList& list) {
  PassiveSkillTable table;
  for (const auto& facility : list.facilities())
    if (const auto row = MasterCache::GetGuildFacilityLv(facility.master_id(), facility.level()))
      table.AddEach({row->passive_skill_id_1(), row->passive_skill_id_2(), row->passive_skill_id_3()});
  return table;
}

PassiveSkillTable JobSkillPassiveSkill::CreateTable(const StoredContext& stored) {
  return CollectSkills<proto::StoredJobSkill>(stored, [](const auto& skill, PassiveSkillTable& table) {
    constexpr uint32_t kLearned = 1;
    if (skill.status() != kLearned) return;
    // The level selects the row and with it the skill id; unlike an elixir's level, it is not used
    // as a count.
    if (const auto row = MasterCache::GetJobSkillLv(skill.skill_id(), skill.level()))
      table.Add(row->passive_skill_id());
  });
}

PassiveSkillTable CreateAccountPassiveSkillTable(const StoredContext& stored,
                                                 const proto::GuildFacilityList* guildFacilities) {
  // The order of the sums doesn't matter, since a skill granted by several sources ends up as one
  // entry with the counts added.
  auto table = JobSkillPassiveSkill::CreateTable(stored);
  if (const auto achievement = AchievementPassiveSkill::CreateTable(stored)) table += *achievement;
  if (const auto arena = ArenaPassiveSkill::CreateTable(stored)) table += *arena;
  table += AnimaPassiveSkill::CreateTable(stored);
  table += ElixirPassiveSkill::CreateTable(stored);
  table += TitlePassiveSkill::CreateTable(stored);
  table += AchievementEquipmentPassiveSkill::CreateTable(stored);
  table += RorizPassiveSkill::CreateTable(stored);
  if (guildFacilities) table += GuildFacilityPassiveSkill::CreateTable(*guildFacilities);
  return table;
}

}  // namespace character
