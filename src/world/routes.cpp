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

std::vector<std::string> Routes::Paths() {
  std::vector<std::string> paths;
  for (const auto& [path, route] : RegisteredRoutes()) paths.push_back(path);
  return paths;
}

}  // namespace world
