#include "gallery/gallery.h"
#include "proto/stored_data.pb.h"

namespace {

void BecomeMember(Gallery& gallery) { gallery.world.Player().Merge("proto.StoredData { guild_info { guild_id: 1 } }"); }

const gallery::WayToScene weeklyMissions("guild_achievements", [](Gallery& gallery) {
  BecomeMember(gallery);
  gallery.Open("guild_achievements");
});

TEST_F(Gallery, GuildContribution) {
  BecomeMember(*this);
  Open("guild_joined_top");
  Press("positiveButton");
  Press("buttonMenuOpen");
  Press("buttonContribution");
  Look();
}

}  // namespace
