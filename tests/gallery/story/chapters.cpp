#include "gallery/gallery.h"
#include "scene/args/dungeon_args.h"

namespace {

TEST_F(Gallery, StoryBattle) {
  Open("settings");
  const auto parameter = std::make_shared<scene::DungeonStorySceneParameter>(111012);
  parameter->guide = client::TutorialEvCode::DungeonStory_BattleButton;
  scene::Transition::Jump("dungeon_story", parameter);
  player.Settle();
  Look();
  Press("buttonStageSlecter");
  Look("selector");
}

}  // namespace
