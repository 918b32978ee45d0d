// A calendar of daily rewards, and the day that the player has reached in it.

#pragma once

#include "engine/values/date_time.h"
#include "features/common/rewards/rules/bonus.h"
#include "proto/enum_reward.pb.h"

namespace pmaster {
class LoginBonusGroup;
}
namespace puser {
class LoginBonus;
}

namespace home {

class LoginBonus {
 public:
  // Both throw ArgumentError when the master data lacks the group, its picture or the rewards of a day.
  explicit LoginBonus(const puser::LoginBonus& record);
  LoginBonus(const pmaster::LoginBonusGroup& group, uint32_t sequence);

  // Logs and leaves out what can't be shown. `records` is a range of puser::LoginBonus.
  template <class Range>
  static std::vector<LoginBonus> ListOf(const Range& records) {
    std::vector<LoginBonus> bonuses;
    for (const auto& record : records) Append(bonuses, record);
    return bonuses;
  }

  const pmaster::LoginBonusGroup& GroupMaster() const { return *group; }
  const std::string& Name() const;
  proto::LoginBonusGroupType::Enum Type() const;
  bool IsExpired(engine::DateTime now) const;

  uint32_t MaxSequence() const { return uint32_t(days.size()); }  // the number of days
  uint32_t CurrentSequence() const;                               // the day that is received next, from 0
  uint32_t DaysPerRow() const;                                    // 0 for an unknown kind
  common::Bonuses GetBonusList(uint32_t day) const;               // empty beyond the last day

  // The same calendar at the day that was received last; none before the first.
  std::optional<LoginBonus> AtLastReceivedDay() const;

 private:
  static void Append(std::vector<LoginBonus>& bonuses, const puser::LoginBonus& record);

  const pmaster::LoginBonusGroup* group;
  uint32_t sequence;  // days received so far, over all rounds
  std::vector<common::Bonuses> days;
};

}  // namespace home
