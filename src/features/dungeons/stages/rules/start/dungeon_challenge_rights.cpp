#include "features/dungeons/stages/rules/start/dungeon_challenge_rights.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "features/dungeons/stages/rules/start/dungeon_vip_bonus.h"
#include "master/look_up.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/stored_contents.pb.h"
#include "puser/player.pb.h"
#include "schema/enumeration.h"

namespace dungeons {

uint32_t ChallengeTargetId(const pmaster::Contents& contents, uint32_t areaId, uint32_t stageId) {
  switch (schema::Known<ChallengeUnit>(contents.challenge_unit())) {
    case ChallengeUnit::Area:
    case ChallengeUnit::Week:
      return areaId;
    case ChallengeUnit::Stage:
      return stageId;
    default:
      return 0;
  }
}

master::RowPtr<pmaster::ContentsCost> FindChallengeCost(uint32_t costGroupId, int32_t number) {
  if (costGroupId == 0) return nullptr;
  return master::First(master::ContentsCostMaster::FindAllByGroupId(costGroupId),
                       [number](const auto& cost) { return std::cmp_equal(cost.num(), number); });
}

ChallengeRightsPtr DungeonChallengeRights::Empty() {
  static const pmaster::Contents withoutTries = [] {
    pmaster::Contents contents;
    contents.set_challenge_unit(uint32_t(ChallengeUnit::Contents));
    return contents;
  }();
  return std::make_shared<DungeonChallengeRights>(app::StoredContext::Instance(), withoutTries);
}

ChallengeRightsPtr DungeonChallengeRights::Endless() {
  return std::make_shared<DungeonChallengeRights>(app::StoredContext::Instance(),
                                                  pmaster::Contents::default_instance());
}

DungeonChallengeRights::DungeonChallengeRights(const app::StoredContext& stored, const pmaster::Contents& contents,
                                               const pmaster::Stage& stage)
    : stored(stored), contents(contents), areaId(stage.area_id()), stageId(stage.id()) {}

DungeonChallengeRights::DungeonChallengeRights(const app::StoredContext& stored, const pmaster::Contents& contents,
                                               uint32_t areaId)
    : stored(stored), contents(contents), areaId(areaId) {}

const puser::ContentsCondition& DungeonChallengeRights::Used() const {
  const uint32_t targetId = ChallengeTargetId(contents, areaId, stageId);
  for (const auto& [id, record] : stored.Get<proto::StoredContentsCondition>()) {
    if (record->target_id() == targetId && IsCurrent(*record)) return *record;
  }
  return puser::ContentsCondition::default_instance();
}

bool DungeonChallengeRights::IsCurrent(const puser::ContentsCondition& record) const {
  if (record.contents_id() != contents.id() || record.target_type() != contents.challenge_unit()) return false;
  const auto updatedAt = app::AppDateTime::TryParseDateTime(record.last_update_at());
  return updatedAt && IsValid(*updatedAt);
}

bool DungeonChallengeRights::IsValid(engine::DateTime updatedAt) const {
  return app::IsSameAppdate(updatedAt, app::AppDateTime::Now());
}

bool DungeonChallengeRights::IsEndless() const { return contents.challenge_unit() == uint32_t(ChallengeUnit::Endless); }

int32_t DungeonChallengeRights::CurrentCount() const {
  return IsEndless() ? 1 : CurrentFreeCount() + CurrentPurchasedCount();
}

int32_t DungeonChallengeRights::CurrentFreeCount() const {
  if (IsSpecial()) return 0;
  const auto vip = stored.Get<puser::Vip>();
  const uint32_t bonus = DungeonVipBonus::GetBonus(TypeOf(contents), vip ? vip->rank() : 0);
  return contents.free_count() + static_cast<int32_t>(bonus - Used().free_count());
}

int32_t DungeonChallengeRights::CurrentPurchasedCount() const {
  return Purchased() - static_cast<int32_t>(IsSpecial() ? Used().special_challenge_count() : Used().challenge_count());
}

int32_t DungeonChallengeRights::Purchased() const {
  return IsSpecial() ? SpecialPurchasedCount() : static_cast<int32_t>(Used().challenge_purchase_count());
}

int32_t DungeonChallengeRights::SpecialPurchasedCount() const {
  return static_cast<int32_t>(Used().special_challenge_purchase_count());
}

int32_t DungeonChallengeRights::MaxPurchasableCount() const {
  return IsSpecial() ? contents.special_challenge_max_num() : contents.challenge_max_num();
}

int32_t DungeonChallengeRights::CurrentPurchasableCount() const { return MaxPurchasableCount() - Purchased(); }

DungeonChallengeRights::CostPtr DungeonChallengeRights::PurchaseCost() const {
  if (IsSpecial()) return SpecialCost();
  return Purchased() < MaxPurchasableCount() ? FindChallengeCost(contents.cost_group_id(), Purchased() + 1) : nullptr;
}

DungeonChallengeRights::CostPtr DungeonChallengeRights::SpecialCost() const {
  if (SpecialPurchasedCount() >= contents.special_challenge_max_num()) return nullptr;
  return FindChallengeCost(contents.special_cost_group_id(), SpecialPurchasedCount() + 1);
}

uint32_t DungeonChallengeRights::PurchaseCostCount() const {
  const auto cost = PurchaseCost();
  return cost ? cost->cost() : 0;
}

app::Currency DungeonChallengeRights::PurchaseCostType() const {
  const auto cost = PurchaseCost();
  return cost ? schema::Known<app::Currency>(cost->payment_type()) : app::Currency::None;
}

economy::Advertisement DungeonChallengeRights::Advertisement() const {
  if (IsSpecial() || advertisementType == proto::AdvertisingType::Enum{}) return economy::Advertisement::None();
  return economy::AdvertisementRepository::CreateByType(advertisementType);
}

}  // namespace dungeons
