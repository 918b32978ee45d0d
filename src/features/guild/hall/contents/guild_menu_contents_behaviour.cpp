/*
 * Runs several scenes with one class by choosing the content from a table. StartAsync finds the
 * row with the scene's name, takes the header's title from it, loads the own guild and then calls
 * the row's function, which builds the view inside the frame and starts it.
 */
#include "features/guild/hall/contents/guild_menu_contents_behaviour.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "engine/scene/build.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/guild/hall/history/guild_history_view.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/warehouse/guild_warehouse_view.h"
#include "features/guild/weekly_missions/weekly_missions_window.h"

namespace guild {
namespace {

using engine::SceneObject;
using engine::Task;

// `View` has a StartAsync(scene).
template <class View>
Task<> Show(scene::Scene& scene, SceneObject& place) {
  auto& view = engine::Build<View>({.parent = &place, .layout = engine::Layout::Parse(R"({ "@at": "Fill" })")});
  return view.StartAsync(scene);
}

// A scene that uses this class must have a row here, as StartAsync takes for granted that its name
// is found. A new view needs only a row, provided that it has the StartAsync that Show calls.
constexpr struct {
  std::string_view scene;
  const char* title;
  Task<> (*show)(scene::Scene&, SceneObject& place);
} kContents[] = {{"guild_history", "Guild/MenuTitleHistory", Show<GuildHistoryView>},
                 {"guild_warehouse", "Guild/MenuTitleWarehouse", Show<GuildWarehouseView>},
                 {"guild_achievements", "Guild/MenuTitleAchievements", Show<GuildWeeklyMissionsWindow>}};

}  // namespace

GuildMenuContentsBehaviour::GuildMenuContentsBehaviour() = default;
GuildMenuContentsBehaviour::~GuildMenuContentsBehaviour() = default;

Task<> GuildMenuContentsBehaviour::StartAsync(scene::Scene& scene) {
  const auto& shown = *std::ranges::find(kContents, scene.Name(), [](const auto& row) { return row.scene; });
  audio::BgmHelper::PlayGuild();
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = app::Term(shown.title)});
  // Awaited before the view is built, so the view starts only after this request has finished.
  co_await LoadOwnGuild();
  co_await shown.show(scene, *content);
}

}  // namespace guild
