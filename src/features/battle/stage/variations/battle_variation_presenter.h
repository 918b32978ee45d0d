// What a content adds to the battle screen. Each battle has one presenter; most have this one, which adds nothing.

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

  // A hit dropped coins. `rate` is the life that a boss has left.
  virtual void SetTreasureValue(bool /*isCritical*/, bool /*isBoss*/, int32_t /*value*/, float /*rate*/) {}
  virtual void BindGimickCharacter(const ControllerPtr&) {}
  // True if it has given the character a status display, so that the usual one is left out.
  virtual bool SetCharacterStatusView(const ControllerPtr&) { return false; }
  virtual void AnnihilationEnemy() {}                    // a wave's last enemy has died
  virtual engine::Task<> WaitInterlude() { co_return; }  // before the next wave and before the result
};
using IBattleVariationPresenter = BattleVariationUI;

struct BattleVariationOption {
  static constexpr BattleVariationOption Default() { return {true, true}; }
  static constexpr BattleVariationOption Gvg() { return {false, false}; }

  bool isEnabledSlowCharacter;  // at the last enemy's death
  bool isHideEnamyNameInBattle;
};

}  // namespace battle
