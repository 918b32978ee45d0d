#include "features/story/scenarios/adventure_root_behaviour.h"

#include "app/save_data/save_data.h"
#include "engine/task/waits.h"
#include "engine/ui/button.h"
#include "engine/ui/toggle.h"
#include "features/story/scenarios/scenario_view.h"
#include "scene/back_key_event.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/marquee/general_marquee.h"

namespace story {

AdventureRootBehaviour::AdventureRootBehaviour() = default;
AdventureRootBehaviour::~AdventureRootBehaviour() = default;

engine::Task<> AdventureRootBehaviour::StartAsync(scene::Scene& scene) {
  const auto arg = scene.GetAnyArg<scene::AdventureArg>();
  if (!arg || !arg->scenario) throw engine::InvalidOperation("Scene arg is required.");
  scene.Subscriptions() << ui::GeneralMarquee::Instance().Suspend();
  BindControls(scene, arg->isAuto);
  const rx::Disposable task = PlayAndLeave(scene, arg->scenario).Owned();
  playing = task;
  scene.Subscriptions() << task;
  return engine::Finished();
}

void AdventureRootBehaviour::BindControls(scene::Scene& scene, bool isAuto) {
  auto& bindings = scene.Subscriptions();
  windowToggle->SetOn(true);
  bindings << windowToggle->ObserveOn().Subscribe([this](bool isOn) { view->SetWindowVisible(isOn); });
  bindings << view->ObserveWindowVisible().Subscribe([this](bool isVisible) { windowToggle->SetOn(isVisible); });
  autoToggle->SetOn(isAuto);
  bindings << autoToggle->ObserveOn().Subscribe([this](bool isOn) {
    view->SetAuto(isOn);
    app::SaveData::Instance().SetData(app::SaveDataKey::AdvAutoMode, isOn ? 1 : 0);
  });
  bindings << scene::BackKeyEvent::RedirectTo(*skipButton);
  bindings << skipButton->ObserveClick().Subscribe([this, &scene](auto) {
    playing.Clear();
    scene.Done();
  });
}

engine::Task<> AdventureRootBehaviour::PlayAndLeave(scene::Scene& scene, std::shared_ptr<const Scenario> scenario) {
  // A short scenario may end while the scene is still starting; the scene is left only after that.
  co_await engine::FirstOf(scene::LifeCycle::ObserveStarted());
  bool hasFailed = false;
  try {
    co_await view->StartScenario(std::move(scenario));
  } catch (const ScenarioError& error) {
    engine::LogError(std::string("ADV Load failed. ") + error.what());
    hasFailed = true;
  }
  if (hasFailed) co_await ui::Inform(app::Term("Adventures/Broken"));
  scene.Done();
}

}  // namespace story
