#include "gallery/gallery.h"
#include "proto/stored_data.pb.h"

namespace {

void EnterGuild(Gallery& gallery) { gallery.world.Player().Merge("proto.StoredData { guild_info { guild_id: 1 } }"); }

const gallery::WayToScene weeklyMissions("guild_achievements", [](Gallery& gallery) {
  EnterGuild(gallery);
  gallery.Open("guild_achievements");
});

TEST_F(Gallery, GuildContribution) {
  EnterGuild(*this);
  Open("guild_joined_top");
  Press("positiveButton");
  Press("buttonMenuOpen");
  Press("buttonContribution");
  Look();
}

}  // namespace
