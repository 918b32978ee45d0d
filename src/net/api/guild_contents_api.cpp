#include "net/api/guild_contents_api.h"

#include "net/api/guild_api.h"

namespace net {

Call<proto::GuildDungeonTop> DungeonGuildApi::ListAsync() { return Post("/guild/dungeon/top").LookingUp(); }

Call<proto::GuildDungeonTop> DungeonGuildApi::Open(uint32_t guildDungeonId) {
  return Post("/guild/dungeon/open", {{"guild_dungeon_id", guildDungeonId}}).Do(GuildHasChanged);
}

Call<proto::GuildDungeonTop> DungeonGuildApi::Reset(uint32_t guildDungeonId) {
  return Post("/guild/dungeon/reset", {{"guild_dungeon_id", guildDungeonId}}).Do(GuildHasChanged);
}

Call<proto::GuildDungeonTop> DungeonGuildApi::Reset(std::span<const uint32_t> guildDungeonIds) {
  return Post("/guild/dungeon/reset/multiple", ApiParameter().AddEach("guild_dungeon_id_list", guildDungeonIds))
      .Do(GuildHasChanged);
}

Call<proto::GuildDungeonTop> DungeonGuildApi::Entry(uint32_t stageId, uint32_t raidId, bool helps) {
  return Post("/guild/dungeon/entry", {{"stage_id", stageId}, {"raid_id", raidId}, {"help_flag", helps}})
      .With({.indicatorMask = app::ConnectIndicatorMask::None, .isThrowOnError = true});
}

Call<proto::GuildDungeonTop> DungeonGuildApi::Retier(uint32_t guildDungeonId) {
  return Post("/guild/dungeon/retire", {{"guild_dungeon_id", guildDungeonId}}).Do(GuildHasChanged);
}

Call<proto::GveTopResponse> GvEApi::TopAsync() { return Post("/gve/top").LookingUp().With(RequestOption::Quiet); }
Call<proto::GveHistory> GvEApi::HistoryAsync() { return Post("/gve/history"); }
Call<proto::Nocontent> GvEApi::ShowResultAsync() { return Post("/gve/showresult"); }

}  // namespace net
