#include "features/economy/shop/rules/limited_pack.h"

#include <algorithm>

#include "app/stored_data/player_queries.h"
#include "engine/errors.h"
#include "features/economy/shop/rules/shop_item.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/owned.h"
#include "pmaster/condition.pb.h"
#include "pmaster/shop.pb.h"
#include "pmaster/stage.pb.h"

namespace economy {
namespace {

using app::Term;
using PackType = proto::ShopItemType;
using Step = pmaster::SpecialItemConfig;
using UserPack = app::RecordPtr<puser::ShopItem>;

// Whether a step's condition is met, and how it reads.
struct Condition {
  bool isMet;
  std::string text;
};

std::string NameOfStage(uint32_t stageId) {
  const auto stage = master::Find<pmaster::Stage>(stageId);
  return stage ? master::MasterUtil::GetText(stage->text_name()) : "";
}

Condition LoginCount(const app::StoredContext&, const Step& step, const UserPack& pack) {
  return {(pack ? pack->purchase_count() : 0) >= step.seq_id(),
          Term("Shop/LimitedPackConditionLoginCount", step.param1())};
}

Condition StoryReached(const app::StoredContext& stored, const Step& step, const UserPack&) {
  const std::string stage = NameOfStage(step.param1());
  return {master::LastClearedStoryStageId(stored) >= step.param1(),
          stage.empty() ? "" : Term("Shop/LimitedPackConditionStoryReached", stage).ToString()};
}

Condition LevelReached(const app::StoredContext& stored, const Step& step, const UserPack&) {
  return {app::MaxJobLv(stored) >= step.param1(), Term("Shop/LimitedPackConditionLevelReached", step.param1())};
}

// The equipment collected since the purchase.
Condition EquipmentCollection(const app::StoredContext& stored, const Step& step, const UserPack& pack) {
  const auto mission = master::Find<pmaster::ShopMission>(step.param1());
  const auto category = master::Find<pmaster::ConditionCategory>(mission->condition_category_id());
  const std::string text =
      engine::Format(master::MasterUtil::GetText(category->text_description()), mission->type_value());
  const auto progress = app::FindRecordIf(stored.Get<proto::StoredConditionProgress>(), [&](const auto& record) {
    return record.condition_type_id() == category->condition_type_id() &&
           record.condition_group_id() == category->condition_group_id();
  });
  if (!progress) return {false, text};
  const auto purchasedAt = pack ? app::AppDateTime::ParseDateTime(pack->purchased_at()) : engine::DateTime();
  const auto start = app::FindRecord(stored.Get<proto::StoredSpecialItemProgress>(),
                                     engine::Format("{0}.{1}", step.shop_item_id(), step.seq_id()));
  const uint32_t count = progress->progress() - std::min(progress->progress(), start ? start->start_progress() : 0);
  const bool isRecent = app::AppDateTime::ParseDateTime(progress->last_update()) >= purchasedAt;
  return {isRecent && count >= mission->type_value(), text};
}

constexpr struct PackCondition {
  uint32_t type;
  Condition (*test)(const app::StoredContext&, const Step&, const UserPack&);
} kPackConditions[] = {
    {PackType::SpecialLoginDays, LoginCount},
    {PackType::SpecialStory, StoryReached},
    {PackType::SpecialMaxJobLv, LevelReached},
    {PackType::SpecialUrCollection, EquipmentCollection},
};

ShopLimitedPackReceiveState StateOf(const Step& step, const UserPack& pack, bool isMet) {
  const uint32_t received = pack ? pack->special_item_seq() : 0;
  const bool hasBit = step.seq_id() >= 1 && step.seq_id() <= 32;
  if (hasBit && (received >> (step.seq_id() - 1) & 1) != 0) return ShopLimitedPackReceiveState::Received;
  return isMet ? ShopLimitedPackReceiveState::CanReceive : ShopLimitedPackReceiveState::CannotReceive;
}

// Null for items that are no limited packs.
const PackCondition* FindPackCondition(uint32_t itemType) {
  const auto* found = std::ranges::find(kPackConditions, itemType, &PackCondition::type);
  return found == std::end(kPackConditions) ? nullptr : found;
}

}  // namespace

bool IsLimitedPack(const ShopItem& item) { return FindPackCondition(item.ItemType()) != nullptr; }

bool IsStepReached(const app::StoredContext& stored, const Step& step) {
  const auto item = master::Find<pmaster::ShopItem>(step.shop_item_id());
  const auto* condition = item ? FindPackCondition(item->type()) : nullptr;
  return condition && condition->test(stored, step, FindUserShopItem(stored, step.shop_item_id())).isMet;
}

std::vector<ShopLimitedPackCondition> LimitedPackConditions(const ShopItem& item) {
  const auto* condition = FindPackCondition(item.ItemType());
  if (!condition) throw engine::ArgumentError("This is no limited pack: " + std::to_string(item.Id()), "item");
  const bool isCollection = item.ItemType() == PackType::SpecialUrCollection;
  const UserPack pack = item.Bought();
  std::vector<ShopLimitedPackCondition> conditions;
  for (const Step* step : item.SpecialItemConfigList()) {
    auto [isMet, text] = condition->test(item.UserData()->Stored(), *step, pack);
    if (step->param1() == 0 && !isCollection) text = Term("Shop/LimitedPackConditionPurchase");
    conditions.push_back({step, std::move(text), StateOf(*step, pack, isMet)});
  }
  std::ranges::stable_sort(conditions, {}, [](const auto& condition) { return condition.step->seq_id(); });
  return conditions;
}

}  // namespace economy
