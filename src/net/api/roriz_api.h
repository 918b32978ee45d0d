// The player's room, and visits to other players' rooms.

#pragma once

#include <span>

#include "net/call.h"

namespace proto {
class Nocontent;
class RorizGoodHistoryList;
class RorizInfo;
class RorizVisitorRewardReceive;
}  // namespace proto

namespace net {

struct RorizApi {
  // ---- Furniture.
  static Call<proto::Nocontent> FurnitureSetAsync(uint32_t roomNumber, std::span<const uint32_t> itemIds);
  static Call<proto::Nocontent> ApItemSetAsync(uint32_t roomNumber, uint32_t itemId);
  static Call<proto::Nocontent> ItemSetAsync(uint32_t roomNumber, uint32_t itemAreaId, uint32_t itemId);
  static Call<proto::Nocontent> ItemExchangeAsync(uint32_t roomNumber, uint32_t itemAreaId1, uint32_t itemAreaId2);

  // ---- Visitors and their gifts.
  static Call<proto::RorizVisitorRewardReceive> ItemReceiveAsync(uint32_t itemAreaId, uint32_t lineupId);
  static Call<proto::Nocontent> RewardVisitorPointAsync(uint32_t equipmentId, uint32_t sequence);
  static Call<proto::Nocontent> RewardVisitorCountAsync(uint32_t type, uint32_t sequence);
  static Call<proto::RorizGoodHistoryList> ListGoodAsync();

  // ---- Visits: to a room that the server recommends, or to a given player's.
  static Call<proto::RorizInfo> PlayerRecommendAsync(uint32_t presetId);
  static Call<proto::RorizInfo> PlayerInfoAsync(uint64_t playerId);
  static Call<proto::Nocontent> PlayerGoodAsync(uint64_t playerId);
};

}  // namespace net
