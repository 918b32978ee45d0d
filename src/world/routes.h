// Which handler answers which path. Each file under handlers/ registers its own:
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
  LatestTables,  // and a player: whose client has older ones loads them first, at the title
};

struct Route {
  using Reply = std::unique_ptr<google::protobuf::Message>;

  // A handler returns its reply; the world fills in the reply's stored data.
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

  // Null when there is none. A path that two handlers registered is an InvalidOperation.
  static const Route* Find(const std::string& path);
  static std::vector<std::string> Paths();
};

// For paths at which the world has nothing to do.
inline void Accept(Request&) {}

}  // namespace world
