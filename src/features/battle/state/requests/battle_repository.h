// A battle's calls to the servers.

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

  virtual engine::Task<BattleClearPtr> Clear(std::string roomId) = 0;  // the rewards; null in a demo
  // Tells the room and leaves it; whether leaving succeeded.
  virtual engine::Task<bool> Retire() = 0;
  virtual engine::Task<> Quit(std::string roomId) = 0;  // abandons a battle that can't go on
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

// For calls made once the room is lost: the player must get out of the battle even if the server refuses them.
engine::Task<> DespiteRefusal(engine::Task<> call);

// For the demonstration battle, which the game server knows nothing about.
class DemoBattleRepository final : public IBattleRepository {
 public:
  static IBattleRepository& Instance();

  engine::Task<BattleClearPtr> Clear(std::string) override { return engine::Finished(BattleClearPtr()); }
  engine::Task<bool> Retire() override;  // an InvalidOperation
  engine::Task<> Quit(std::string) override { return engine::Finished(); }
  engine::Task<> PlayerSync() override { return engine::Finished(); }
};

}  // namespace battle
