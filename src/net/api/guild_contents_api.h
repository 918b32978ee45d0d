// What a guild fights together: its dungeons, and the battle against monsters.

#pragma once

#include <span>

#include "net/call.h"

namespace proto {
class GuildDungeonTop;
class GveHistory;
class GveTopResponse;
class Nocontent;
}  // namespace proto

namespace net {

// Every reply tells the state of all dungeons anew; its `error` says what was refused.
struct DungeonGuildApi {
  static Call<proto::GuildDungeonTop> ListAsync();
  static Call<proto::GuildDungeonTop> Open(uint32_t guildDungeonId);
  static Call<proto::GuildDungeonTop> Reset(uint32_t guildDungeonId);
  static Call<proto::GuildDungeonTop> Reset(std::span<const uint32_t> guildDungeonIds);
  // `helps` another guild. Failures reach the caller.
  static Call<proto::GuildDungeonTop> Entry(uint32_t stageId, uint32_t raidId, bool helps);
  static Call<proto::GuildDungeonTop> Retier(uint32_t guildDungeonId);
};

struct GvEApi {
  static Call<proto::GveTopResponse> TopAsync();
  static Call<proto::GveHistory> HistoryAsync();
  static Call<proto::Nocontent> ShowResultAsync();
};

}  // namespace net
