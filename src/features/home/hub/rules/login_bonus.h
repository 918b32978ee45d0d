// A login bonus: a calendar of daily rewards, with the player's progress.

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
  // Both constructors throw ArgumentError if the master data lacks the group, its picture or the rewards of a day.
  explicit LoginBonus(const puser::LoginBonus& record);
  LoginBonus(const pmaster::LoginBonusGroup& group, uint32_t sequence);

  // Invalid bonuses are logged and left out. `records` is a range of puser::LoginBonus.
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
  uint32_t CurrentSequence() const;                               // the next day to receive, starting at 0
  uint32_t DaysPerRow() const;                                    // 0 for unknown kinds
  common::Bonuses GetBonusList(uint32_t day) const;               // empty beyond the last day

  // Returns the bonus with the last received day as the current one; none if no day was received.
  std::optional<LoginBonus> AtLastReceivedDay() const;

 private:
  static void Append(std::vector<LoginBonus>& bonuses, const puser::LoginBonus& record);

  const pmaster::LoginBonusGroup* group;
  uint32_t sequence;  // the number of received days, including earlier rounds
  std::vector<common::Bonuses> days;
};

}  // namespace home
