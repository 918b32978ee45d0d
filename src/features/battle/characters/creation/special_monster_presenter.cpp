/*
 * Links carried monsters to their carriers for the length of a wave. SetMonsters works out from
 * the enemy list who belongs to whom, AddSpecialMonster records the models that have attach
 * points, and GetArrangementLocation needs both to mount a child. Afterwards a carrier addresses
 * its children by their place in its list. SetMonsters adds to the existing lists, so ResetWave
 * must run between waves.
 */
#include "features/battle/characters/creation/special_monster_presenter.h"

#include <algorithm>

#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/character_supplier.h"
#include "figures/models/equipment_transform.h"
#include "master/look_up.h"
#include "pmaster/monster.pb.h"
#include "realtime/messages/deck_response.h"

namespace battle {

using realtime::messages::CharacterResponse;

void SpecialMonsterPresenter::SetMonsters(const std::vector<CharacterResponse>& enemies) {
  for (const CharacterResponse& enemy : enemies) {
    if (!enemy.IsMonster()) continue;
    const uint32_t parentKind = master::Find<pmaster::Monster>(enemy.dataId)->parent_monster_id();
    if (parentKind == 0) continue;
    // Master data names the kind of the parent, but the map is keyed by battle ID. The first enemy
    // of that kind gets the child: if enemies 1 and 2 are both of the parent's kind, child 3 goes
    // to enemy 1.
    const auto parent = std::ranges::find(enemies, parentKind, &CharacterResponse::dataId);
    if (parent != enemies.end()) childrenByParent[parent->id].push_back(enemy.id);
  }
}

void SpecialMonsterPresenter::AddSpecialMonster(const BattleCharacterController& enemy) {
  figures::SpecialMonsterComponent* const special = enemy.ComponentReference().GetSpecialMonster();
  // The cast gives null for a null or different component, so ordinary enemies are skipped.
  if (auto* const carrier = dynamic_cast<figures::MonsterEquipmentParentSetting*>(special))
    carriers[enemy.GetId()] = carrier;
}

engine::SceneObject* SpecialMonsterPresenter::GetArrangementLocation(BattleCharacterController& enemy) {
  for (const auto& [parentId, children] : childrenByParent) {
    const auto child = std::ranges::find(children, enemy.GetId());
    const auto carrier = carriers.find(parentId);
    if (child == children.end() || carrier == carriers.end() || !carrier->second) continue;
    // The place in the list is the slot. With children {7, 9}, enemy 9 takes slot 1; if the
    // carrier has only one slot, it isn't mounted.
    const auto slot = static_cast<size_t>(child - children.begin());
    if (slot >= carrier->second->SlotCount()) return nullptr;

    engine::SceneObject& location = carrier->second->GetLocation(slot);
    Mount(enemy, location);
    return &location;
  }
  return nullptr;
}

void SpecialMonsterPresenter::Mount(BattleCharacterController& child, engine::SceneObject& location) {
  auto mount = std::make_shared<figures::EquipmentTransform>(child.ModelParent(), location);
  // The callback refers to `child`, so the subscription must end with the child's model.
  child.GetModelDisposer() << mount->ObservableUpdate().Subscribe([&child](auto) { child.UpdateStatusPosition(); });
  // Registered twice below: the mount is released by the child's disposal or by ResetWave,
  // whichever comes first.
  const rx::Disposable unmount([mount = std::move(mount)]() mutable { mount.reset(); });
  child.GetModelDisposer() << unmount;
  mounts << unmount;

  engine::Transform& model = child.CharacterTransform().Transform();
  model.SetLocalPosition(glm::vec3(0));
  model.SetLocalAngles(glm::vec3(0));
}

void SpecialMonsterPresenter::ChangeMonsterEquipmentState(int16_t parentId, int childIndex,
                                                          const std::string& stateName) const {
  const auto children = childrenByParent.find(parentId);
  if (!carriers.contains(parentId) || children == childrenByParent.end()) return;
  if (childIndex < 0 || childIndex >= std::ssize(children->second)) return;

  const ControllerPtr child = supplier.GetCharacterController(children->second[childIndex]);
  // A child that is falling or down keeps its state, because a forced change would make it move
  // again.
  if (!child || child->IsDownStartState() || child->IsDownState() || !child->HasState(stateName)) return;
  child->StateMachine().ChangeStateForce(stateName);
}

void SpecialMonsterPresenter::ResetWave() {
  carriers.clear();
  childrenByParent.clear();
  mounts.Clear();
}

}  // namespace battle
