// Marks each deck that a boss is aiming at.

#pragma once

#include "engine/rx/subject.h"

namespace battle {

class BattleCharacterController;
class BattleCharacterData;
class CharacterSupplier;

class BossHateTargetPresenter {
 public:
  explicit BossHateTargetPresenter(const CharacterSupplier& supplier) : supplier(supplier) {}

  // `index` counts the bosses. The binding ends when the boss's model is released.
  void Bind(int index, BattleCharacterController& boss);
  void Dead(const BattleCharacterData& boss);

 private:
  const CharacterSupplier& supplier;
  rx::Subject<int16_t> dead;
};

}  // namespace battle
