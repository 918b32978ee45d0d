// Turns every form in which the game describes a reward into bonuses.
//
// A reward of an unknown kind, or an equipment or rune that the master data lacks, makes the single-bonus functions
// throw ArgumentError. Lists log it and leave it out.

#pragma once

#include <functional>
#include <span>

#include "features/common/rewards/rules/bonus.h"
#include "master/master_data.h"

namespace pmaster {
class ExchangeGroup;
class Reward;
class RewardGroup;
}  // namespace pmaster
namespace proto {
class RewardInfo;
}  // namespace proto
namespace master {
struct BoostRate;
}  // namespace master

namespace common {

// The values that describe a reward. Those that its kind doesn't have are ignored.
struct BonusSource {
  BonusType type;
  uint32_t id = 0;
  uint32_t quantity = 0;
  uint32_t rarity = 0;  // of an equipment; the rank of HatenaMithril
  uint32_t rewardTextName = 0, rewardDescriptionName = 0;
  uint32_t equipmentLevel = 0, equipmentEnhancement = 0, equipmentLimitbreak = 0;
  bool isProtection = false;
  std::array<uint32_t, 3> paramOptions{};
};

struct BonusFactory {
  enum class ListType {
    None,                        // every reward with its quantity
    Hatena,                      // two or more of one class become a placeholder
    GroupBy,                     // every reward without a quantity
    GroupByAndSumQuantity,       // the same reward row at the same rarity is summed
    GroupByAndSumStackQuantity,  // the same thing at the same rarity is summed
  };

  // ---- one bonus

  static Bonus Create(const BonusSource& source);
  static Bonus Create(const proto::RewardInfo& received);
  static Bonus Create(const pmaster::Reward& reward, const pmaster::RewardGroup& row);
  // Calls `create`. If that throws ArgumentError, the error is logged and a bonus of the type Unknown returned.
  static Bonus CreateOrUnknown(const std::function<Bonus()>& create);
  // Returns none, with a logged error, for a row that can't be shown.
  static std::optional<Bonus> Create(const pmaster::ExchangeGroup& row);

  // The first reward with these ids; InvalidOperation when there is none.
  static Bonus CreateByRewardID(uint32_t rewardId);
  static Bonus CreateByRewardID(uint32_t rewardId, uint32_t groupId);
  static Bonus CreateByRewardID(uint32_t rewardId, uint32_t seqId, uint32_t groupId);
  static Bonus CreateByGroupID(uint32_t groupId);
  static Bonus CreateByGroupIDWithQuantity(uint32_t groupId, uint32_t quantity);

  // ---- lists from the master data, in its order

  static Bonuses CreateList(const pmaster::RewardGroup& row, ListType type = ListType::None);
  // Lists each row of the group: nothing is summed across rows.
  static Bonuses CreateListByGroupID(uint32_t groupId, ListType type = ListType::None);
  // The summing types sum across all groups; the others drop repeats of an equal bonus.
  static Bonuses CreateListByGroupIDs(std::span<const uint32_t> groupIds, ListType type);
  static Bonuses CreateListGroupbyAndSumQuantity(master::Rows<pmaster::RewardGroup> rows);
  static Bonuses CreateListGroupbyAndStackSumQuantity(master::Rows<pmaster::RewardGroup> rows);
  static Bonuses CreateList(master::Rows<pmaster::ExchangeGroup> rows);

  // ---- received rewards

  // `received` is a range of proto::RewardInfo. Enhanced and protected equipment stays apart, the rest is compressed.
  template <class Range>
  static Bonuses CreateBonusListSummaryByRewardInfoList(const Range& received) {
    Bonuses bonuses;
    for (const auto& reward : received) AppendToSummary(bonuses, reward);
    return CompressBonuses(bonuses, IsGrownEquipment);
  }

  // Sums bonuses of the same kind and id into the first of them, unless `isUnique`. Job experience is left out.
  static Bonuses CompressBonuses(const Bonuses& bonuses, const std::function<bool(const Bonus&)>& isUnique = {});
  static Bonuses BoostBonuses(Bonuses bonuses, const master::BoostRate& rate);

 private:
  static void AppendToSummary(Bonuses& bonuses, const proto::RewardInfo& received);
  static bool IsGrownEquipment(const Bonus& bonus);
};

}  // namespace common
