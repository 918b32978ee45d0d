// The scene "dungeon_story": the player picks a stage of the main story and starts it.

#pragma once

#include "scene/navigation/root_behaviour.h"

namespace battle {
class IBattleEntryPresenter;
}

namespace story {

struct DungeonStory;
class DungeonStoryView;

class DungeonStoryRootBehaviour : public scene::RootBehaviour {
 public:
  DungeonStoryRootBehaviour();
  ~DungeonStoryRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;
  // For a tutorial that follows the entry; before the start.
  void SetBattleEntryPresenter(std::shared_ptr<battle::IBattleEntryPresenter> value);

 private:
  engine::Ref<DungeonStoryView> view{this, "view"};
  std::shared_ptr<battle::IBattleEntryPresenter> battleEntryPresenter;
  std::shared_ptr<const DungeonStory> story;  // the view points into it, and outlives the presenter
};

}  // namespace story
