// The additions of a content to the battle screen. Most contents use this class, which adds nothing.

#pragma once

#include <cstdint>
#include <memory>

#include "engine/task/task.h"

namespace battle {

class BattleCharacterController;
using ControllerPtr = std::shared_ptr<BattleCharacterController>;

class BattleVariationUI {
 public:
  virtual ~BattleVariationUI() = default;

  // Called for a hit that drops coins. `rate` is the remaining life of the boss.
  virtual void SetTreasureValue(bool /*isCritical*/, bool /*isBoss*/, int32_t /*value*/, float /*rate*/) {}
  virtual void BindGimickCharacter(const ControllerPtr&) {}
  // Returns true if the content shows the character's status in its own view.
  virtual bool SetCharacterStatusView(const ControllerPtr&) { return false; }
  virtual void AnnihilationEnemy() {}                    // called when the last enemy of a wave has died
  virtual engine::Task<> WaitInterlude() { co_return; }  // called before the next wave and before the result
};
using IBattleVariationPresenter = BattleVariationUI;

struct BattleVariationOption {
  static constexpr BattleVariationOption Default() { return {true, true}; }
  static constexpr BattleVariationOption Gvg() { return {false, false}; }

  bool isEnabledSlowCharacter;  // slows the battle down when the last enemy dies
  bool isHideEnamyNameInBattle;
};

}  // namespace battle
