// The hub's shortcut to the gods dungeon, shown while one of its unlocked areas is inside a playable window.

#pragma once

#include "engine/scene/component.h"
#include "features/dungeons/stages/rules/dungeon_area.h"

namespace engine {
class Button;
class CanvasGroup;
class Text;
}  // namespace engine
namespace ui {
class AssetBundleImage;
}

namespace home {

class DungeonGodsSceneJumpButton : public engine::Component {
 public:
  DungeonGodsSceneJumpButton();
  ~DungeonGodsSceneJumpButton() override;

 private:
  void Created() override;
  void Refresh();
  bool CanStart() const;
  void Jump() const;

  engine::Ref<engine::Button> button;
  engine::Ref<engine::CanvasGroup> canvasGroup;
  engine::Ref<ui::AssetBundleImage> enemyImage;
  engine::Ref<engine::Text> remainTimeText, remainChallengeCountText;
  std::vector<dungeons::AreaPtr> areas;
  dungeons::AreaPtr shown;
};

}  // namespace home
