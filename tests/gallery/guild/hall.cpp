#include "features/guild/hall/rules/guild_args.h"
#include "features/guild/hall/rules/guild_utils.h"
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

TEST_F(Gallery, GuildMemberLists) {
  JoinGuild();
  Open("guild_members");
  for (const std::string tab : {"Requests", "Invitations", "Manage", "Roles"}) {
    Press(tab + "/buttonTab");
    Look(tab);
  }
}

}  // namespace
