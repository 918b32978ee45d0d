// Selects stages on the story screen and starts them: as a scenario, a battle, a repeat battle or a party's stage.

#pragma once

#include "features/battle/entry/battle_entry_interactor.h"
#include "features/battle/entry/rules/battle_around_setting_model.h"
#include "features/dungeons/stages/start/dungeon_battle_failure_dialog.h"
#include "features/story/chapters/rules/dungeon_story_model.h"

namespace story {

class DungeonStoryView;

class DungeonStoryPresenter : public engine::TaskOwner {
 public:
  // Without an entry presenter of the caller's it uses the usual one.
  DungeonStoryPresenter(DungeonStoryView& view, DungeonStoryModel model,
                        std::shared_ptr<battle::IBattleEntryPresenter> entryPresenter);
  ~DungeonStoryPresenter() { subscriptions.Dispose(); }

 private:
  void FollowParty();
  void Select(const StoryStageData& value, bool scrolls);
  void ShowStart() const;
  bool IsAroundSetUp() const { return aroundModel && aroundModel->isActive; }
  void OpenAroundSettings();
  void ContinueAroundBattle();

  engine::Task<> JumpAdventure();
  engine::Task<> StartBattle();
  engine::Task<> RequestAroundBattle(double seconds);

  DungeonStoryView& view;
  const DungeonStoryModel model;
  const StoryStageData* stage = nullptr;
  battle::AroundModelPtr aroundModel;  // made when it is first needed

  dungeons::DungeonBattleFailureDialog failureDialog{[this] { Run(RequestAroundBattle(0)); }};
  battle::SingleBattleEntryModel entry;
  const std::shared_ptr<battle::IBattleEntryPresenter> entryPresenter;
  battle::PvESingleBattleEntryInteractor interactor{entry, *entryPresenter};
  rx::SerialDisposable dialog;
};

}  // namespace story
