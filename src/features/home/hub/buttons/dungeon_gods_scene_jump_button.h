// The hub's shortcut to the gods dungeon. It shows while an unlocked area of the dungeon is open.

#pragma once

#include "features/dungeons/stages/rules/dungeon_area.h"
#include "features/home/hub/buttons/field_scene_jump_button.h"

namespace engine {
class Text;
}  // namespace engine
namespace ui {
class AssetBundleImage;
}

namespace home {

class DungeonGodsSceneJumpButton : public FieldSceneJumpButton {
 public:
  DungeonGodsSceneJumpButton();
  ~DungeonGodsSceneJumpButton() override;

 private:
  void Created() override;
  void Refresh();
  void ShowArea();

  engine::Ref<ui::AssetBundleImage> enemyImage{this, "enemyImage"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::Text> remainTimeText{this, "remainTimeText"};
  engine::Ref<engine::Text> remainChallengeCountText{this, "remainChallengeCountText"};
  std::vector<dungeons::AreaPtr> areas;
  dungeons::AreaPtr shown;
};

}  // namespace home
