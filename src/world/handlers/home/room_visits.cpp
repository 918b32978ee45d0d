// Visits to the rooms of others, and likes.

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "engine/random/random.h"
#include "features/home/housing/rules/roriz_constants.h"
#include "master/master_util.h"
#include "proto/common.pb.h"
#include "proto/guild.pb.h"
#include "proto/roriz.pb.h"
#include "world/database.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/home/housing.h"
#include "world/handlers/social/player_summaries.h"
#include "world/people.h"
#include "world/refusal.h"
#include "world/request.h"
#include "world/routes.h"

namespace world {
namespace {

uint32_t MasterIdOf(const proto::StoredData& data, uint64_t equipmentId) {
  const auto piece = data.equipment().list().find(equipmentId);
  return piece == data.equipment().list().end() ? 0 : piece->second.equipment_id();
}

// The three favourites stay in the room, each in their clothes.
void ShowFavorites(const proto::StoredData& data, proto::RorizInfo& info) {
  const auto& player = data.player();
  for (int i = 0; i < info.descriptor()->field_count(); ++i) {
    const auto* const field = info.descriptor()->field(i);
    if (!field->name().starts_with("favorite_equipment_id_")) continue;
    const auto* const worn = player.descriptor()->FindFieldByName(field->name());
    info.GetReflection()->SetUInt32(&info, field, MasterIdOf(data, player.GetReflection()->GetUInt64(player, worn)));
  }
}

auto& LikesReceivedBy(Request& request, uint64_t owner) {
  return *request.RecordsOf(owner).Get<proto::RorizGoodHistoryList>().mutable_receive_player_summary();
}

proto::RorizInfo RoomOf(Request& request, uint64_t owner) {
  const auto& data = request.DataOf(owner);
  const auto summary = SummaryOf(request, owner);
  proto::RorizInfo info;
  info.set_player_id(owner);
  info.set_nickname(summary.nickname());
  info.set_player_title_id(data.player().title_id());
  info.set_job_id(summary.job_id());
  info.set_job_level(summary.job_level());
  info.set_job_exp(data.job().list().at(summary.job_id()).exp());
  info.set_power(summary.power());
  info.set_total_good_count(data.roriz().total_good_count());
  ShowFavorites(data, info);
  const auto& likes = LikesReceivedBy(request, request.PlayerId());
  if (!likes.empty()) info.set_self_last_roriz_received_good_at(likes[0].good_at());

  auto& room = *info.add_roriz_room();
  room.set_room_number(home::RorizConstants::RoomId);
  const auto furniture = data.roriz_furniture_setting().list().find(home::RorizConstants::RoomId);
  Require(furniture != data.roriz_furniture_setting().list().end(), "that player has no room yet");
  *room.mutable_roriz_furniture_setting() = furniture->second;
  for (const auto& [key, area] : data.roriz_item_area().list()) *room.add_roriz_item_area() = area;
  return info;
}

proto::RorizInfo RoomOfPlayer(Request& request) { return RoomOf(request, request.Id("player_id")); }

// Recommends a player who isn't blocked. The tutorial's preset leads to a bot.
proto::RorizInfo RecommendRoom(Request& request) {
  const uint32_t presetId = request.Number("preset_id");
  auto owners = People(request);
  std::erase_if(owners, [&](uint64_t id) {
    return id == request.PlayerId() || request.Data().block().list().contains(id) ||
           (presetId != 0 && !IsBot(request, id)) || request.DataOf(id).roriz_furniture_setting().list().empty();
  });
  Require(!owners.empty(), "nobody has a room");
  const size_t chosen = presetId != 0 ? presetId - 1 : static_cast<size_t>(request.Random().Next(int(owners.size())));
  return RoomOf(request, owners[chosen % owners.size()]);
}

constexpr size_t kKeptLikes = 50;  // more than a player can send in a day

// Later likes have higher ids.
void ForgetOldest(google::protobuf::Map<uint64_t, puser::RorizGoodHistory>& likes) {
  std::vector<uint64_t> ids;
  for (const auto& [id, like] : likes) ids.push_back(id);
  std::ranges::sort(ids, std::greater());
  for (size_t i = kKeptLikes; i < ids.size(); ++i) likes.erase(ids[i]);
}

void LikeRoom(Request& request) {
  const uint64_t owner = request.Id("player_id");
  Require(owner != request.PlayerId(), "the room is the player's own");
  auto& history = *request.Data().mutable_roriz_good_history()->mutable_list();
  uint32_t today = 0;
  for (const auto& [id, like] : history) {
    if (!app::IsSameAppdate(like.good_at(), request.Now())) continue;
    Require(like.good_player_id() != owner, "the room was liked today already");
    ++today;
  }
  Require(today < master::MasterUtil::GetConstantValue<uint32_t>("roriz_good_max_count"), "no like is left today");
  const uint64_t id = request.NewId();
  history[id].set_id(id);
  history[id].set_good_player_id(owner);
  history[id].set_good_at(request.Date());
  ForgetOldest(history);

  auto& room = *request.RecordsOf(owner).Get<proto::StoredData>().mutable_roriz();
  room.set_total_good_count(room.total_good_count() + 1);
  auto& received = LikesReceivedBy(request, owner);
  auto& like = *received.Add();
  like.set_player_id(request.PlayerId());
  like.set_good_at(request.Date());
  const bool feeds = today < master::MasterUtil::GetConstantValue<uint32_t>("roriz_good_recover_max_count");
  like.set_is_recovered(feeds && FeedLight(request, owner));
  std::rotate(received.pointer_begin(), received.pointer_end() - 1, received.pointer_end());  // the latest first
  if (received.size() > static_cast<int>(kKeptLikes)) received.RemoveLast();
}

// As lists show it.
proto::RorizGoodPlayerSummary LikeOf(Request& request, uint64_t playerId, const std::string& date) {
  const auto summary = SummaryOf(request, playerId);
  proto::RorizGoodPlayerSummary like;
  like.set_player_id(playerId);
  like.set_nickname(summary.nickname());
  like.set_comment(summary.comment());
  like.set_job_id(summary.job_id());
  like.set_job_level(summary.job_level());
  like.set_max_job_level(summary.max_job_level());
  like.set_power(summary.power());
  like.set_favorite_equipment_id(summary.favorite_equipment());
  like.set_login_at(summary.login_at());
  like.set_player_title_id(request.DataOf(playerId).player().title_id());
  like.set_good_at(date);
  const auto* const guild = FindGuild(request, summary.guild_id());
  if (!guild) return like;
  like.set_guild_id(guild->guild_id());
  like.set_guild_name(guild->name());
  like.set_guild_member_type(summary.guild_member_type());
  like.set_guild_symbol(guild->symbol());
  like.set_guild_symbol_frame(guild->symbol_frame());
  like.set_guild_symbol_frame_color(guild->symbol_frame_color());
  return like;
}

// Lists likes, without those of players who have deleted their account.
proto::RorizGoodHistoryList ListLikes(Request& request) {
  const auto isOfToday = [&](const auto& like) { return app::IsSameAppdate(like.good_at(), request.Now()); };
  proto::RorizGoodHistoryList list;
  list.set_total_receive_count(request.Data().roriz().total_good_count());
  for (const auto& received : LikesReceivedBy(request, request.PlayerId())) {
    if (isOfToday(received)) list.set_today_receive_count(list.today_receive_count() + 1);
    if (!request.World().database.FindPlayer(received.player_id())) continue;
    auto& shown = *list.add_receive_player_summary();
    shown = LikeOf(request, received.player_id(), received.good_at());
    shown.set_is_recovered(received.is_recovered());
  }
  for (const auto& [id, sent] : request.Data().roriz_good_history().list()) {
    if (isOfToday(sent)) list.set_today_send_count(list.today_send_count() + 1);
    if (request.World().database.FindPlayer(sent.good_player_id()))
      *list.add_send_player_summary() = LikeOf(request, sent.good_player_id(), sent.good_at());
  }
  std::ranges::sort(*list.mutable_send_player_summary(), app::AppDateTime::CompareDescendingUtcHexText,
                    [](const auto& like) -> const std::string& { return like.good_at(); });
  return list;
}

const Routes roomVisitRoutes = {{"/roriz/player/info", RoomOfPlayer},
                                {"/roriz/player/recommend", RecommendRoom},
                                {"/roriz/player/good", LikeRoom},
                                {"/roriz/list/good", ListLikes}};

}  // namespace

}  // namespace world
