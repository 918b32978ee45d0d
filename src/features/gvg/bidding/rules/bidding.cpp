#include "features/gvg/bidding/rules/bidding.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/gvg/bidding/rules/bid_offer.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "master/queries/missions.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/mission.pb.h"
#include "schema/enumeration.h"

namespace gvg {
namespace {

using app::AppDateTime;
using common::BonusFactory;
using guild::GuildUtils;
using Field = GvGBiddingBattleFieldData;

// Returns the first reward of each day.
common::Bonuses DailyRewards(uint32_t loginBonusGroupId) {
  common::Bonuses rewards;
  const auto group = master::Find<pmaster::LoginBonusGroup>(loginBonusGroupId);
  if (!group) return rewards;
  for (const auto* day :
       master::SortedBy<&pmaster::LoginBonus::sequence>(master::LoginBonusMaster::FindByLoginBonusGroup(*group))) {
    const auto ofDay = BonusFactory::CreateListByGroupID(day->reward_group_id());
    if (!ofDay.empty()) rewards.push_back(ofDay.front());
  }
  return rewards;
}

Field MakeField(const pmaster::GvgBattleField& row) {
  const auto contents = master::Find<pmaster::GvgBattleFieldContents>(row.battle_field_contents_id());
  return {.battleFieldId = row.id(),
          .rarity = schema::Known<proto::GvgBattleFieldRarity::Enum>(contents->rarity()),
          .battleFieldName = master::MasterUtil::GetText(row.text_name()),
          .iconResourceId = contents->resource_id(),
          .minBidValue = contents->min_bid_value(),
          .rewards = DailyRewards(contents->winner_login_bonus_id()),
          .specialRewards = BonusFactory::CreateListByGroupID(contents->territory_occupation_reward_group_id())};
}

}  // namespace

GvGBidding::GvGBidding() {
  for (const auto* row : master::GvgBattleFieldMaster::All(kBiddingGvgId)) battleFields.push_back(MakeField(*row));
  std::ranges::sort(battleFields, {}, [](const Field& field) { return std::pair(-field.rarity, field.battleFieldId); });
}

const Field* GvGBidding::Find(uint32_t battleFieldId) const {
  const auto found = std::ranges::find(battleFields, battleFieldId, &Field::battleFieldId);
  return found == battleFields.end() ? nullptr : &*found;
}

int64_t GvGBidding::GetBidedValue() const {
  return ownBid.battle_field_id() == 0 ? 0 : static_cast<int64_t>(RefundOf(ownBid));
}

const Field* GvGBidding::HighestBid() const {
  const auto found = std::ranges::find(battleFields, 1u, &Field::ownBidRank);
  return found == battleFields.end() ? nullptr : &*found;
}

bool GvGBidding::IsEnableEnterBattleField(const Field& field) const {
  if (!field.isMatching) return false;
  if (&field == leader) return true;
  constexpr uint32_t kChallengers = 2;
  return field.isOwnBid && field.ownBidRank != 0 && field.ownBidRank <= (field.HasLeader() ? 1 : kChallengers);
}

// ---- the player's guild

void GvGBidding::StartUp(uint32_t remembered) {
  UpdateLeader();
  // A held field shows its holder even before its details are requested.
  if (remembered != 0 && leader && !leader->bidTop) {
    proto::GvgBidTop own;
    *own.mutable_leader_guild() = GuildUtils::OwnGuild()->guild();
    own.set_leader_guild_lv(GuildUtils::OwnGuild()->lv());
    FindToChange(leader->battleFieldId)->bidTop = std::move(own);
  }
  const Field* first = Find(remembered);
  if (!first) first = leader;
  if (!first) first = Find(GuildUtils::OwnGuild()->gvg_bidding_field_id());
  selected = first || battleFields.empty() ? first : &battleFields.front();
}

void GvGBidding::UpdateLeader() { SetLeader(GuildUtils::OwnGuild()->gvg_leader_field_id()); }

void GvGBidding::SetLeader(uint32_t battleFieldId) {
  leader = Find(battleFieldId);
  for (Field& field : battleFields) field.isLeader = &field == leader;
}

void GvGBidding::Select(uint32_t battleFieldId) { selected = Find(battleFieldId); }

// ---- replies

void GvGBidding::SetFieldList(const proto::GvgBidTopFieldList& list) {
  const auto valueOf = [](const auto& map, const Field& field) {
    const auto found = map.find(field.battleFieldId);
    return found == map.end() ? std::nullopt : std::optional(found->second);
  };
  ownBid = list.own_guild_bid();
  for (Field& field : battleFields) {
    field.isOwnBid = ownBid.battle_field_id() == field.battleFieldId;
    field.ownBidRank = field.isOwnBid ? list.own_guild_bid_rank() : 0;
    field.bid = valueOf(list.max_bid_map(), field);
    field.limitCp = valueOf(list.field_limit_cp_map(), field).value_or(0);
    field.isMatching = valueOf(list.battle_matching_status_map(), field).value_or(false);
    field.responceTimeFieldList = AppDateTime::Now();
    if (const auto end = valueOf(list.end_time_map(), field)) field.bidEndDate = AppDateTime::ParseDateTime(*end);
    const GvGBiddingDates& dates = schedule.Dates();
    if (field.bidEndDate <= dates.bidStart) field.bidEndDate = dates.bidEnd;  // the date is missing, or is last week's
  }
}

void GvGBidding::SetFieldDetail(uint32_t battleFieldId, const proto::GvgBidTop& detail) {
  Field* const field = FindToChange(battleFieldId);
  if (!field) return;
  field->bidTop = detail;
  if (field->HasLeader() && detail.leader_guild().id() == GuildUtils::OwnGuild()->guild().id())
    SetLeader(battleFieldId);
}

void GvGBidding::SetHistory(uint32_t battleFieldId, const proto::GvgHistoryList& list) {
  if (Field* const field = FindToChange(battleFieldId))
    field->histories.emplace(list.list().begin(), list.list().end());
}

}  // namespace gvg
