#include "net/api/roriz_api.h"

namespace net {

Call<proto::Nocontent> RorizApi::FurnitureSetAsync(uint32_t roomNumber, std::span<const uint32_t> itemIds) {
  return Post("/roriz/furniture/set", ApiParameter{{"room_number", roomNumber}}.AddEach("item_ids", itemIds));
}

Call<proto::Nocontent> RorizApi::ApItemSetAsync(uint32_t roomNumber, uint32_t itemId) {
  return Post("/roriz/apitem/set", {{"room_number", roomNumber}, {"item_id", itemId}});
}

Call<proto::Nocontent> RorizApi::ItemSetAsync(uint32_t roomNumber, uint32_t itemAreaId, uint32_t itemId) {
  return Post("/roriz/item/set",
              {{"room_number", roomNumber}, {"roriz_item_area_id", itemAreaId}, {"item_id", itemId}});
}

Call<proto::Nocontent> RorizApi::ItemExchangeAsync(uint32_t roomNumber, uint32_t itemAreaId1, uint32_t itemAreaId2) {
  return Post(
      "/roriz/item/exchange",
      {{"room_number", roomNumber}, {"roriz_item_area_id_1", itemAreaId1}, {"roriz_item_area_id_2", itemAreaId2}});
}

Call<proto::RorizVisitorRewardReceive> RorizApi::ItemReceiveAsync(uint32_t itemAreaId, uint32_t lineupId) {
  return Post("/roriz/item/receive", {{"roriz_item_area_id", itemAreaId}, {"lineup_id", lineupId}});
}

Call<proto::Nocontent> RorizApi::RewardVisitorPointAsync(uint32_t equipmentId, uint32_t sequence) {
  return Post("/roriz/reward/visitor_point", {{"equipment_id", equipmentId}, {"receive_seq", sequence}});
}

Call<proto::Nocontent> RorizApi::RewardVisitorCountAsync(uint32_t type, uint32_t sequence) {
  return Post("/roriz/reward/visitor_count", {{"receive_type", type}, {"receive_seq", sequence}});
}

Call<proto::RorizGoodHistoryList> RorizApi::ListGoodAsync() { return Get("/roriz/list/good"); }

Call<proto::RorizInfo> RorizApi::PlayerRecommendAsync(uint32_t presetId) {
  return Post("/roriz/player/recommend", {{"preset_id", presetId}});
}

Call<proto::RorizInfo> RorizApi::PlayerInfoAsync(uint64_t playerId) {
  return Post("/roriz/player/info", {{"player_id", playerId}});
}

Call<proto::Nocontent> RorizApi::PlayerGoodAsync(uint64_t playerId) {
  return Post("/roriz/player/good", {{"player_id", playerId}});
}

}  // namespace net
