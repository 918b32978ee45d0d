#include "app/settings/graphics_settings.h"
#include "engine/camera/camera.h"
#include "engine/device/services.h"
#include "engine/simulation/inspection.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/graphic.h"
#include "engine/ui/rect_transform.h"
#include "features/guild/hall/rules/guild_args.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/home/field/characters/field_player_info_view.h"
#include "features/home/field/field_guild_scene.h"
#include "figures/models/character_effect_location.h"
#include "gallery/gallery.h"
#include "pmisc/guild.pb.h"
#include "scene/navigation/transition.h"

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

engine::Rect RectOf(const engine::SceneObject& object) {
  const auto corners = engine::RectTransform::Find(object)->WorldCorners();
  return engine::Rect::Between(corners[0], corners[2]);
}

// Returns what is drawn over the guild's square: the screen's panels and the members' name plates.
std::vector<engine::Rect> DrawnOver(const home::FieldGuildScene& square) {
  using enum engine::SceneObject::Which;
  std::vector<engine::Rect> drawn;
  for (const auto* const part : square.Object().Parent()->Children()) {
    if (part == &square.Object()) continue;
    for (const auto* const graphic : part->GetAllInChildren<engine::Graphic>(ActiveOnly))
      drawn.push_back(RectOf(graphic->Object()));
  }
  for (const auto* const plate : square.Object().GetAllInChildren<home::FieldPlayerInfoView>(ActiveOnly))
    drawn.push_back(RectOf(engine::Part<engine::SceneObject>(*plate, "frame")));
  return drawn;
}

TEST_F(Gallery, GuildSquareHidesNoHead) {
  constexpr size_t kMembers = 6;
  JoinGuild();
  Open();
  app::GraphicsSettings::ChangeTier(3);  // shows as many members as there are places
  for (const std::string scene : {"guild_joined_top", "gve_top"}) {
    scene::Transition::Jump(scene);
    player.Settle();
    if (scene == "guild_joined_top") Press("positiveButton");  // closes the daily bonus
    const auto& square = *engine::simulation::FindVisible("square").Get<home::FieldGuildScene>();
    const auto heads = [&square] {
      return square.Generator().Object().GetAllInChildren<figures::CharacterEffectLocation>();
    };
    player.WaitUntil([&] { return heads().size() >= kMembers; }, "the members");
    for (const engine::ScreenSize display : {engine::ScreenSize{1280, 720}, {2400, 1080}, {1024, 768}}) {
      engine::AppServices().screen.SetDisplay(display);
      player.Wait(0.5);  // the plates spread
      const engine::Rect screen = engine::ScreenRect();
      for (auto* const member : heads()) {
        const glm::vec3 head = member->GetLocation(figures::LocationType::Head).Transform().Position();
        const glm::vec2 place = screen.Min() + screen.Size() * glm::vec2(engine::Camera::Main()->WorldToViewport(head));
        for (const engine::Rect& other : DrawnOver(square))
          EXPECT_FALSE(other.Contains(place)) << scene << " " << display.width << ": " << place.x << " " << place.y;
      }
    }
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
