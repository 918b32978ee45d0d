#include "gallery/gallery.h"
#include "proto/stored_data.pb.h"

namespace {

const gallery::WayToScene weeklyMissions("guild_achievements", [](Gallery& gallery) {
  gallery.JoinGuild(0);
  gallery.Open("guild_achievements");
});

TEST_F(Gallery, GuildContribution) {
  JoinGuild(0);
  Open("guild_joined_top");
  Press("positiveButton");
  Press("buttonMenuOpen");
  Press("buttonContribution");
  Look();
}

}  // namespace
