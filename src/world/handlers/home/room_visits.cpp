// Visits to the neighbours of data/world/shared/housing.txt, and likes.

#include "app/clock/game_day.h"
#include "engine/random/random.h"
#include "features/home/housing/rules/roriz_areas.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/housing.h"
#include "pmaster/roriz.pb.h"
#include "proto/roriz.pb.h"
#include "world/refusal.h"
#include "world/request.h"
#include "world/routes.h"

namespace world {
namespace {

const auto& Neighbours(Request& request) {
  return request.Shared<proto::RorizGoodHistoryList>().receive_player_summary();
}

int NeighbourIndex(Request& request, uint64_t playerId) {
  const auto& all = Neighbours(request);
  const auto found = std::ranges::find(all, playerId, &proto::RorizGoodPlayerSummary::player_id);
  Require(found != all.end(), "that player has no room in this world");
  return static_cast<int>(found - all.begin());
}

proto::RorizInfo PresetRoom(uint32_t presetId) {
  const auto& preset = Existing(master::RorizRoomPresetMaster::FindById(presetId));
  proto::RorizInfo info;
  info.set_favorite_equipment_id_1(preset.favorite_equipment_id_1());
  info.set_favorite_equipment_id_2(preset.favorite_equipment_id_2());
  info.set_favorite_equipment_id_3(preset.favorite_equipment_id_3());
  auto& room = *info.add_roriz_room();
  *room.mutable_roriz_furniture_setting() = home::PresetFurnitureSetting(presetId);
  for (const auto* row :
       master::AllWith<&pmaster::RorizRoomPresetArea::group_id>(preset.roriz_room_preset_group_id())) {
    auto& area = *room.add_roriz_item_area();
    area.set_roriz_item_area_id(row->roriz_item_area_id());
    area.set_item_id(row->item_id());
    area.set_roriz_visitor_lineup_id_1(row->roriz_visitor_lineup_id_1());
    area.set_roriz_visitor_lineup_id_2(row->roriz_visitor_lineup_id_2());
    area.set_roriz_visitor_lineup_id_3(row->roriz_visitor_lineup_id_3());
  }
  return info;
}

proto::RorizInfo NeighbourRoom(Request& request, int index) {
  const auto& owner = Neighbours(request)[index];
  proto::RorizInfo info = PresetRoom(static_cast<uint32_t>(index) + 1);
  info.set_player_id(owner.player_id());
  info.set_nickname(owner.nickname());
  info.set_job_id(owner.job_id());
  info.set_job_level(owner.job_level());
  info.set_power(owner.power());
  // Their own stock of likes grows with their level.
  const auto ownLikes = std::ranges::count_if(request.Data().roriz_good_history().list(), [&](const auto& like) {
    return like.second.good_player_id() == owner.player_id();
  });
  info.set_total_good_count(owner.job_level() * 3 + static_cast<uint32_t>(ownLikes));
  return info;
}

proto::RorizInfo RoomOfPlayer(Request& request) {
  return NeighbourRoom(request, NeighbourIndex(request, request.Id("player_id")));
}

proto::RorizInfo RecommendRoom(Request& request) {
  const uint32_t presetId = request.Number("preset_id");
  const int count = Neighbours(request).size();
  return NeighbourRoom(request, presetId != 0 ? static_cast<int>(presetId - 1) % count : request.Random().Next(count));
}

void LikeRoom(Request& request) {
  const uint64_t ownerId = Neighbours(request)[NeighbourIndex(request, request.Id("player_id"))].player_id();
  auto& history = *request.Data().mutable_roriz_good_history()->mutable_list();
  uint32_t today = 0;
  for (const auto& [id, like] : history) {
    if (!app::IsSameAppdate(like.good_at(), request.Now())) continue;
    Require(like.good_player_id() != ownerId, "the room was liked today already");
    ++today;
  }
  Require(today < master::MasterUtil::GetConstantValue<uint32_t>("roriz_good_max_count"), "no like is left today");
  const uint64_t id = request.NewId();
  history[id].set_id(id);
  history[id].set_good_player_id(ownerId);
  history[id].set_good_at(request.Date());
}

proto::RorizGoodHistoryList ListLikes(Request& request) {
  proto::RorizGoodHistoryList list;
  list.set_total_receive_count(request.Data().roriz().total_good_count());
  if (list.total_receive_count() > 0) *list.mutable_receive_player_summary() = Neighbours(request);
  for (const auto& [id, like] : request.Data().roriz_good_history().list()) {
    auto& sent = *list.add_send_player_summary();
    sent = Neighbours(request)[NeighbourIndex(request, like.good_player_id())];
    sent.set_good_at(like.good_at());
    sent.clear_is_recovered();
    if (app::IsSameAppdate(like.good_at(), request.Now())) list.set_today_send_count(list.today_send_count() + 1);
  }
  return list;
}

const Routes roomVisitRoutes = {{"/roriz/player/info", RoomOfPlayer},
                                {"/roriz/player/recommend", RecommendRoom},
                                {"/roriz/player/good", LikeRoom},
                                {"/roriz/list/good", ListLikes}};

}  // namespace

}  // namespace world
