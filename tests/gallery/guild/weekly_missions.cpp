#include "gallery/guild/own_guild.h"

namespace {

const gallery::WayToScene weeklyMissions("guild_achievements", [](Gallery& gallery) {
  JoinGuild(gallery);
  gallery.Open("guild_achievements");
});

TEST_F(Gallery, GuildContribution) {
  JoinGuild(*this);
  Open("guild_joined_top");
  Press("positiveButton");
  Press("buttonMenuOpen");
  Press("buttonContribution");
  Look();
}

}  // namespace
