// How many battles the player may still start on a stage today, and what another try costs. The counts are read from
// the stored data when asked, so they return with the game day without any request.

#pragma once

#include <memory>

#include "app/currency.h"
#include "features/dungeons/stages/rules/time/dungeon_timer.h"
#include "features/economy/passes/rules/advertisement.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class Contents;
class ContentsCost;
class Stage;
}  // namespace pmaster
namespace puser {
class ContentsCondition;
}

namespace dungeons {

class DungeonBattleStartCost;

// The unit for which a content's tries are counted: its `challenge_unit`, and a record's `target_type`.
enum class ChallengeUnit : uint32_t { Endless, Contents, Area, Stage, Week };

// The `target_id` of the record that counts a stage's tries.
uint32_t ChallengeTargetId(const pmaster::Contents& contents, uint32_t areaId, uint32_t stageId);

// The price of a period's `number`th purchase, counted from 1; null if it has none.
master::RowPtr<pmaster::ContentsCost> FindChallengeCost(uint32_t costGroupId, int32_t number);

class DungeonChallengeRights {
 public:
  using CostPtr = master::RowPtr<pmaster::ContentsCost>;

  static std::shared_ptr<const DungeonChallengeRights> Empty();  // no tries, and none to buy
  static std::shared_ptr<const DungeonChallengeRights> Endless();

  DungeonChallengeRights(const app::StoredContext& stored, const pmaster::Contents& contents,
                         const pmaster::Stage& stage);
  // For badges, which ask about a whole content or area.
  DungeonChallengeRights(const app::StoredContext& stored, const pmaster::Contents& contents, uint32_t areaId = 0);
  virtual ~DungeonChallengeRights() = default;

  uint32_t StageId() const { return stageId; }
  bool IsEndless() const;

  // ---- tries left
  virtual int32_t CurrentCount() const;  // 1 when endless
  int32_t CurrentFreeCount() const;
  int32_t CurrentPurchasedCount() const;

  // ---- buying one
  int32_t MaxPurchasableCount() const;
  virtual int32_t CurrentPurchasableCount() const;
  CostPtr PurchaseCost() const;  // of the next one; null if there is none
  uint32_t PurchaseCostCount() const;
  app::Currency PurchaseCostType() const;
  economy::Advertisement Advertisement() const;  // the slot that may pay instead

  // ---- for modes
  // A special period has no free tries, and its own limit and prices for bought ones.
  virtual bool IsSpecial() const { return false; }
  virtual bool SkipIsEnabled() const { return false; }
  virtual bool ChargeAndSkipIsEnabled() const { return false; }
  virtual bool SkipAwaitsClear() const { return SkipIsEnabled() && !ChargeAndSkipIsEnabled(); }
  virtual std::shared_ptr<const DungeonBattleStartCost> GetStartCost() const { return nullptr; }
  // Whether battles take neither tries nor items, so that any number can be fought in a row.
  virtual bool IsCostFree() const { return IsEndless(); }

  // This period's record; all zero when there is none.
  const puser::ContentsCondition& Used() const;

 protected:
  bool IsCurrent(const puser::ContentsCondition& record) const;  // of this content and this period
  virtual bool IsValid(engine::DateTime updatedAt) const;
  virtual int32_t SpecialPurchasedCount() const;
  virtual CostPtr SpecialCost() const;

  const app::StoredContext& stored;
  const pmaster::Contents& contents;
  proto::AdvertisingType::Enum advertisementType = {};

 private:
  int32_t Purchased() const;

  uint32_t areaId = 0, stageId = 0;
};

using ChallengeRightsPtr = std::shared_ptr<const DungeonChallengeRights>;

// A raid's tries return with each of its windows, and each day when it never closes.
class DungeonChallengeRightsRaid : public DungeonChallengeRights {
 public:
  DungeonChallengeRightsRaid(const app::StoredContext& stored, const pmaster::Contents& contents,
                             const pmaster::Stage& stage, DungeonTimer timer)
      : DungeonChallengeRights(stored, contents, stage), timer(std::move(timer)) {}

 private:
  bool IsValid(engine::DateTime updatedAt) const override {
    return timer.PlayableDateTimeList().empty() ? DungeonChallengeRights::IsValid(updatedAt)
                                                : timer.GetCurrentPlayableTime().Contains(updatedAt);
  }

  DungeonTimer timer;
};

}  // namespace dungeons
