// The logical scenes of a battle. Each makes the field from the server's answer to the entry, and hands it to the root.

#pragma once

#include "features/battle/sequence/battle_setup.h"
#include "scene/navigation/scene.h"

namespace realtime {
class IAutoReconnect;
}

namespace battle {

class TopBase : public scene::Scene {
 public:
  // Already records what must not be lost while the scene loads: joins, retirements, a lost connection.
  explicit TopBase(Visit visit);

  // Without an argument it is an ArgumentNull.
  engine::Task<> PrepareAsync(scene::RootBehaviour& root) override;

 protected:
  virtual std::unique_ptr<BattleFieldData> CreateBattleField(const scene::BattleSceneArgs& args) const = 0;
  virtual void ListenToWar(BattleSetup&) const {}

  const std::shared_ptr<BattleTutorialEvent> tutorialEvent = std::make_shared<BattleTutorialEvent>();

  std::shared_ptr<realtime::IAutoReconnect> autoReconnect;  // passes to the battle

 private:
  std::shared_ptr<const BrokerHolder> brokerHolder;  // likewise
};

// "battle"
class Top : public TopBase {
 public:
  using TopBase::TopBase;

 private:
  std::unique_ptr<BattleFieldData> CreateBattleField(const scene::BattleSceneArgs& args) const override;
};

// "battle_gvg": the war's battle field decides the map and the music.
class TopGvG final : public TopBase {
 public:
  using TopBase::TopBase;

 private:
  std::unique_ptr<BattleFieldData> CreateBattleField(const scene::BattleSceneArgs& args) const override;
  void ListenToWar(BattleSetup& setup) const override;
};

}  // namespace battle
