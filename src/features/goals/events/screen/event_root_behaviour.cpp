#include "features/goals/events/screen/event_root_behaviour.h"

#include "app/clock/app_date_time.h"
#include "app/clock/clock.h"
#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "engine/scene/build.h"
#include "engine/ui/rect_transform.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/header/header_menu_view.h"
#include "features/goals/events/board/sugoroku_event_system_view.h"
#include "features/goals/events/exchange/item_exchange_event_system_view.h"
#include "features/goals/events/roulette/roulette_event_system_view.h"
#include "features/goals/missions/requests/mission.h"
#include "scene/args/economy_args.h"
#include "scene/navigation/transition.h"
#include "ui/tabs/tab_button_view.h"

namespace goals {
namespace {

using app::AppDateTime;

// Returns null if `system` is another kind of game.
template <class View, class System>
engine::SceneObject* TryOpen(const std::shared_ptr<IEventSystem>& system, const EventModel& model,
                             engine::SceneObject& parent) {
  const auto game = std::dynamic_pointer_cast<System>(system);
  if (!game) return nullptr;
  View& view = engine::Build<View>(&parent);
  view.Open(game, model);
  return &view.Object();
}

}  // namespace

EventRootBehaviour::EventRootBehaviour() = default;
EventRootBehaviour::~EventRootBehaviour() = default;

engine::Task<> EventRootBehaviour::StartAsync(scene::Scene& scene) {
  arg = scene.GetOrMakeArg<scene::EventSceneArgs>();
  scene.SetArg(arg);
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("Event/SceneName"),
                                        .type = common::ContentType::Event,
                                        .help = proto::FunctionalTutorialID::Roulette});

  clock = std::make_unique<app::Clock>(AppDateTime::Now());
  subscriptions << AppDateTime::ObserveTimeAdjusted().Subscribe([this](engine::DateTime now) { clock->Adjust(now); });
  model = std::make_unique<EventModel>(FindOpenGameEvents(AppDateTime::Now()), clock->ObserveEverySecond());
  SetTabs();
  subscriptions << eventMissionJumpButton->ObserveClick().Subscribe(
      [](auto) { scene::Transition::Jump("mission", std::make_shared<scene::MissionArgs>()); });
  Run(ShowMissionButton());
  return engine::Finished();
}

void EventRootBehaviour::SetTabs() {
  auto systems = model->Systems();
  std::ranges::stable_sort(systems, std::greater(), &IEventSystem::OpenDateTime);
  emptyRoot->SetActive(systems.empty());
  size_t selected = 0;
  for (size_t i = 0; i < systems.size(); ++i) {
    const auto node = std::make_shared<ui::TabButtonGroupNode>(systems[i]->Name());
    subscriptions << systems[i]->ObserveBadgeStatus().Subscribe(
        [node](bool hasBadge) { node->isShowBadge = hasBadge; });
    subscriptions << node->onSelect.Subscribe([this, system = systems[i]](auto) { Select(system); });
    leftTabButtonGroup->AddNode(node);
    leftTabButtonGroup->FindView(node)->Object().SetName("Event" + std::to_string(systems[i]->Id()));
    if (arg->focusEvent && systems[i]->Id() == arg->focusEventMasterId) selected = i;
  }
  leftTabButtonGroup->SelectNode(selected);
}

void EventRootBehaviour::Select(const SystemPtr& system) {
  arg->focusEvent = true;
  arg->focusEventMasterId = system->Id();
  if (!views.contains(system)) views[system] = OpenView(system);
  for (const auto& [each, view] : views) {
    if (view) view->SetActive(each == system);
  }
}

engine::SceneObject& EventRootBehaviour::OpenView(const SystemPtr& system) {
  auto* opened = TryOpen<SugorokuEventSystemView, SugorokuEventSystem>(system, *model, *eventSystemRoot);
  if (!opened) opened = TryOpen<RouletteEventSystemView, RouletteEventSystem>(system, *model, *eventSystemRoot);
  if (!opened) opened = TryOpen<ItemExchangeEventSystemView, ItemExchangeEventSystem>(system, *model, *eventSystemRoot);
  return *opened;
}

engine::Task<> EventRootBehaviour::ShowMissionButton() {
  eventMissionJumpButton->Object().SetActive(false);
  Mission mission;
  co_await mission.Guild().IsInGuildAsync(/*isQuiet=*/true);  // some missions are only for guild members
  if (mission.List(MissionType::Event).empty()) co_return;
  eventMissionJumpButton->Object().SetActive(true);
  mission.CountUnreceived(MissionType::Event) > 0 ? eventMissionBadge->Show(0) : eventMissionBadge->Hide();
}

}  // namespace goals
