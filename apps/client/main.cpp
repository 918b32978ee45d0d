// Starts the client in a window. Where there is no display it walks the road of a new player by itself.

#include <chrono>
#include <cstdio>
#include <iostream>
#include <string>
#include <thread>
#include <vector>

#include "engine/camera/camera.h"
#include "engine/device/services.h"
#include "engine/drawing/picture.h"
#include "engine/drawing/screenshot.h"
#include "engine/drawing/window.h"
#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/text/format.h"
#include "game/game.h"
#include "journey/walker.h"

namespace {

constexpr const char* kHelp =
    "client [--screen NAME] [--picture FILE.png [--size WIDTHxHEIGHT]]\n"
    "  --screen NAME       opens a scene, such as shop, or a component that is registered for layouts\n"
    "  --picture FILE.png  writes what is then shown to a file and ends\n"
    "  --size 800x1280     as a display of that size would show it\n"
    "Without a display and without a screen it walks by itself, and leaves its pictures in out/.\n";

struct Options {
  std::string screen, picture, size;
  bool help = false;
};

Options Read(const std::vector<std::string>& words) {
  Options options;
  for (size_t i = 0; i < words.size(); ++i) {
    std::string* const value = words[i] == "--screen"    ? &options.screen
                               : words[i] == "--picture" ? &options.picture
                               : words[i] == "--size"    ? &options.size
                                                         : nullptr;
    if (words[i] == "--help") {
      options.help = true;
    } else if (value && i + 1 < words.size()) {
      *value = words[++i];
    } else {
      throw engine::Error("I don't understand " + words[i] + ".\n" + kHelp);
    }
  }
  return options;
}

void UseDisplay(const std::string& size) {
  engine::ScreenSize pixels;
  const int read = std::sscanf(size.c_str(), "%dx%d", &pixels.width, &pixels.height);
  if (read != 2 || pixels.width < 1 || pixels.height < 1) throw engine::Error("A size reads like 1280x720.");
  engine::AppServices().screen.SetDisplay(pixels);
}

void Run(engine::FrameLoop& loop, engine::Window& window) {
  using Time = std::chrono::steady_clock;
  auto last = Time::now();
  while (!engine::AppServices().life.IsQuitting()) {
    window.TakeInput();
    const auto now = Time::now();
    loop.Step(std::chrono::duration<double>(now - std::exchange(last, now)).count());
    window.Show();
    std::this_thread::sleep_until(now +
                                  std::chrono::duration<double>(1.0 / engine::AppServices().screen.targetFrameRate));
  }
}

void Walk(engine::FrameLoop& loop) {
  int number = 0;
  journey::Walker player(loop);
  player.sees = [&number](const journey::Sight& sight) {
    const auto picture = engine::Format("out/{0:D2}-{1}.png", ++number, sight.screen);
    engine::SavePicture(picture);
    std::cout << sight.says << " (" << picture << ")" << std::endl;
  };
  try {
    player.WalkHome();
  } catch (const engine::Error&) {
    engine::SavePicture("out/lost.png");
    throw;
  }
}

}  // namespace

int main(int argc, char** argv) try {
  const Options options = Read({argv + 1, argv + argc});
  if (options.help) return std::cout << kHelp, 0;

  engine::UseLinuxServices(engine::AppServices());
  engine::CameraDrawing() = engine::DrawIntoTarget;
  if (!options.size.empty()) UseDisplay(options.size);
  engine::FrameLoop loop(std::chrono::system_clock::now);
  if (options.picture.empty() && engine::Window::IsPossible()) {
    engine::Window window("Client");
    options.screen.empty() ? game::Start() : game::StartAt(loop, options.screen);
    Run(loop, window);
  } else if (options.picture.empty() && options.screen.empty()) {
    Walk(loop);
  } else {
    const std::string screen = options.screen.empty() ? "title" : options.screen;
    game::StartAt(loop, screen);
    for (int frame = 0; frame < 60; ++frame) loop.Step();  // it comes with an animation
    engine::SavePicture(options.picture.empty() ? "out/" + screen + ".png" : options.picture);
  }
  return 0;
} catch (const std::exception& error) {
  std::cerr << error.what() << "\n";
  return 1;
}
