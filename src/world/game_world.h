// A small game world on this machine: what a newcomer's client and the tests of whole roads play in. It knows one
// sample player and has no memory; what it answers stands in data/world.

#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "loopback/http_host.h"

namespace google::protobuf {
class Message;
}

namespace world {

class GameWorld {
 public:
  struct Settings {
    std::filesystem::path folder = "data/world";
    uint16_t port = 0;  // 0: any free one
  };

  explicit GameWorld(const Settings& settings);
  ~GameWorld();

  // "http://localhost:PORT"
  std::string Address() const;

  // For tests: the server itself, to see its calls …
  loopback::HttpHost& Server();
  // … and what a path gets instead of its usual answer; none leaves a call as it is.
  //   world.ChangeAnswers("/field/top", [](const auto& call) -> std::optional<loopback::HttpAnswer> {
  //     if (call.number == 3) return world::GameWorld::Refuses("level: 4");
  //     return std::nullopt;
  //   });
  using Change = std::function<std::optional<loopback::HttpAnswer>(const loopback::HttpCall&)>;
  void ChangeAnswers(const std::string& path, Change change);
  static loopback::HttpAnswer Refuses(const std::string& error);  // a pcommon.Error as text

  // Moves the services that don't speak HTTP; the world's frame.
  void Step(int64_t milliseconds);

 private:
  struct State;
  std::unique_ptr<State> state;
};

}  // namespace world
