// Starts the client in a window. Without a display it plays by itself up to the home field.

#include <malloc.h>
#include <time.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <string>
#include <thread>
#include <vector>

#include "app/clock/app_date_time.h"
#include "app/save_data/save_lock.h"
#include "engine/camera/camera.h"
#include "engine/device/cloud_services.h"
#include "engine/device/desktop_notifications.h"
#include "engine/device/services.h"
#include "engine/drawing/font.h"
#include "engine/drawing/picture.h"
#include "engine/drawing/screenshot.h"
#include "engine/drawing/window.h"
#include "engine/errors.h"
#include "engine/io/folders.h"
#include "engine/loop/elapsed_time.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scenes.h"
#include "engine/sound/sound_output.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/text/localization.h"
#include "game/game.h"
#include "game/past_play.h"
#include "journey/day.h"
#include "journey/walker.h"
#include "net/network_dispatcher.h"
#include "realtime/service/multiplay_manager.h"
#include "scene/window/window.h"
#include "ui/confirmations/own_video.h"

namespace {

constexpr const char* kHelp =
    "Options of the client:\n"
    "  --screen NAME       opens a scene, such as shop, or a component that is registered for layouts\n"
    "  --picture FILE.png  writes what is then shown to a file and ends\n"
    "  --size 800x1280     as a display of that size would show it\n"
    "  --world ADDRESS     plays in the local world at that address\n"
    "  --data FOLDER       keeps its files there\n"
    "  --link PLACE        in a window, goes there from home, as a link from outside would: gacha_top, shop\n"
    "  --log-file FILE     writes the log there instead of the terminal\n"
    "  --seasoned          the player has played for long, on other devices\n"
    "Without a display and without a screen it plays by itself up to the home field, and leaves its pictures in\n"
    "out/walk/.\n"
    "  --day               then also plays a day of a seasoned player\n";

struct Options {
  std::string screen, picture, size, world, data, link, logFile;
  bool day = false, isSeasoned = false, help = false;
};

Options Read(const std::vector<std::string>& words) {
  Options options;
  const std::map<std::string, std::string*> values = {{"--screen", &options.screen},   {"--picture", &options.picture},
                                                      {"--size", &options.size},       {"--world", &options.world},
                                                      {"--data", &options.data},       {"--link", &options.link},
                                                      {"--log-file", &options.logFile}};
  for (size_t i = 0; i < words.size(); ++i) {
    if (words[i] == "--help") {
      options.help = true;
    } else if (words[i] == "--day") {
      options.day = true;
    } else if (words[i] == "--seasoned") {
      options.isSeasoned = true;
    } else if (values.contains(words[i]) && i + 1 < words.size()) {
      *values.at(words[i]) = words[i + 1];
      ++i;
    } else {
      throw engine::Error("I don't understand " + words[i] + ". ./run --help lists all options.");
    }
  }
  return options;
}

void LogTo(const std::string& path) {
  auto* const file = new std::ofstream(path);  // never destroyed: the log is written until the process ends
  if (!*file) throw engine::Error("The log can't be written to " + path + ".");
  std::clog.rdbuf(file->rdbuf());
  std::clog << std::unitbuf;
}

void UseDisplay(const std::string& size) {
  engine::ScreenSize pixels;
  const int read = std::sscanf(size.c_str(), "%dx%d", &pixels.width, &pixels.height);
  if (read != 2 || pixels.width < 1 || pixels.height < 1) throw engine::Error("A size reads like 1280x720.");
  engine::AppServices().screen.SetDisplay(pixels);
}

// Returns the memory of a scene that has ended to the system, which malloc doesn't do by itself.
engine::Task<> ReturnMemoryAfterScenes() {
  const auto isLoading = [] {
    return engine::Scenes::Active() == "loading" || (scene::Window::Exists() && scene::Window::Instance().IsMasked());
  };
  while (true) {
    co_await engine::FirstOf(engine::Scenes::ObserveUnloaded());
    // Allocations wait meanwhile, so it isn't done while a scene loads.
    co_await engine::Until([isLoading] { return !isLoading(); });
    co_await engine::Seconds(1);
    co_await engine::OnWorker([] { malloc_trim(0); });
  }
}

// Returns for how many seconds the computer has slept since its start. steady_clock leaves them out.
double SecondsAsleep() {
  const auto read = [](clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
  };
  return read(CLOCK_BOOTTIME) - read(CLOCK_MONOTONIC);
}

// Moves the game's clock on after a laptop was closed, so that countdowns are right before the server's next reply. At
// the title that reply comes first.
void CatchUpWithSleep(double& asleep) {
  const double slept = SecondsAsleep() - asleep;
  if (slept < 1) return;
  asleep += slept;
  if (engine::Scenes::Active() != "title") app::AppDateTime::SyncServerTime(app::AppDateTime::Now().AddSeconds(slept));
}

void Run(engine::FrameLoop& loop, engine::Window& window) {
  using Time = std::chrono::steady_clock;
  auto last = Time::now();
  double asleep = SecondsAsleep();
  while (!engine::AppServices().life.IsQuitting()) {
    window.TakeInput();
    CatchUpWithSleep(asleep);
    const auto now = Time::now();
    const std::chrono::duration<double> passed = now - std::exchange(last, now);
    engine::StepAfter(loop, passed.count());
    window.Show();
    std::this_thread::sleep_until(now +
                                  std::chrono::duration<double>(1.0 / engine::AppServices().screen.targetFrameRate));
  }
}

// Steps the frames until the last requests, such as those with changed settings, have reached the server.
void FinishRequests(engine::FrameLoop& loop) {
  auto last = std::chrono::steady_clock::now();
  const auto patience = last + std::chrono::seconds(2);
  while (net::NetworkDispatcher::Instance().IsBusy() && std::chrono::steady_clock::now() < patience) {
    const auto now = std::chrono::steady_clock::now();
    const std::chrono::duration<double> passed = now - std::exchange(last, now);
    engine::StepAfter(loop, passed.count());
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
}

void Walk(engine::FrameLoop& loop, bool playsDay) {
  std::cout << "No display can be opened, so the client plays by itself." << std::endl;
  std::filesystem::remove_all("out/walk");
  int number = 0;
  journey::Walker player(loop);
  player.mostRepeats = 3;
  player.readingSeconds = 3;  // so that pictures show whole messages
  player.keepsRealTime = realtime::MultiplayManager::InParty;
  player.sees = [&number](const journey::Sight& sight) {
    const auto picture = engine::Format("out/walk/{0:D3}-{1}.png", ++number, sight.screen);
    engine::SavePicture(picture);
    std::cout << sight.says << " (" << picture << ")" << std::endl;
  };
  try {
    player.WalkHome();
    if (playsDay) journey::PlayDay(player);
  } catch (const engine::Error&) {
    engine::SavePicture("out/walk/lost.png");
    throw;
  }
}

}  // namespace

int main(int argc, char** argv) try {
  // Returns pictures and other large buffers to the system as soon as they are freed.
  mallopt(M_MMAP_THRESHOLD, 1 << 20);
  mallopt(M_ARENA_MAX, 2);  // otherwise each thread would keep its own freed memory
  const Options options = Read({argv + 1, argv + argc});
  if (options.help) {
    std::cout << kHelp;
    return 0;
  }

  if (!options.logFile.empty()) LogTo(options.logFile);
  if (!options.data.empty()) engine::AppFolders().persistent = std::filesystem::absolute(options.data);
  const auto lock = app::LockSaves();
  engine::UseLinuxServices(engine::AppServices());
  engine::CameraDrawing() = engine::DrawIntoTarget;
  if (!options.size.empty()) UseDisplay(options.size);
  const engine::ScreenFont font;
  engine::FrameLoop loop(std::chrono::system_clock::now);
  rx::CompositeDisposable subscriptions;
  subscriptions << ReturnMemoryAfterScenes().Owned();
  if (!options.world.empty()) {
    game::UseLocalWorld(options.world);
    engine::AppServices().makeRewardedVideo = [](const auto&) { return std::make_shared<ui::OwnVideo>(); };
  }
  if (options.isSeasoned) subscriptions << game::RecallPastPlay();
  const std::string gameName = engine::TextOf("Title/GameName");
  if (options.picture.empty() && engine::Window::Connect(gameName)) {
    engine::Window window(gameName);
    const engine::SoundOutput sound;
    engine::AppServices().notifications = std::make_shared<engine::DesktopNotifications>(gameName);
    options.screen.empty() ? game::Start() : game::StartAt(loop, options.screen);
    if (!options.link.empty()) engine::AppServices().links->received.OnNext("http://transition/" + options.link);
    Run(loop, window);
    FinishRequests(loop);
  } else if (options.picture.empty() && options.screen.empty()) {
    Walk(loop, options.day);
  } else {
    const std::string screen = options.screen.empty() ? "title" : options.screen;
    game::StartAt(loop, screen);
    journey::Walker(loop).Settle();  // waits for the screen's animation and its downloads
    const std::string picture = options.picture.empty() ? "out/" + screen + ".png" : options.picture;
    engine::SavePicture(picture);
    std::cout << "The picture is in " << picture << ".\n";
  }
  return 0;
} catch (const std::exception& error) {
  std::cerr << error.what() << "\n";
  return 1;
}
