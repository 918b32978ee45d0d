#include "engine/text/format.h"
#include "gallery/gallery.h"
#include "proto/stored_data.pb.h"

namespace {

const gallery::WayToScene dungeons("dungeon_guild", [](Gallery& gallery) {
  gallery.JoinGuild();
  gallery.Open("dungeon_guild");
});
const gallery::WayToScene holyBeasts("dungeon_holybeast", [](Gallery& gallery) {
  gallery.JoinGuild();
  gallery.Open("dungeon_holybeast");
});

TEST_F(Gallery, GuildDungeons) {
  JoinGuild();
  // A raid has failed in the first area, and one runs in the second.
  for (const auto& [dungeon, bossId, seconds] : {std::tuple(913, 3909131, -60), std::tuple(922, 3909221, 7000)}) {
    world.Shared().Merge(engine::Format(
        "pmisc.GuildDungeonList {{ list {{ guild_id: 1 guild_dungeon_id: {0} raid_id: 5 last_clear_stage_id: {3} "
        "last_clear_at: '0' last_reset_at: '0' last_update_at: '{1}' raid_end_at: '{2}' }} }}",
        dungeon, engine::ToString(world.UnixNow(), "X"), engine::ToString(world.UnixNow() + seconds, "X"), bossId));
  }
  Open("dungeon_guild");
  Look("list");
  Press("Cell0/button");
  Look("cleared");
  Press("resetButton");
  player.Touch("checkBox");
  Look("reset");
  Press("buttonCancel");
  Press("Cell1/button");
  Look("closed");
  Press("Cell2/lockView/lockObj");
  Look("locked");
  Press("positiveButton");
  Press("back");
  Press("Cell1/button");
  Look("running");
  Press("back");
  for (const char* button : {"Cell0/button", "Cell1/button", "activeButton"}) Press(button);
  player.Wait(3);
  Look("lobby");
}

TEST_F(Gallery, HolyBeasts) {
  JoinGuild();
  Open("dungeon_holybeast");
  Press("Cell0/button");
  Look("tickets");
  Press("buttonToDisplayRewardsDetails");
  Look("rewards");
}

TEST_F(Gallery, HolyBeastLives) {
  JoinGuild();
  world.Shared().Merge(
      engine::Format("pmisc.HolybeastRaidList {{ list {{ raid_id: 5 guild_id: 1 stage_id: 3100023 summary: '{0}' }} }}",
                     engine::ToString(world.UnixNow() + 7000, "X")));
  world.Shared().Merge("pmisc.AngelRaidList { list { raid_id: 5 stage_id: 3100023 } }");
  Open("dungeon_holybeast");
  Look("list");
  Press("Cell1/button");
  Look("area");
  Press("buttonToStart/button");
  player.Wait(3);
  Look("lobby");
}

}  // namespace
