/*
 * Leads the player from scene to scene in a cycle: a request reaches MoveTo(), Choose() resolves
 * it to a scene, LoadAsync() loads the engine scene, and Begin() binds the two and listens for the
 * next request. `running` holds whatever belongs to the current step, so clearing it ends the old
 * scene and cancels an unfinished load or recovery. An error in that load or in the screen's start
 * leads to RecoverAsync(), which goes back, home or into a soft reset.
 */
#include "scene/navigation/router.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/profile_service.h"
#include "app/save_data/save_data.h"
#include "app/settings/frame_rate.h"
#include "assets/downloads/storage.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/device/cloud_services.h"
#include "engine/device/services.h"
#include "engine/errors.h"
#include "engine/graphics/lighting.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/scenes.h"
#include "engine/task/waits.h"
#include "engine/ui/input.h"
#include "net/errors/error_handlers.h"
#include "scene/first_play/sequences.h"
#include "scene/keep_this_frame.h"
#include "scene/navigation/scene_bundle.h"
#include "scene/navigation/scene_table.h"
#include "scene/surroundings.h"
#include "scene/window/window.h"

namespace scene {
namespace {

constexpr const char* kHome = "field_normal";
constexpr const char* kTitle = "title";

engine::Weak<Router> router;

}  // namespace

Router& Router::Instance() { return *router; }

engine::Task<> Router::UntilArrived() {
  co_await engine::Until([] { return !router || !router->isOnItsWay; });
}

void Router::Created() {
  router = this;
  Object().DontDestroyOnLoad();
  subscriptions << [this] { running.Dispose(); };
}

void Router::Started() {
  subscriptions << SoftReset::ObserveSoftReset().Subscribe([this](auto) { Reset(); });
  // The engine scene "boot" has built this router itself, so the first scene is bound at once,
  // without LoadAsync().
  Begin(Choose({State::Jump, "boot"}));
}

// Example: {Next, "homebranch"} at [title] first gives [homebranch]; its Branch() answers {Next,
// "field_normal"}, and the second round gives [field_normal]. Only this last way is stored.
std::shared_ptr<Scene> Router::Choose(TransitionArg next) {
  Way way = histories;  // a copy, so that an error keeps the player in the current scene
  for (;;) {
    const auto scene = GetNext(next, way);
    if (!scene) return nullptr;
    const auto further = scene->Branch();
    if (!further) {
      histories = std::move(way);
      return scene;
    }
    next = *further;
  }
}

// Back drops the current entry and visits the one below, with the request's argument and the old
// history entry. Next replaces the current entry, while a jump adds one: at [field_normal, shop],
// a jump to "gacha" gives [field_normal, shop, gacha]. Next from there to "shop" pops gacha and
// then the old shop, which leaves [field_normal, shop]. Home and title start a new way.
std::shared_ptr<Scene> Router::GetNext(const TransitionArg& next, Way& way) {
  if (next.nextState == State::Back) {
    if (way.size() < 2) return nullptr;
    way.pop_back();
    return Data::New(Data::Get(way.back()->name), next.nextArg, way.back());
  }
  if (next.nextScene.empty())
    throw engine::ArgumentError("scene name is null or empty. state " + engine::EnumName(next.nextState), "nextScene");
  const SceneRow& row = Data::Get(next.nextScene);
  if (next.nextState == State::Next && !way.empty()) way.pop_back();
  if (row.name == kHome || row.name == kTitle) way.clear();
  if (!way.empty() && way.back()->name == row.name) way.pop_back();
  way.push_back(std::make_shared<History>(History{next.nextScene, next.nextArg}));
  return Data::New(row, next.nextArg, way.back());
}

void Router::MoveTo(const TransitionArg& next) {
  const auto scene = Choose(next);
  if (!scene) {
    subscriptions << Surroundings::Instance().openQuitDialog();
    return;
  }
  Window::Instance().ActiveMask(true);
  Window::Instance().Clear();
  // Ends the old scene through the disposer from Begin() and drops its request subscription, so no
  // scene can ask for a transition until the next Begin().
  running.Clear();
  running << EnterAsync(scene).Owned();
}

engine::Task<> Router::EnterAsync(std::shared_ptr<Scene> next) {
  std::exception_ptr problem;
  try {
    co_await LoadAsync(next);
  } catch (...) {
    // C++ forbids co_await in a catch block, so the error is carried out of it first.
    problem = std::current_exception();
  }
  if (problem) co_await RecoverAsync(problem);
}

// Leaves a scene that has failed to start. Any other transition cancels this.
engine::Task<> Router::RecoverAsync(std::exception_ptr problem) {
  if (!Window::Exists()) co_return;  // the client is ending, which cancels running starts
  try {
    co_await net::ReportFailure(problem);
    // Wait until dialogs are closed: some refusals show a message, and others open another scene.
    co_await engine::FirstOf(Window::Instance().ObserveDialogActiveChanged().Where(std::logical_not()));
    co_await engine::NextFrame();
    // Don't return to a sequence, which would count its scene as completed. After a restart it repeats the scene.
    const bool isInSequence = histories.size() > 1 && IsSequence(histories[histories.size() - 2]->name);
    if (histories.size() > 1 && !isInSequence) co_return MoveTo({State::Back});
    // Reached when nothing lies below the scene, or a sequence does. A failed home must not lead
    // home again, hence the check of the name: it ends in the soft reset, like a failure before
    // the first visit home.
    if (hasBeenHome && histories.back()->name != kHome) co_return MoveTo({State::Next, kHome});
  } catch (...) {
    engine::LogException(std::current_exception());
  }
  SoftReset::Exec();
}

void Router::Reset() {
  Window::Instance().ActiveMask(true);
  Window::Instance().Clear();
  Window::Instance().Disable();
  // "reboot" doesn't clear the way in GetNext() as home and title do.
  histories.clear();
  hasBeenHome = false;
  running.Clear();
  // An unavailable asset would block the transition for ever.
  assets::AsyncLoadingManager::Instance().ClearAllRequest();
  // Without EnterAsync(), a failed load doesn't enter RecoverAsync(), whose last resort would be
  // another reset.
  running << LoadAsync(Choose({State::Jump, "reboot"})).Owned();
}

engine::Task<> Router::LoadAsync(std::shared_ptr<Scene> next) {
  // A failed load leaves this set, so UntilArrived() keeps waiting until a later Begin().
  isOnItsWay = true;
  const std::string name(next->LoadName());
  const auto lock = app::LockInput(app::InteractableMask::Transition);
  const auto times = std::make_shared<app::TimeLogger>();
  {
    const rx::Guard bundle(RequestSceneBundle(name));
    {
      const auto step = times->Trace("Assets");
      co_await assets::AsyncLoadingManager::Instance().FinishForNextScene();
    }
    {
      const auto step = times->Trace("Scene");
      const rx::Guard fast = app::RaiseFrameRate();  // loading progresses with the frames
      engine::SceneLighting() = {};                  // menus have no stage that would set the light
      co_await engine::Scenes::Load(name);
    }
    assets::AsyncLoadingManager::Instance().Resolve();
    app::SaveData::Instance().SaveAsync().Forget();
  }
  {
    const auto step = times->Trace("Save");
    co_await assets::Storage::Instance().SaveAsync();
  }
  engine::Input::Current().SetMultiTouch(Data::CanUscMultiTouch(name));
  Begin(next);
  // A task of its own lets LoadAsync() return and release the input lock while the screen is still
  // starting.
  running << TimeStart(std::string(next->Name()), times).Owned();
}

engine::Task<> Router::TimeStart(std::string name, std::shared_ptr<app::TimeLogger> times) {
  constexpr std::chrono::seconds kSlow(2);
  {
    const auto step = times->Trace("Start");
    co_await engine::FirstOf(LifeCycle::ObserveStarted());
  }
  app::ProfileService::Keep(app::ProfileSubject::SceneTransition, "The way to " + name, *times);
  if (times->Elapsed() < kSlow) co_return;
  app::ProfileService::SendLastLog(app::ProfileSubject::SceneTransition, [](const auto& headline, const auto& message) {
    engine::LogInfo(headline + "\n" + message);
  });
}

void Router::Begin(const std::shared_ptr<Scene>& scene) {
  isOnItsWay = false;
  engine::AppServices().crashes->Log(scene->Name());
  if (scene->Name() == kHome || scene->Name() == kTitle) hasBeenHome = scene->Name() == kHome;
  running << scene->ObserveTransition().Subscribe([this](const TransitionArg& next) { MoveTo(next); });
  running << LifeCycle::ObserveStarted().Subscribe([](auto) { Window::Instance().ActiveMask(false); });
  // First() limits a visit to one recovery, even if several of its tasks fail.
  running << LifeCycle::ObserveFailed().First().Subscribe(
      [this](const std::exception_ptr& problem) { running << RecoverAsync(problem).Owned(); });
  running << [scene] {
    scene->End();
    KeepThisFrame(scene);  // the scene's own code may have requested the transition
  };
  // Must come last: binding lets the root start, and later subscriptions could miss its signals.
  LifeCycle::Bind(*scene);
}

}  // namespace scene
