// The lobby in which parties gather, and the market for mercenaries.

#pragma once

#include "net/call.h"

namespace proto {
class BattleTopResponse;
class FieldPlayerDetail;
class MercenaryHistory;
class MercenaryList;
class Nocontent;
class RaidAvailableResponse;
}  // namespace proto

namespace net {

struct LobbyApi {
  static Call<proto::RaidAvailableResponse> AvailableRaidId(std::string_view stageId);
  static Call<proto::BattleTopResponse> BattleTopAsync(uint64_t playerId);
  // Returns the player from such a reply. Throws ArgumentOutOfRange if the server doesn't know that player.
  static engine::Task<std::shared_ptr<const proto::FieldPlayerDetail>> RequestPlayerDetailAsync(uint64_t playerId);
};

// The players who may hire the player's deck as a mercenary.
enum class MercenaryLimit { Someone, FriendOnly, GuildMemberOnly, FriendAndGuild };

struct MercenaryApi {
  // Also changes the limit of a deck that is already for hire.
  static Call<proto::Nocontent> Register(MercenaryLimit limit);
  static Call<proto::Nocontent> Cancel();
  static Call<proto::Nocontent> Reward();

  static Call<proto::MercenaryList> List();
  static Call<proto::MercenaryHistory> History();
  static Call<proto::Nocontent> Hire(uint64_t mercenaryId, uint32_t time);
  static Call<proto::Nocontent> Fire(uint64_t mercenaryId);
};

}  // namespace net
