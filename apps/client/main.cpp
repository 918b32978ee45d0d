// Starts the client: in a window where there is a display, by itself where there is none.

#include <chrono>
#include <iostream>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "engine/device/services.h"
#include "engine/drawing/picture.h"
#include "engine/drawing/window.h"
#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "game/game.h"

namespace {

constexpr const char* kHelp =
    "client [--screen NAME] [--picture FILE.png]\n"
    "  --screen NAME       opens a scene, such as shop, or a component that is registered for layouts\n"
    "  --picture FILE.png  writes what is then shown to a file and ends\n";

struct Options {
  std::string screen, picture;
  bool help = false;
};

Options Read(const std::vector<std::string>& words) {
  Options options;
  for (size_t i = 0; i < words.size(); ++i) {
    std::string* const value = words[i] == "--screen"    ? &options.screen
                               : words[i] == "--picture" ? &options.picture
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

void Run(engine::FrameLoop& loop, engine::Window* window) {
  using Time = std::chrono::steady_clock;
  auto last = Time::now();
  while (!engine::AppServices().life.IsQuitting()) {
    if (window) window->TakeInput();
    const auto now = Time::now();
    loop.Step(std::chrono::duration<double>(now - std::exchange(last, now)).count());
    if (window) window->Show();
    std::this_thread::sleep_until(now +
                                  std::chrono::duration<double>(1.0 / engine::AppServices().screen.targetFrameRate));
  }
}

}  // namespace

int main(int argc, char** argv) try {
  const Options options = Read({argv + 1, argv + argc});
  if (options.help) return std::cout << kHelp, 0;

  engine::UseLinuxServices(engine::AppServices());
  engine::FrameLoop loop(std::chrono::system_clock::now);
  std::optional<engine::Window> window;
  if (options.picture.empty() && engine::Window::IsPossible()) window.emplace("Client");
  options.screen.empty() ? game::Start() : game::StartAt(loop, options.screen);
  if (options.picture.empty()) {
    Run(loop, window ? &*window : nullptr);
  } else {
    engine::SavePicture(options.picture);
  }
  return 0;
} catch (const std::exception& error) {
  std::cerr << error.what() << "\n";
  return 1;
}
