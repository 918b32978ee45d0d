#include "app/settings/graphics_settings.h"
#include "engine/device/services.h"
#include "engine/simulation/inspection.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/graphic.h"
#include "features/guild/hall/rules/guild_args.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/home/field/characters/field_player_info_view.h"
#include "features/home/field/field_guild_scene.h"
#include "gallery/faces.h"
#include "gallery/gallery.h"
#include "pmisc/guild.pb.h"
#include "scene/navigation/transition.h"
#include "support/sample_ids.h"
#include "world/request.h"

namespace {

const gallery::WayToScene ownTop("guild_joined_top", [](Gallery& gallery) {
  gallery.JoinGuild();
  gallery.Open("guild_joined_top");
  gallery.Press("positiveButton");
});
const gallery::WayToScene otherTop("guild_notjoined_top", [](Gallery& gallery) {
  gallery.Open("field_normal");
  gallery.player.CloseArrivalDialogs();
  guild::GuildUtils::JumpGuild(3);
});
const gallery::WayToScene symbol("guild_formed_after", [](Gallery& gallery) {
  gallery.JoinGuild();
  gallery.Open("guild_formed_after");
});
const gallery::WayToScene members("guild_members", [](Gallery& gallery) {
  gallery.JoinGuild();
  gallery.Open("guild_members");
});

const gallery::WayToScene history("guild_history", [](Gallery& gallery) {
  gallery.JoinGuild();
  gallery.Open("guild_history");
});
const gallery::WayToScene castle("guild_castle", [](Gallery& gallery) {
  gallery.JoinGuild();
  gallery.Open("guild_castle");
});
const gallery::WayToScene warehouse("guild_warehouse", [](Gallery& gallery) {
  gallery.JoinGuild();
  gallery.Open("guild_warehouse");
});

TEST_F(Gallery, GuildHallWithALongBoard) {
  std::string message;
  while (message.size() < 300) message += "Bring lanterns! ";
  world.Shared().Get<pmisc::GuildBoardList>().mutable_list(0)->set_message(message);
  JoinGuild();
  Open("guild_joined_top");
  Press("positiveButton");
  Look();
}

TEST_F(Gallery, GuildWithALongIntroduction) {
  std::string lines;
  for (int i = 0; i < 40; ++i) lines += "-\n";
  world.Shared().Get<pmisc::GuildList>().mutable_list(2)->set_description(lines);
  Open("field_normal");
  player.CloseArrivalDialogs();
  guild::GuildUtils::JumpGuild(3);
  Look();
}

TEST_F(Gallery, GuildSearch) {
  Open("guild_search");
  for (const std::string tab : {"Suggestions", "Search", "Your request"}) {
    Press(tab + "/buttonTab");
    Look(tab);
  }
  Press("Search/buttonTab");
  Press("buttonSort");
  Look("sort");
}

TEST_F(Gallery, GuildHall) {
  JoinGuild();
  Open("guild_joined_top");
  Look("daily bonus");
  Press("positiveButton");
  Press("buttonMenuOpen");
  Look("menu");
  Press("buttonLogin");
  Look("bonus");
  Press("All bonuses/buttonTab");
  Look("bonuses");
  Press("closeButton");
  Press("buttonCloseMenu");
  Press("buttonDonation");
  Look("donation");
  Press("closeButton");
  Press("buttonOpenBoard");
  Look("boards");
  Press("closeButton");
  Press("buttonSetting");
  Look("settings");
  Press("buttonEditName");
  Look("name");
}

using enum engine::SceneObject::Which;

// Returns what is drawn over the guild's square: the screen's panels and the members' name plates.
std::vector<engine::Rect> DrawnOver(const home::FieldGuildScene& square) {
  std::vector<engine::Rect> drawn;
  for (const auto* const part : square.Object().Parent()->Children()) {
    if (part == &square.Object()) continue;
    for (const auto* const graphic : part->GetAllInChildren<engine::Graphic>(ActiveOnly))
      drawn.push_back(gallery::RectOf(graphic->Object()));
  }
  for (const auto* const plate : square.Object().GetAllInChildren<home::FieldPlayerInfoView>(ActiveOnly))
    drawn.push_back(gallery::RectOf(engine::Part<engine::SceneObject>(*plate, "frame")));
  return drawn;
}

TEST_F(Gallery, GuildSquareShowsEachFaceAndName) {
  constexpr size_t kFigures = 7;  // the player, and a member at each place
  // All have the longest title, "Keeper of the last lamp".
  JoinGuild();
  world.Player().Merge("proto.StoredData { player { title_id: 502 } }");
  for (uint64_t id = sample::kTamsin; id <= sample::kJuno; ++id)
    world.Edit(id, [](world::Request& request) { request.Player().set_title_id(502); });
  Open();
  app::GraphicsSettings::ChangeTier(3);  // shows as many members as there are places
  for (const std::string scene : {"guild_joined_top", "gve_top"}) {
    scene::Transition::Jump(scene);
    player.Settle();
    if (scene == "guild_joined_top") Press("positiveButton");  // closes the daily bonus
    const auto& square = *engine::simulation::FindVisible("square").Get<home::FieldGuildScene>();
    player.WaitUntil([] { return gallery::Figures().size() == kFigures; }, "the members");
    player.Wait(1);  // until the last one has settled
    for (const engine::ScreenSize display : {engine::ScreenSize{1280, 720}, {2400, 1080}, {1024, 768}}) {
      engine::AppServices().screen.SetDisplay(display);
      player.Wait(0.5);  // the plates spread
      const std::string where = scene + " " + std::to_string(display.width);
      gallery::ExpectFacesInView(DrawnOver(square), where);
      // The contest's panels leave less room than those of the hall.
      const auto plates = square.Object().GetAllInChildren<home::FieldPlayerInfoView>(ActiveOnly);
      if (scene == "guild_joined_top") EXPECT_EQ(plates.size(), kFigures) << where << ": a name is missing";
    }
    engine::AppServices().screen.SetDisplay({1280, 720});
    Look(scene);
  }
}

TEST_F(Gallery, GuildMemberLists) {
  JoinGuild();
  Open("guild_members");
  for (const std::string tab : {"Requests", "Invitations", "Manage", "Roles"}) {
    Press(tab + "/buttonTab");
    Look(tab);
  }
}

}  // namespace
