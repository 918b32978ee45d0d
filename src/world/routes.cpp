#include "world/routes.h"

#include <map>

namespace world {
namespace {

std::multimap<std::string, Route>& RegisteredRoutes() {
  static std::multimap<std::string, Route> routes;
  return routes;
}

}  // namespace

Routes::Routes(std::initializer_list<Route> routes) {
  for (const auto& route : routes) RegisteredRoutes().emplace(route.path, route);
}

const Route* Routes::Find(const std::string& path) {
  const auto& routes = RegisteredRoutes();
  if (routes.count(path) > 1) throw engine::InvalidOperation("Two handlers are registered for it; remove one.");
  const auto found = routes.find(path);
  return found == routes.end() ? nullptr : &found->second;
}

}  // namespace world
