/*
 * Collects the buffs that are in effect for the player now and words the time they have left.
 * Candidates come from bought shop items, then held boost records, then boosts open to everybody;
 * the last two draw on the same list of master boosts. A single pass at the end compares the
 * candidates' dates with the present and drops those out of range, so the steps before it needn't
 * look at dates. BuffTimeText later turns one buff into text for a given moment.
 */
#include "features/character/stats/rules/buff_list.h"

#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "features/character/skills/rules/passive_skill_filters.h"
#include "features/character/skills/rules/skill_module.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/boosts.h"
#include "master/queries/shops.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_reward.pb.h"
#include "schema/each_row.h"

namespace character {
namespace {

using app::AppDateTime;
using master::MasterUtil;

std::optional<Buff> GuildBuffOf(const puser::ShopItem& bought) {
  const auto skill = GuildBuffSkill(bought);
  if (!skill) return std::nullopt;
  // GuildBuffSkill makes this same lookup and gives null when it finds nothing, so this point is
  // reached only after it has found an item.
  const auto item = master::ShopItemMaster::FindInPeriodByShopItemId(bought.shop_item_id());
  return Buff{.name = MasterUtil::GetText(skill->text_name()),
              .description = SkillModule(*skill).Blocks().front().detail,
              .iconAssetPath = std::to_string(item->resource_id()),
              .level = bought.special_item_seq(),
              .openDateTime = AppDateTime::ParseDateTime(bought.purchased_at()),
              .closeDateTime = AppDateTime::ParseDateTime(bought.expired_at())};
}

// The first boost of each group stands for the group.
master::List<pmaster::Boost> ListedBoosts() {
  master::List<pmaster::Boost> boosts;
  for (const auto* group : master::BoostGroupMaster::FindAll()) {
    // Skipping the other members keeps a group from filling the list with several entries. A group
    // whose first boost is missing from the master data is logged and left out, with no fallback
    // to its second.
    if (group->seq() != 1) continue;
    if (const auto boost = master::Find<pmaster::Boost>(group->boost_id()))
      boosts.push_back(boost);
    else
      engine::LogError(engine::Format("Master boost (id={0}) not found.", group->boost_id()));
  }
  return boosts;
}

// Tests target, job level and job, but not the dates, which CreateByBoost checks for all buffs
// together.
bool IsGrantedToEverybody(const pmaster::Boost& boost, const puser::Job& job) {
  if (boost.effect_target() != proto::BoostEffectTarget::All) return false;
  // The limit is the highest level that still gets the boost, and 0 means no limit: with a limit
  // of 30, level 30 passes and level 31 doesn't.
  if (boost.limit_job_lv() != 0 && boost.limit_job_lv() < job.level()) return false;
  // Other sources apply to any job. For a passive skill, source_main is the skill's id, and the
  // skill must exist and suit the current job.
  if (boost.source_type() != proto::BoostSourceType::PassiveSkill) return true;
  const auto skill = master::Find<pmaster::PassiveSkill>(boost.source_main());
  return skill && JobFilter{job.job_id()}.Apply(*skill);
}

// The dates are parameters because they differ by source: a held boost ends when the player's
// record does, one for everybody when the master row does.
Buff BuffOf(const pmaster::Boost& boost, engine::DateTime open, const std::string& closeDate) {
  return {.name = MasterUtil::GetText(boost.text_name()),
          .description = MasterUtil::GetText(boost.text_description()),
          .iconAssetPath = std::to_string(boost.resource_id()),
          .openDateTime = open,
          .closeDateTime = AppDateTime::ParseDateTime(closeDate),
          .isShowRemainingTime = boost.date_display_flag() != 0};
}

}  // namespace

master::RowPtr<pmaster::PassiveSkill> GuildBuffSkill(const puser::ShopItem& bought) {
  // Goes from the bought item to its master row, then to the level row whose seq_id equals the
  // bought special_item_seq, and takes param1 of that row as the skill id. A miss at any of these
  // steps gives null.
  const auto item = master::ShopItemMaster::FindInPeriodByShopItemId(bought.shop_item_id());
  if (!item || item->type() != proto::ShopItemType::SpecialGuildBuff) return nullptr;
  const auto level = master::First(master::SpecialItemConfigMaster::FindAllByShopItemId(item->id()),
                                   [&](const auto& row) { return row.seq_id() == bought.special_item_seq(); });
  return level ? master::Find<pmaster::PassiveSkill>(level->param1()) : nullptr;
}

std::vector<Buff> BuffListFactroy::CreateByBoost(const app::StoredContext& stored) {
  std::vector<Buff> buffs;
  schema::UseEach(stored.Get<proto::StoredShopItem>(), [&](const auto& bought) {
    if (auto buff = GuildBuffOf(*bought.second)) buffs.push_back(*std::move(buff));
  });

  const auto boosts = ListedBoosts();
  schema::UseEach(boosts, [&](const pmaster::Boost* boost) {
    const auto held = app::FindRecordIf(stored.Get<proto::StoredBoost>(),
                                        [&](const proto::Boost& row) { return row.boost_id() == boost->id(); });
    // The record has an expiry but no start is read from it, so a default DateTime fills the
    // opening date.
    if (held) buffs.push_back(BuffOf(*boost, engine::DateTime(), held->expired_at()));
  });
  // Without a current job nothing is granted to everybody, since the level and job tests need one.
  const auto job = app::CurrentJob(stored);
  schema::UseEach(boosts, [&](const pmaster::Boost* boost) {
    if (job && IsGrantedToEverybody(*boost, *job))
      buffs.push_back(BuffOf(*boost, AppDateTime::ParseDateTime(boost->open_date()), boost->close_date()));
  });

  // The time is read once, on capture, so that all buffs are judged against the same moment.
  std::erase_if(buffs, [now = AppDateTime::Now()](const Buff& buff) {
    return !AppDateTime::IsInRange(now, buff.openDateTime, buff.closeDateTime);
  });
  return buffs;
}

std::string BuffRemainingDateTime::CalcRemainingDateTimeString(engine::DateTime now, engine::DateTime close,
                                                               bool isDispSeconds) {
  const auto left = close - now;
  // With 25 hours left this gives 1 day, and the hour beyond it isn't shown. Below this line less
  // than a day is left, so Hours() loses nothing.
  if (left.TotalDays() >= 1) return app::Term("Days", left.Days());
  if (isDispSeconds) return engine::Format("{0:00}:{1:00}:{2:00}", left.Hours(), left.Minutes(), left.Seconds());
  // Adding 1 rounds the count up: 12.3 seconds left show as 13, and 0.4 seconds as 1, so a running
  // buff doesn't show 0.
  if (left.TotalSeconds() + 1 < 60) return std::to_string(left.Seconds() + 1);
  return engine::Format("{0:00}:{1:00}", left.Hours(), left.Minutes());
}

std::string BuffTimeText(const Buff& buff, engine::DateTime now) {
  // This comes before the expiry test, so a buff that hides its time gets this text whatever its
  // closing date is.
  if (!buff.isShowRemainingTime) return app::Term("Field/BuffNoExpirationDate");
  // The comparison is strict, so at the closing moment itself the text is still a remaining time
  // of 00:00:00. Returning here also keeps a negative difference away from the calculation below.
  if (now > buff.closeDateTime) return app::Term("Field/BuffExpired");
  return app::Term("Field/BuffRemainingTime",
                   BuffRemainingDateTime::CalcRemainingDateTimeString(now, buff.closeDateTime, true));
}

}  // namespace character
