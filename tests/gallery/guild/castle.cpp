#include "app/clock/app_date_time.h"
#include "app/context/guild_context.h"
#include "features/guild/castle/facility/guild_castle_facility_view.h"
#include "gallery/gallery.h"
#include "master/queries/guilds.h"
#include "pmaster/gvg.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"

namespace {

uint32_t PracticeId() {
  const auto practice = master::GvgMaster::FindByType(proto::GvgType::Practice);
  return practice ? practice->id() : 0;
}

TEST_F(Gallery, GuildCastle) {
  JoinGuild();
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

TEST_F(Gallery, GuildHallEvents) {
  JoinGuild();
  Open("guild_joined_top");
  Press("positiveButton");
  auto detail = *app::GuildContext::Instance().GuildDetail();
  const auto soon = [](int minutes) {
    return app::AppDateTime::GetUtcHexText(app::AppDateTime::Now().AddMinutes(minutes));
  };
  detail.set_guild_dungeon_raid_end_at(soon(95));
  detail.set_holybeast_raid_end_at(soon(20));
  detail.set_gvg_leader_field_id(1);
  auto& match = *detail.add_gvg_practice_matching();
  match.set_entry_at(soon(-1));
  match.set_gvg_id(PracticeId());
  app::GuildContext::Instance().Update(std::make_shared<proto::GuildDetail>(detail));
  Look();
}

TEST_F(Gallery, GuildWarehouse) {
  JoinGuild();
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
