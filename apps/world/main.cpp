// Runs the small game world until it is told to stop: world [PORT]

#include <charconv>
#include <chrono>
#include <csignal>
#include <iostream>
#include <string_view>
#include <thread>

#include "world/game_world.h"

namespace {
volatile std::sig_atomic_t isOver = 0;
}

int main(int count, char** words) {
  uint16_t port = 8080;
  const std::string_view word = count > 1 ? words[1] : "8080";
  if (std::from_chars(word.begin(), word.end(), port).ptr != word.end()) {
    std::cerr << "usage: world [PORT]\n";
    return 2;
  }
  std::signal(SIGTERM, [](int) { isOver = 1; });
  std::signal(SIGINT, [](int) { isOver = 1; });
  try {
    world::GameWorld world({.port = port});
    std::cout << "The world is open at " << world.Address() << std::endl;
    const auto start = std::chrono::steady_clock::now();
    while (!isOver) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      const auto passed = std::chrono::steady_clock::now() - start;
      world.Server().ForgetCalls();
      world.Step(std::chrono::duration_cast<std::chrono::milliseconds>(passed).count());
    }
  } catch (const std::exception& problem) {
    std::cerr << "The world can't open: " << problem.what() << '\n';
    return 1;
  }
}
