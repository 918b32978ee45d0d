#include "game/game.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <thread>

#include "app/build_information/server_information.h"
#include "assets/downloads/game_path.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/scenes.h"
#include "game/wiring.h"
#include "net/errors/error_handlers.h"
#include "scene/navigation/engine_scenes.h"
#include "scene/navigation/scene_table.h"
#include "ui/web/web_view_request.h"

namespace game {
namespace {

std::string SceneNames() {
  std::string names;
  for (const auto& row : scene::Data::All()) names += " " + std::string(row.name);
  return names;
}

// Calls `leave`, which leads to another screen, and steps the frames until that has started.
void GoTo(engine::FrameLoop& loop, const std::function<void()>& leave) {
  bool isStarted = false;
  std::exception_ptr problem;
  rx::CompositeDisposable watch;
  watch << scene::LifeCycle::ObserveStarted().Subscribe([&](auto) { isStarted = engine::Scenes::Active() != "boot"; });
  watch << scene::LifeCycle::ObserveFailed().Subscribe([&](const std::exception_ptr& failure) {
    if (!net::WasToldToPlayer(failure)) problem = failure;
  });
  std::atomic<bool> hasLoggedException = false;
  const engine::LogListener log([&](const engine::LogEntry& entry) {
    if (entry.type == engine::LogType::Exception) hasLoggedException = true;
  });
  leave();
  // Game time runs faster than real time, so the limit is in real time. After a logged exception the screen will hardly
  // start.
  using Clock = std::chrono::steady_clock;
  auto latest = Clock::now() + std::chrono::minutes(2);  // on a busy machine
  while (!isStarted) {
    if (hasLoggedException.exchange(false)) latest = std::min(latest, Clock::now() + std::chrono::seconds(10));
    if (Clock::now() > latest)
      throw engine::Error(
          "The screen did not start. Is the world open, does it grant each request, and has this player what the "
          "screen needs, such as a guild?");
    loop.Step();
    if (problem) throw engine::Error("The screen can't start by itself: " + engine::Describe(problem));
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
}

}  // namespace

void UseLocalWorld(const std::string& told) {
  const auto address = told.ends_with('/') ? told.substr(0, told.size() - 1) : told;
  app::ServerInformation::Instance() =
      app::ServerInformation({{.name = "local", .apiDomains = {{1, address, "65a00000"}}}});
  assets::GamePath::ContentServer() = address + "/resources";
  ui::WebViewUrls::NoticeServer() = address + "/notices";
}

void Start() {
  scene::RegisterEngineScenes();
  WireModules();
  engine::Scenes::Load("boot").Forget();
}

void LogIn(engine::FrameLoop& loop) {
  GoTo(loop, Start);
  GoTo(loop, [] { scene::Transition::Jump("shortcut"); });
}

void StartAt(engine::FrameLoop& loop, const std::string& screen) {
  if (!scene::Data::IsValid(screen)) {
    const auto layout = engine::Layout::Parse(R"({ "@type": ")" + screen + R"(" })");
    try {
      engine::Build<engine::SceneObject>({.name = screen, .layout = layout});
    } catch (const engine::Error& error) {
      throw engine::Error(std::string(error.what()) + "\n" + screen +
                          " isn't a scene either. src/scene/navigation/scene_table.cpp lists these:" + SceneNames());
    }
    return loop.Step();
  }
  if (screen == "title") return GoTo(loop, Start);
  LogIn(loop);
  GoTo(loop, [&] { scene::Transition::Jump(screen); });
}

}  // namespace game
