// Registers the handlers of paths. Each file under handlers/ has its own:
//
//   const Routes shopRoutes = {{"/shop/buy", Buy}, {"/shop/top", Accept}};

#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <vector>

#include "proto/nocontent.pb.h"
#include "world/request.h"

namespace world {

enum class Needs {
  Nothing,
  Session,
  Player,
  LatestTables,  // also a player; a client with older master data is sent to the title to load them
};

struct Route {
  using Reply = std::unique_ptr<google::protobuf::Message>;

  // A handler returns its reply, to which the world adds the stored data.
  template <class T>
  Route(std::string path, T (*handler)(Request&), Needs needs = Needs::Player) : path(std::move(path)), needs(needs) {
    if constexpr (std::is_void_v<T>) {
      emptyReply = [] { return std::make_unique<proto::Nocontent>(); };
      handle = [handler](Request& request) {
        handler(request);
        return std::make_unique<proto::Nocontent>();
      };
    } else {
      emptyReply = [] { return std::make_unique<T>(); };
      handle = [handler](Request& request) { return std::make_unique<T>(handler(request)); };
    }
  }

  std::string path;
  Needs needs;
  std::function<Reply(Request&)> handle;
  std::function<Reply()> emptyReply;
};

struct Routes {
  Routes(std::initializer_list<Route> routes);

  // Returns null for an unknown path. Throws InvalidOperation if two handlers have registered it.
  static const Route* Find(const std::string& path);
  static std::vector<std::string> Paths();
};

// The handler of requests for which the world has nothing to do.
inline void Accept(Request&) {}

}  // namespace world
