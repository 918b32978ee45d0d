// The logical scenes of battles. Each creates the field from the server's answer to the entry, and passes it to the
// root.

#pragma once

#include "features/battle/sequence/battle_setup.h"
#include "scene/navigation/scene.h"

namespace realtime {
class IAutoReconnect;
}

namespace battle {

class TopBase : public scene::Scene {
 public:
  // Records events from now on that would be lost during the loading: joins, retirements and disconnections.
  explicit TopBase(Visit visit);

  // Throws ArgumentNull if the scene has no argument.
  engine::Task<> PrepareAsync(scene::RootBehaviour& root) override;

 protected:
  virtual std::unique_ptr<BattleFieldData> CreateBattleField(const scene::BattleSceneArgs& args) const = 0;
  virtual void ListenToWar(BattleSetup&) const {}

  const std::shared_ptr<BattleTutorialEvent> tutorialEvent = std::make_shared<BattleTutorialEvent>();

  std::shared_ptr<realtime::IAutoReconnect> autoReconnect;  // passed to the battle

 private:
  std::shared_ptr<const BrokerHolder> brokerHolder;  // passed to the battle
};

// The scene "battle".
class Top : public TopBase {
 public:
  using TopBase::TopBase;

 private:
  std::unique_ptr<BattleFieldData> CreateBattleField(const scene::BattleSceneArgs& args) const override;
};

// The scene "battle_gvg". The battle field of the war defines the map and the music.
class TopGvG final : public TopBase {
 public:
  using TopBase::TopBase;

 private:
  std::unique_ptr<BattleFieldData> CreateBattleField(const scene::BattleSceneArgs& args) const override;
  void ListenToWar(BattleSetup& setup) const override;
};

}  // namespace battle
