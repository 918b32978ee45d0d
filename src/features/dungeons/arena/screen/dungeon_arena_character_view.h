// The arena's ground, with the characters of the player's team on it.

#pragma once

#include "engine/camera/camera.h"
#include "features/common/icons/avatar/menu_character.h"
#include "features/dungeons/arena/rules/dungeon_arena_team.h"

namespace dungeons {

class DungeonArenaCharacterView : public engine::Component {
 public:
  // Removes the characters shown before; each new one appears once it is loaded. Failures are logged and left out.
  void ChangeCharacter(const DungeonArenaTeam& team);
  void SetActiveCharacters(bool value);

 private:
  void Created() override;
  void Destroyed() override { Clear(); }
  void Clear();
  engine::Task<> Load(DungeonArenaTeam::Member member, engine::Weak<engine::SceneObject> place);

  engine::Ref<engine::Camera> camera{this, "camera"};
  engine::RefList<engine::SceneObject> listPosition{this, "listPosition", 3};

  std::vector<std::unique_ptr<common::MenuCharacterController>> characters;
  bool isActive = true;
  rx::CompositeDisposable loads;
};

}  // namespace dungeons
