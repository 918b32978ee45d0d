#include "features/gvg/practice/rules/practice_rewards.h"

#include "app/clock/game_day.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "pmaster/gvg.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/stored_data.pb.h"
#include "puser/player.pb.h"

namespace gvg {

common::Bonuses PracticeRewards() {
  const auto war = master::GvgMaster::FindByType(proto::GvgType::Practice);
  if (!war) return {};
  const auto fields = master::GvgBattleFieldMaster::All(war->id());
  if (fields.empty()) return {};
  const auto contents = master::Find<pmaster::GvgBattleFieldContents>(fields.front()->battle_field_contents_id());
  return contents ? common::BonusFactory::CreateListByGroupID(contents->entry_reward_group_id()) : common::Bonuses();
}

uint32_t PracticeRewardsLeft(const app::StoredContext& stored, engine::DateTime now) {
  const auto limit = master::MasterUtil::GetConstantValue<uint32_t>("gvg_practice_reward_limit", 1);
  const auto received =
      app::FindRecord(stored.Get<proto::StoredGvgPracticeReward>(), stored.Get<puser::Player>()->id());
  if (!received || !app::IsSameAppday(received->day(), now)) return limit;
  return limit - std::min(limit, received->count());
}

}  // namespace gvg
