// The state of a stage's raid in the latest reply. After the raid's end time the state is Unavailable, even without
// another reply.

#pragma once

#include <memory>

#include "engine/rx/property.h"
#include "engine/values/date_time.h"

namespace guild {

enum class RaidBattleState {
  Unavailable,
  Opened,  // nobody fights the boss yet
  BattleStarted,
};

struct RaidBattle {
  bool operator==(const RaidBattle&) const = default;

  engine::TimeSpan TimeRemaining() const;  // in whole seconds
  RaidBattleState CurrentState() const;

  RaidBattleState state = RaidBattleState::Unavailable;
  uint32_t raidId = 0;
  engine::DateTime endDateTime = engine::DateTime::Max();
  uint32_t enteredPlayerCount = 0;
};

class RaidBattleStatus {
 public:
  // Returns true if the value is new.
  bool Update(const RaidBattle& value);
  void Deactivate() { raid = RaidBattle(); }

  uint32_t RaidId() const { return raid.Value().raidId; }
  RaidBattleState State() const { return raid.Value().CurrentState(); }
  bool IsLiving() const { return State() != RaidBattleState::Unavailable; }

  // Emit the present value, then each change.
  rx::Observable<RaidBattleState> ObserveState() const;
  rx::Observable<engine::TimeSpan> ObserveTimeRemaining() const;

 private:
  rx::ReactiveProperty<RaidBattle> raid;
};

using RaidBattlePtr = std::shared_ptr<RaidBattleStatus>;

}  // namespace guild
