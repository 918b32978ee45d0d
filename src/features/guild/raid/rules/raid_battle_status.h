// The time-limited fight against a stage's raid boss, as the server's last reply told it. Once its time is up it reads
// Unavailable, without another reply.

#pragma once

#include <memory>

#include "engine/rx/property.h"
#include "engine/values/date_time.h"

namespace guild {

enum class RaidBattleState {
  Unavailable,
  Opened,  // the boss is there, but nobody fights it yet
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
  // Whether that changes anything.
  bool Update(const RaidBattle& value);
  void Deactivate() { raid = RaidBattle(); }

  uint32_t RaidId() const { return raid.Value().raidId; }
  RaidBattleState State() const { return raid.Value().CurrentState(); }
  bool IsLiving() const { return State() != RaidBattleState::Unavailable; }

  // The value now, then its changes.
  rx::Observable<RaidBattleState> ObserveState() const;
  rx::Observable<engine::TimeSpan> ObserveTimeRemaining() const;

 private:
  rx::ReactiveProperty<RaidBattle> raid;
};

using RaidBattlePtr = std::shared_ptr<RaidBattleStatus>;

}  // namespace guild
