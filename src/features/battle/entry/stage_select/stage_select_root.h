// "battle_select": the story's battles in a plain list, to play one without the way through the menus.

#pragma once

#include "features/battle/entry/battle_entry_interactor.h"
#include "features/battle/entry/rules/battle_around_setting_model.h"
#include "scene/navigation/root_behaviour.h"

namespace engine {
class Button;
class Text;
}  // namespace engine

namespace battle {

class StageTile : public engine::Component {
 public:
  StageTile();
  ~StageTile() override;

  void Show(const pmaster::Stage& stage);
  void SetSelected(bool isSelected);
  rx::Observable<rx::Unit> ObserveClick() const;

 private:
  engine::Ref<engine::Button> button;
  engine::Ref<engine::Text> name, detail;
  engine::Ref<engine::SceneObject> selected;
};

class StageSelectRoot : public scene::RootBehaviour {
 public:
  StageSelectRoot();
  ~StageSelectRoot() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  struct Choice;

  void AddTile(const pmaster::Stage& stage, Choice& choice);
  void OpenRepeatSettings(uint32_t stageId);
  engine::Task<> ContinueRun();

  engine::Ref<engine::Button> back, repeat, start;
  engine::Ref<engine::SceneObject> stages;
  engine::Template<StageTile> tile;

  SingleBattleEntryModel model;
  BattleEntryPresenter presenter;
  std::unique_ptr<PvESingleBattleEntryInteractor> entry;
  rx::SerialDisposable dialog;
};

}  // namespace battle
