#include "assets/loading/tutorial_bundles.h"

#include <algorithm>
#include <vector>

#include "app/stored_data/player_queries.h"
#include "engine/scene/layout.h"

namespace assets {

bool IsTutorialInBuild(const std::string& dataPath) {
  const auto player = app::StoredContext::Instance().Get<puser::Player>();
  if (!player || app::IsTutorialDone(*player)) return false;
  static const auto names = [] {
    std::vector<std::string> list;
    if (const auto layout = engine::LoadLayout("TutorialInBuild/TutorialInBuildCreateSettings"))
      layout["dataList"].Read(list);
    return list;
  }();
  return std::ranges::find(names, dataPath) != names.end();
}

}  // namespace assets
