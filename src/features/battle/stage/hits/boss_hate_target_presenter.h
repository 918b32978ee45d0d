// Marks on each deck which bosses aim at it.

#pragma once

#include "engine/rx/subject.h"

namespace battle {

class BattleCharacterController;
class BattleCharacterData;
class CharacterSupplier;

class BossHateTargetPresenter {
 public:
  explicit BossHateTargetPresenter(const CharacterSupplier& supplier) : supplier(supplier) {}

  // `index` is the boss's place among the bosses. The binding ends with its model.
  void Bind(int index, BattleCharacterController& boss);
  void Dead(const BattleCharacterData& boss);

 private:
  const CharacterSupplier& supplier;
  rx::Subject<int16_t> dead;
};

}  // namespace battle
