#include "features/battle/entry/stage_select/stage_select_root.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/battle/entry/repeat/battle_around_presenter.h"
#include "features/battle/entry/repeat/battle_around_setting_view.h"
#include "features/battle/entry/room/battle_room.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "scene/navigation/scene.h"

namespace battle {

// Kept in the history, so that the player finds it again after the battle.
struct StageSelectRoot::Choice : scene::SceneArg {
  uint32_t stageId = 0;
};

StageTile::StageTile()
    : button(this, "button"), name(this, "name"), detail(this, "detail"), selected(this, "selected") {}
StageTile::~StageTile() = default;

void StageTile::Show(const pmaster::Stage& stage) {
  name->SetText(master::Name(stage));
  detail->SetText(
      app::Term(stage.boss() ? "Battle/StageDetailBoss" : "Battle/StageDetail", stage.wave_count(), stage.power()));
}

void StageTile::SetSelected(bool isSelected) { selected->SetActive(isSelected); }

rx::Observable<rx::Unit> StageTile::ObserveClick() const { return button->ObserveClick(); }

StageSelectRoot::StageSelectRoot()
    : back(this, "back"), repeat(this, "repeat"), start(this, "start"), stages(this, "stages"), tile(this, "tile") {}
StageSelectRoot::~StageSelectRoot() = default;

engine::Task<> StageSelectRoot::StartAsync(scene::Scene& scene) {
  co_await AbandonRoom();  // of a battle whose scene failed to start
  entry = std::make_unique<PvESingleBattleEntryInteractor>(model, presenter);
  // Before the assets are released with the scene.
  scene.Subscriptions() << [self = engine::Weak<StageSelectRoot>(*this)] {
    if (self) self->entry.reset();
  };
  const auto choice = scene.GetOrMakeArg<Choice>();
  for (const auto* stage : master::StageMaster::FindAll()) {
    if (stage->wave_count() > 0 && master::IsStoryContent(*stage)) AddTile(*stage, *choice);
  }

  subscriptions << back->ObserveClick().Subscribe([&scene](rx::Unit) { scene.Done(); });
  subscriptions << start->ObserveClick().Subscribe([this](rx::Unit) { model.SelectSingleEntry(); });
  subscriptions << repeat->ObserveClick().Subscribe([this, choice](rx::Unit) { OpenRepeatSettings(choice->stageId); });
  subscriptions << presenter.ObserveFaild().Subscribe([](rx::Unit) { BattleAroundPresenter::EndBattleAround(); });
  Run(ContinueRun());
}

void StageSelectRoot::AddTile(const pmaster::Stage& stage, Choice& choice) {
  auto& added = engine::InstantiateChild(*tile, *stages);
  added.Object().SetName("Stage" + std::to_string(stage.id()));
  added.Show(stage);
  const auto select = [this, &stage, &choice](rx::Unit) {
    choice.stageId = stage.id();
    model.SelectStage({&stage});
  };
  subscriptions << added.ObserveClick().Subscribe(select);
  subscriptions << model.ObserveChangeStage().Subscribe(
      [&added, &stage](const EntryStage& current) { added.SetSelected(current.Id() == stage.id()); });
  if (choice.stageId == 0 || choice.stageId == stage.id()) select({});
}

void StageSelectRoot::OpenRepeatSettings(uint32_t stageId) {
  const auto settings = std::make_shared<BattleAroundSettingModel>();
  dialog = SimpleBattleAroundSettingDialog::Create(settings, [this, settings, stageId] {
    if (settings->IsBackgroundMode()) {
      BattleAroundPresenter::StartBattleBackground(*settings, stageId);
      return model.SelectBackgroundEntry({settings->aroundNum, settings->isDeadEnd});
    }
    BattleAroundPresenter::StartBattleAround(settings, stageId);
    model.SelectSingleEntry();
  });
}

// The router takes no request until this scene has opened.
engine::Task<> StageSelectRoot::ContinueRun() {
  BattleAroundPresenter::ExecBattleAround();
  if (!BattleAroundPresenter::IsActiveBattleAround()) co_return;
  co_await engine::Until([] { return app::SharedInteractableMask::Instance().Mask() == app::InteractableMask::None; });
  model.SelectSingleEntry();
}

}  // namespace battle
