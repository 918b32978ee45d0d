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
  // Lets a tutorial follow the battle entry. Call it before the scene starts.
  void SetBattleEntryPresenter(std::shared_ptr<battle::IBattleEntryPresenter> value);

 private:
  engine::Ref<DungeonStoryView> view{this, "view"};
  std::shared_ptr<battle::IBattleEntryPresenter> battleEntryPresenter;
  std::shared_ptr<const DungeonStory> story;  // outlives the presenter, because the view points into it
};

}  // namespace story
