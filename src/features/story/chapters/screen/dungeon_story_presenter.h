// Selects stages on the story screen and starts them: as a scenario, a battle, a repeat battle or a party's stage.

#pragma once

#include "features/dungeons/stages/start/dungeon_battle_entry.h"
#include "features/story/chapters/rules/dungeon_story_model.h"

namespace story {

class DungeonStoryView;

class DungeonStoryPresenter : public engine::TaskOwner {
 public:
  // Without an `entryPresenter` the usual one is used.
  DungeonStoryPresenter(DungeonStoryView& view, DungeonStoryModel model,
                        std::shared_ptr<battle::IBattleEntryPresenter> entryPresenter);
  ~DungeonStoryPresenter() { subscriptions.Dispose(); }

 private:
  void FollowParty();
  void Select(const StoryStageData& value, bool scrolls);
  void ShowStart() const;
  engine::Task<> Start();
  engine::Task<> JumpAdventure();

  DungeonStoryView& view;
  const DungeonStoryModel model;
  const StoryStageData* stage = nullptr;
  dungeons::DungeonBattleEntry entry;
  rx::SerialDisposable dialog;
};

}  // namespace story
