// Using items, opening boxes and exchanging.

#include "features/common/rewards/rules/bonus_factory.h"
#include "features/items/inventory/rules/actions/item_actions.h"
#include "master/look_up.h"
#include "master/queries/events.h"
#include "master/queries/rewards.h"
#include "pmaster/item.pb.h"
#include "pmaster/job.pb.h"
#include "pmaster/reward.pb.h"
#include "proto/equipment.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/goals/events.h"
#include "world/handlers/guild/donations.h"
#include "world/referee/roster.h"
#include "world/routes.h"

namespace world {
namespace {

const pmaster::Item& TakeRequestedItem(Request& request, uint32_t quantity) {
  const auto& item = Existing(master::Find<pmaster::Item>(request.Number("item_id")));
  Require(quantity > 0, "the quantity is 0");
  TakeItem(request, item.id(), quantity);
  return item;
}

void LowerRisk(Request& request, const pmaster::Item& item) {
  using items::RiskReduceItemUtil;
  auto& record = Owned(*request.Data().mutable_contents_risk_dungeon(), item.sub_category());
  record.set_risk(RiskReduceItemUtil::GetRiskAfterUse(item, RiskReduceItemUtil::GetCurrentRisk(record)));
  record.set_last_updated_at(request.Date());
}

void UseItem(Request& request) {
  const uint32_t quantity = request.Number("quantity");
  const items::MasterItem item(TakeRequestedItem(request, quantity));
  if (item.CanDonation()) return DonateItem(request, item.row, quantity);
  Require(item.canUse && !item.IsBox(), "the item can't be used");
  if (item.itemCategory == proto::ItemCategory::Boost) StartBoost(request, item.row.sub_category(), quantity);
  if (item.itemCategory == proto::ItemCategory::DecreaseRiskValue) LowerRisk(request, item.row);
}

proto::UseJobLevelSkipResponse SkipJobLevels(Request& request) {
  const auto& item = TakeRequestedItem(request, 1);
  const auto& job = Owned(*request.Data().mutable_job(), request.Player().job_id());
  const auto target = static_cast<uint32_t>(item.value());
  Require(item.type() == proto::ItemCategory::JobLevelSkip && job.level() < target, "the item skips no level");

  const auto& row = Existing(master::Find<pmaster::Job>(job.job_id()));
  uint64_t needed = 0;
  for (const auto* level : master::AllWith<&pmaster::JobLvGroup::id>(row.job_lv_group_id()))
    needed += level->lv() < target ? level->required_exp() : 0;

  proto::UseJobLevelSkipResponse reply;
  *reply.mutable_before() = JobSummaryOf(request);
  Grant(request, proto::RewardItemCategory::JobExp, needed - std::min<uint64_t>(needed, job.exp()));
  *reply.mutable_after() = JobSummaryOf(request);
  return reply;
}

// The reward of `times` such bonuses.
proto::RewardInfo RewardOf(const common::Bonus& bonus, uint32_t times) {
  proto::RewardInfo reward;
  reward.set_target_type(static_cast<uint32_t>(bonus.type));
  reward.set_target_id(bonus.id);
  reward.set_quantity(bonus.quantity * times);
  if (bonus.equipment) {
    reward.set_equipment_rarity(bonus.rarity.value_or(proto::Rarity::None));
    reward.set_equipment_level(bonus.equipmentLevel);
    reward.set_enhancement(bonus.equipmentEnhancement);
    reward.set_is_protected(bonus.isProtection);
  }
  return reward;
}

proto::UseItemBoxReceiveList OpenRandomBox(Request& request) {
  const uint32_t quantity = request.Number("quantity");
  const auto& box = TakeRequestedItem(request, quantity);
  Require(box.type() == proto::ItemCategory::RandomBox || box.type() == proto::ItemCategory::NormalBox,
          "the item is no box of this kind");
  proto::UseItemBoxReceiveList reply;
  for (uint32_t opened = 0; opened < quantity; ++opened) {
    for (const auto& reward : DrawRewards(request, box.reward_group_id())) GrantOrSendPresent(request, reward, reply);
  }
  return reply;
}

proto::UseItemBoxReceiveList OpenChoiceBox(Request& request) {
  const uint32_t quantity = request.Number("quantity");
  const auto& box = TakeRequestedItem(request, quantity);
  const auto& chosen = Existing(
      master::RewardMaster::FindRewardByPk(request.Number("choice_reward_id"), request.Number("choice_reward_seq_id")));
  const auto offered = master::RewardMaster::FindAllByGroupId(box.reward_group_id());
  Require(box.type() == proto::ItemCategory::ChoiceBox && std::ranges::count(offered, &chosen) > 0,
          "the box doesn't offer that");
  const auto bonus = common::BonusFactory::CreateByRewardID(chosen.id(), chosen.seq_id(), box.reward_group_id());
  proto::UseItemBoxReceiveList reply;
  GrantOrSendPresent(request, RewardOf(bonus, quantity), reply);
  return reply;
}

void ExchangeItems(Request& request) {
  using common::BonusType;
  const auto& exchange = Existing(master::FirstWith<&pmaster::Exchange::id>(request.Number("exchange_id")));
  const uint32_t count = request.Number("quantity");
  Require(count > 0 && master::IsInPeriod(exchange, request.Now()), "it is not on offer");
  if (exchange.event_id() != 0) TakeFromStock(request, exchange, count);
  for (const auto& material : common::BonusFactory::CreateList(master::GetMaterialList(exchange))) {
    const uint64_t amount = uint64_t{material.quantity} * count;
    if (material.item)
      TakeItem(request, material.id, amount);
    else
      Pay(request, material.type == BonusType::Dodo ? app::Currency::Dodo : app::Currency::RedOrb, amount);
  }
  for (const auto& result : common::BonusFactory::CreateList(master::GetResultList(exchange)))
    Grant(request, RewardOf(result, count));
}

const Routes itemUseRoutes = {{"/item/use", UseItem},
                              {"/item/use/joblevelskip", SkipJobLevels},
                              {"/item/use/box/random", OpenRandomBox},
                              {"/item/use/box/choice", OpenChoiceBox},
                              {"/item/exchange", ExchangeItems}};

}  // namespace
}  // namespace world
