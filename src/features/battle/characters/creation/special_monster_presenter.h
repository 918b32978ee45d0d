// Monsters that are carried by another monster like equipment. The timelines of the carrier control their states.

#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/rx/disposable.h"
#include "engine/scene/weak.h"
#include "figures/models/special_monster.h"

namespace realtime::messages {
struct CharacterResponse;
}

namespace battle {

class BattleCharacterController;
class CharacterSupplier;

class SpecialMonsterPresenter {
 public:
  explicit SpecialMonsterPresenter(const CharacterSupplier& supplier) : supplier(supplier) {}

  // Call before creating the enemies of a wave.
  void SetMonsters(const std::vector<realtime::messages::CharacterResponse>& enemies);
  void AddSpecialMonster(const BattleCharacterController& enemy);
  // Call after creating all enemies. Mounts the enemy and returns its attach point, or null if no monster carries it.
  engine::SceneObject* GetArrangementLocation(BattleCharacterController& enemy);
  void ChangeMonsterEquipmentState(int16_t parentId, int childIndex, const std::string& stateName) const;
  void ResetWave();

 private:
  void Mount(BattleCharacterController& child, engine::SceneObject& location);

  const CharacterSupplier& supplier;
  std::map<int16_t, engine::Weak<figures::MonsterEquipmentParentSetting>> carriers;
  std::map<int16_t, std::vector<int16_t>> childrenByParent;
  rx::CompositeDisposable mounts;
};

}  // namespace battle
