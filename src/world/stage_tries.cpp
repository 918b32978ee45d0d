#include "world/stage_tries.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "features/dungeons/modes/rules/dungeon_week_monster_challenge_rights.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"
#include "features/dungeons/stages/rules/start/dungeon_vip_bonus.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "world/advertisements.h"
#include "world/belongings.h"
#include "world/refusal.h"

namespace world {
namespace {

// Today's counts of one stage's tries.
class StageTries {
 public:
  StageTries(Request& request, const pmaster::Stage& stage, const pmaster::Contents& contents)
      : request(request),
        contents(contents),
        targetId(dungeons::ChallengeTargetId(contents, stage.area_id(), stage.id())) {
    isSpecial =
        dungeons::TypeOf(contents) == dungeons::DungeonType::WeekMonster &&
        dungeons::GetTargetDayOfWeek(*master::FindArea(stage)) != dungeons::DungeonDate(request.Now()).DayOfWeek();
    for (const auto& [id, record] : request.Data().contents_condition().list()) {
      if (record.contents_id() != contents.id()) continue;
      if (record.target_id() == targetId) recordId = id;
      if (!app::IsSameAppdate(record.last_update_at(), request.Now())) continue;
      if (record.target_id() == targetId) own = record;
      specialBought += record.special_challenge_purchase_count();
      specialUsed += record.special_challenge_count();
    }
  }

  bool HasOne() const {
    if (isSpecial) return specialUsed < specialBought && !IsAtSpecialLimit();
    return HasFreeOne() || own.challenge_count() < own.challenge_purchase_count();
  }

  void Spend() {
    Require(HasOne(), "no try is left");
    if (isSpecial)
      own.set_special_challenge_count(own.special_challenge_count() + 1);
    else if (HasFreeOne())
      own.set_free_count(own.free_count() + 1);
    else
      own.set_challenge_count(own.challenge_count() + 1);
    Save();
  }

  void Buy() {
    if (isSpecial) {
      Require(!IsAtSpecialLimit(), "no more tries can be bought today");
      PayFor(contents.special_cost_group_id(), specialBought + 1);
      own.set_special_challenge_purchase_count(own.special_challenge_purchase_count() + 1);
    } else {
      Require(std::cmp_less(own.challenge_purchase_count(), contents.challenge_max_num()),
              "no more tries can be bought today");
      PayFor(contents.cost_group_id(), own.challenge_purchase_count() + 1);
      own.set_challenge_purchase_count(own.challenge_purchase_count() + 1);
    }
    Save();
  }

  // So that it raises neither the next price nor the count of purchases.
  void ReturnFreeOne() {
    Require(!isSpecial && own.free_count() > 0, "no free try has been used");
    own.set_free_count(own.free_count() - 1);
    Save();
  }

 private:
  bool HasFreeOne() const {
    const uint32_t bonus = dungeons::DungeonVipBonus::GetBonus(dungeons::TypeOf(contents), request.Data().vip().rank());
    return own.free_count() < int64_t(contents.free_count()) + bonus;
  }

  bool IsAtSpecialLimit() const {
    return std::cmp_greater_equal(own.special_challenge_count(), contents.special_challenge_max_num());
  }

  void PayFor(uint32_t costGroupId, uint32_t number) {
    const auto& cost = Existing(dungeons::FindChallengeCost(costGroupId, static_cast<int32_t>(number)));
    Pay(request, static_cast<app::Currency>(cost.payment_type()), cost.cost(), cost.item_id());
  }

  void Save() {
    own.set_id(recordId != 0 ? recordId : static_cast<uint32_t>(request.NewId()));
    own.set_contents_id(contents.id());
    own.set_target_type(contents.challenge_unit());
    own.set_target_id(targetId);
    own.set_last_update_at(request.Date());
    (*request.Data().mutable_contents_condition()->mutable_list())[own.id()] = own;
  }

  Request& request;
  const pmaster::Contents& contents;
  const uint32_t targetId;
  bool isSpecial = false;
  uint32_t recordId = 0;
  puser::ContentsCondition own;
  uint32_t specialBought = 0, specialUsed = 0;  // in all areas
};

// None for a stage that can be played without limit.
std::optional<StageTries> TriesOf(Request& request, const pmaster::Stage& stage) {
  const auto contents = master::FindContents(stage);
  if (!contents || contents->challenge_unit() == uint32_t(dungeons::ChallengeUnit::Endless)) return {};
  return StageTries(request, stage, *contents);
}

// The item that a battle takes in some modes, beside or in place of a try.
dungeons::DungeonBattleStartCost CostOf(const pmaster::Stage& stage) {
  const auto contents = master::FindContents(stage);
  return contents ? dungeons::DungeonBattleStartCost::Find(contents->contents_resource_id(), stage.id())
                  : dungeons::DungeonBattleStartCost();
}

bool HasItemsFor(Request& request, const pmaster::Stage& stage) {
  const auto cost = CostOf(stage);
  const auto& items = request.Data().item().list();
  return cost.IsFree() ||
         (items.contains(cost.Item()->id) && items.at(cost.Item()->id).quantity() >= cost.RequiredQuantity());
}

void CountAdvertisement(Request& request, const pmaster::Stage& stage) {
  const bool isTreasure = master::GetContentType(stage) == proto::ContentsType::Treasure;
  const auto slot = economy::AdvertisementRepository::CreateByType(
      isTreasure ? proto::AdvertisingType::DungeonTreasure : proto::AdvertisingType::DungeonWeekMonster);
  Require(slot.IsValid(), "there is no such advertisement");
  CountAdvertisementView(request, slot.Id());
}

}  // namespace

bool IsPaidByLeader(const pmaster::Stage& stage) {
  using Type = proto::ContentsType;
  const auto type = master::GetContentType(stage);
  return type == Type::King || type == Type::Island || type == Type::TriggerQuest || type == Type::GvE;
}

bool HasTry(Request& request, const pmaster::Stage& stage) {
  const auto tries = TriesOf(request, stage);
  return (!tries || tries->HasOne()) && HasItemsFor(request, stage);
}

void SpendTry(Request& request, const pmaster::Stage& stage) {
  if (auto tries = TriesOf(request, stage)) tries->Spend();
  if (const auto cost = CostOf(stage); !cost.IsFree()) TakeItem(request, cost.Item()->id, cost.RequiredQuantity());
}

void BuyTry(Request& request, const pmaster::Stage& stage, bool isForAd) {
  auto tries = TriesOf(request, stage);
  Require(tries.has_value(), "the stage has no tries to buy");
  if (!isForAd) return tries->Buy();
  CountAdvertisement(request, stage);
  tries->ReturnFreeOne();
}

}  // namespace world
