// Battles that a guild fights together: guild dungeons, and the battle against monsters.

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

// Every reply contains the state of all guild dungeons; its `error` contains a refusal.
struct DungeonGuildApi {
  static Call<proto::GuildDungeonTop> ListAsync();
  static Call<proto::GuildDungeonTop> Open(uint32_t guildDungeonId);
  static Call<proto::GuildDungeonTop> Reset(uint32_t guildDungeonId);
  static Call<proto::GuildDungeonTop> Reset(std::span<const uint32_t> guildDungeonIds);
  // With `helps` the player supports another guild. The caller receives failures.
  static Call<proto::GuildDungeonTop> Entry(uint32_t stageId, uint32_t raidId, bool helps);
  static Call<proto::GuildDungeonTop> Retier(uint32_t guildDungeonId);
};

struct GvEApi {
  static Call<proto::GveTopResponse> TopAsync();
  static Call<proto::GveHistory> HistoryAsync();
  static Call<proto::Nocontent> ShowResultAsync();
};

}  // namespace net
