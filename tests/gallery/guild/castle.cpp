#include "features/guild/castle/facility/guild_castle_facility_view.h"
#include "gallery/gallery.h"

namespace {

constexpr char kLeader[] = "proto.StoredData { guild_info { guild_id: 1 guild_member_role: 1 } }";

TEST_F(Gallery, GuildCastle) {
  world.Player().Merge(kLeader);
  Open("guild_castle");
  Press("buttonFacilityEffectDetails");
  Look("effects");
  Press("closeButton");
  Press("facilities.9/button");
  Look("locked");
  Press("closeButton");
  Press("facilities.3/button");
  Look("capped");
  Press("closeButton");
  Press("facilities.4/button");
  Look("facility");
  Press("buttonLvUp");
  Press("positiveButton");
  Look("building");
  Press("facilities.4/button");
  Look("construction");
  Press("buttonLvUpShortcut");
  Look("rush");
  Press("maxButton");
  Press("buttonOk");
  Press("positiveButton");
  Look("grown");
}

TEST_F(Gallery, GuildCastleNewLevel) {
  Show<guild::GuildCastleFacilityView>(
      R"({ "@at": "MiddleCenter", "@width": 340, "rootLock": { "@active": false }, "lvupDoneEffect": { "@active": true } })");
  Look();
}

TEST_F(Gallery, GuildWarehouse) {
  world.Player().Merge(kLeader);
  Open("guild_warehouse");
  Press("Cell3/iconObj/detailButton");
  Press("Cell1/button");
  Press("Cell2/button");
  Look("hand out");
  Press("closeButton");
  Press("buttonSort");
  Look("sort");
  Press("closeButton");
  Press("In and out/buttonTab");
  Look("history");
}

}  // namespace
