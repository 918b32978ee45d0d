#include "world/stage_tries.h"

#include <algorithm>

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "features/dungeons/modes/rules/find_dungeon.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"
#include "master/queries/owned.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "world/advertisements.h"
#include "world/belongings.h"
#include "world/people.h"
#include "world/refusal.h"

namespace world {
namespace {

// Counts one player's tries at a stage by the client's own rules, and saves them.
class StageTries {
 public:
  StageTries(Request& request, const pmaster::Stage& stage, const pmaster::Contents& contents)
      : request(request),
        stage(stage),
        contents(contents),
        stored(ToStoredContext(request.Data())),
        rights(dungeons::ChallengeRightsOf(stored, stage)),
        used(rights->Used()) {}

  bool IsEndless() const { return rights->IsEndless(); }
  bool HasOne() const { return rights->CurrentCount() > 0; }

  void Spend() {
    Require(HasOne(), "no try is left");
    if (rights->IsSpecial())
      used.set_special_challenge_count(used.special_challenge_count() + 1);
    else if (rights->CurrentFreeCount() > 0)
      used.set_free_count(used.free_count() + 1);
    else
      used.set_challenge_count(used.challenge_count() + 1);
    Save();
  }

  void Buy() {
    Require(rights->CurrentPurchasableCount() > 0, "no more tries can be bought today");
    const auto& cost = Existing(rights->PurchaseCost());
    Pay(request, static_cast<app::Currency>(cost.payment_type()), cost.cost(), cost.item_id());
    if (rights->IsSpecial())
      used.set_special_challenge_purchase_count(used.special_challenge_purchase_count() + 1);
    else
      used.set_challenge_purchase_count(used.challenge_purchase_count() + 1);
    Save();
  }

  // An advertisement gives a free try back. That neither counts as a purchase nor raises the next price.
  void ReturnFreeOne() {
    Require(!rights->IsSpecial() && used.free_count() > 0, "no free try has been used");
    used.set_free_count(used.free_count() - 1);
    Save();
  }

 private:
  // Replaces the record of the last period.
  void Save() {
    const uint32_t targetId = dungeons::ChallengeTargetId(contents, stage.area_id(), stage.id());
    auto& records = *request.Data().mutable_contents_condition()->mutable_list();
    const auto last = std::ranges::find_if(records, [&](const auto& each) {
      return each.second.contents_id() == contents.id() && each.second.target_id() == targetId;
    });
    used.set_id(last != records.end() ? last->first : static_cast<uint32_t>(request.NewId()));
    used.set_contents_id(contents.id());
    used.set_target_type(contents.challenge_unit());
    used.set_target_id(targetId);
    used.set_last_update_at(request.Date());
    records[used.id()] = used;
  }

  Request& request;
  const pmaster::Stage& stage;
  const pmaster::Contents& contents;
  const app::StoredContext stored;
  const dungeons::ChallengeRightsPtr rights;
  puser::ContentsCondition used;  // in this period
};

// Returns null for a stage that can be played without limit.
std::unique_ptr<StageTries> TriesOf(Request& request, const pmaster::Stage& stage) {
  const auto contents = master::FindContents(stage);
  if (!contents || contents->challenge_unit() == uint32_t(dungeons::ChallengeUnit::Endless)) return nullptr;
  auto tries = std::make_unique<StageTries>(request, stage, *contents);
  return tries->IsEndless() ? nullptr : std::move(tries);  // a mode may have no limit either
}

// Returns the items that a battle costs in some modes, in addition to a try or instead of one.
dungeons::DungeonBattleStartCost CostOf(const pmaster::Stage& stage) {
  const auto contents = master::FindContents(stage);
  return contents ? dungeons::DungeonBattleStartCost::Find(contents->contents_resource_id(), stage.id())
                  : dungeons::DungeonBattleStartCost();
}

bool HasItemsFor(Request& request, const pmaster::Stage& stage) {
  const auto cost = CostOf(stage);
  const auto& items = request.DataOf(request.PlayerId()).item().list();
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

bool HasReached(Request& request, const pmaster::Stage& stage) {
  const auto contents = master::FindContents(stage);
  if (!contents) return true;
  const auto stored = ToStoredContext(request.Data());
  // A guild reaches the bosses of its dungeons together. The battle needs the raid that it has opened.
  const bool isGuilds = contents->type() == proto::ContentsType::GuildDungeon;
  return (isGuilds || master::LastClearedStageId(stored, contents->id()) >= stage.previous_stage_id()) &&
         app::MaxJobLv(stored) >= stage.min_job_lv();
}

void RequireReached(Request& request, const pmaster::Stage& stage) {
  const bool hasConditions = stage.previous_stage_id() != 0 || stage.min_job_lv() != 0;
  Require(!hasConditions || HasReached(request, stage), "the stage is still locked");
  const bool isOfContest = master::GetContentType(stage) == proto::ContentsType::GvE;
  Require(!isOfContest || request.DataOf(request.PlayerId()).guild_info().guild_id() != 0,
          "the contest is between guilds");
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
  Require(tries != nullptr, "the stage has no tries to buy");
  if (!isForAd) return tries->Buy();
  CountAdvertisement(request, stage);
  tries->ReturnFreeOne();
}

}  // namespace world
