// A battle's requests to the servers.

#pragma once

#include <memory>
#include <string>

#include "engine/task/task.h"

namespace proto {
class BattleClear;
}

namespace battle {

using BattleClearPtr = std::shared_ptr<const proto::BattleClear>;

class IBattleRepository {
 public:
  virtual ~IBattleRepository() = default;

  virtual engine::Task<BattleClearPtr> Clear(std::string roomId) = 0;  // the rewards, or null in the demo battle
  // Tells the battle server that the player gives up, and leaves the room. Returns whether leaving succeeded.
  virtual engine::Task<bool> Retire() = 0;
  virtual engine::Task<> Quit(std::string roomId) = 0;  // ends a battle that can't continue
  virtual engine::Task<> PlayerSync() = 0;
};

class BattleRepository final : public IBattleRepository {
 public:
  static IBattleRepository& Instance();

  engine::Task<BattleClearPtr> Clear(std::string roomId) override;
  engine::Task<bool> Retire() override;
  engine::Task<> Quit(std::string roomId) override;
  engine::Task<> PlayerSync() override;
};

// Ignores the refusal of a request. For requests after the client has left the room, when the player must get out of
// the battle in any case.
engine::Task<> DespiteRefusal(engine::Task<> call);

// For the demo battle, which the game server doesn't know.
class DemoBattleRepository final : public IBattleRepository {
 public:
  static IBattleRepository& Instance();

  engine::Task<BattleClearPtr> Clear(std::string) override { return engine::Finished(BattleClearPtr()); }
  engine::Task<bool> Retire() override;  // throws InvalidOperation
  engine::Task<> Quit(std::string) override { return engine::Finished(); }
  engine::Task<> PlayerSync() override { return engine::Finished(); }
};

}  // namespace battle
