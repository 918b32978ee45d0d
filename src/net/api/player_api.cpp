/*
 * Builds requests about characters, profiles and other players, and maintains the local character
 * list. Replies from ListAsync and CreateProvisionalAsync replace StoredContext's playerList
 * through TakePlayers, and ListAsync also caches the whole reply. LoadAsync drops the cached guild
 * facilities once its reply arrives. DeleteAsync changes the selected player id before it builds
 * its request, which affects later requests too.
 */
#include "net/api/player_api.h"

#include "app/stored_data/stored_context.h"
#include "net/cache_latest_api_result.h"
#include "net/web_config.h"
#include "proto/player.pb.h"

namespace proto {
// A declaration is enough, because LoadAsync only clears the cache of this type and reads no
// member.
class GuildFacilityList;
}

namespace net {
namespace {

// Shares the records of the reply instead of copying them.
template <class T>
void TakePlayers(const ProtoReply& reply) {
  // The reference matters: the lines below change the stored list itself, not a copy.
  auto& players = app::StoredContext::Instance().playerList;
  // The reply replaces the old list rather than extending it, so a reply without players leaves
  // the list empty.
  players.clear();
  // Each entry shares ownership of the reply's record, so one remaining entry keeps the whole
  // reply in memory.
  for (const auto& player : reply.As<T>()->players()) players.push_back(schema::Share(reply.record, player));
}

// Shared by the final registration and direct creation, so both send the same seven fields. A new
// member of CreateParameter reaches the server only once it is added here.
ApiParameter Fields(const PlayerApi::CreateParameter& player) {
  return {{"nickname", player.nickName},    {"gender", player.gender}, {"hair", player.hair},   {"face", player.face},
          {"skin_color", player.skinColor}, {"voice", player.voice},   {"job_id", player.jobId}};
}

}  // namespace

Call<proto::PlayerCreate> PlayerApi::CreateProvisionalAsync() {
  return Post("/player/provisional/registration").Do(TakePlayers<proto::PlayerCreate>);
}

Call<proto::Nocontent> PlayerApi::DefinitiveRegistrationAsync(const CreateParameter& parameter) {
  return Post("/player/definitive/registration", Fields(parameter)).With(RequestOption::ThrowOnError);
}

Call<proto::PlayerCreate> PlayerApi::CreateAsync(const CreateParameter& parameter) {
  return Post("/player/create", Fields(parameter)).With(RequestOption::ThrowOnError);
}

Call<proto::PlayerList> PlayerApi::ListAsync() {
  return Get("/player/list").Do([](const ProtoReply& reply) {
    CacheLatestApiResult<proto::PlayerList>::Instance().Store(reply.As<proto::PlayerList>());
    TakePlayers<proto::PlayerList>(reply);
  });
}

Call<proto::PlayerList> PlayerApi::DeleteAsync(uint64_t playerId) {
  // Runs as soon as the method is called, not when the reply comes. The earlier selection is not
  // restored here.
  ProtoHttpConfig::SetPlayerId(playerId);
  return Post("/player/delete", {{"player_id", playerId}});
}

Call<proto::Nocontent> PlayerApi::LoadAsync() {
  // The handler ignores the reply's content; its arrival alone makes the cached facilities
  // outdated.
  return Get("/player/load").Do([](const ProtoReply&) {
    CacheLatestApiResult<proto::GuildFacilityList>::Instance().Clear();
  });
}

Call<proto::Nocontent> PlayerApi::PlayerSync() { return Get("/player/sync"); }
Call<proto::PlayerRecommendList> PlayerApi::RecommendListAsync() { return Get("/player/recommend/list"); }

Call<proto::PlayerSearchList> PlayerApi::SearchListAsync(std::string_view word) {
  return Post("/player/search/list", {{"word", word}});
}

Call<proto::PlayerDetail> PlayerApi::PlayerDetailAsync(uint64_t playerId) {
  // The id is part of the path, so there is no field for it.
  return Get("/player/detail/" + std::to_string(playerId));
}

Call<proto::PlayerOtherList> PlayerApi::PlayerOtherListAsync(std::span<const uint64_t> playerIds) {
  return Post("/player/other/list", ApiParameter().AddEach("player_id", playerIds));
}

Call<proto::Nocontent> PlayerApi::ChangeNickname(std::string_view nickname) {
  return Post("/player/change/nickname", {{"nickname", nickname}}).With(RequestOption::ThrowOnError);
}

Call<proto::Nocontent> PlayerApi::ChangeComment(std::string_view comment) {
  return Post("/player/change/comment", {{"comment", comment}});
}

Call<proto::Nocontent> PlayerApi::AvatarChange(uint32_t gender, uint32_t hair, uint32_t face, uint32_t skinColor,
                                               uint32_t voice) {
  return Post("/player/change/avatar",
              {{"gender", gender}, {"hair", hair}, {"face", face}, {"skin_color", skinColor}, {"voice", voice}});
}

Call<proto::Nocontent> PlayerApi::ChangeCrystalAsync(uint32_t crystalId) {
  return Post("/player/change/crystal", {{"crystal_id", crystalId}});
}

Call<proto::Nocontent> PlayerApi::ChangeFavoriteAsync(std::span<const Favorite> favorites) {
  ApiParameter fields;
  for (size_t i = 0; i < favorites.size(); ++i) {
    // Field names count from 1 while the span counts from 0. The second favorite (i = 1) yields
    // "equipment_id_2", "equipment_id_2_costume", "equipment_id_2_stylish_head" and
    // "equipment_id_2_stylish_body". Position decides the slot, so leaving out an entry shifts
    // those after it.
    const std::string name = "equipment_id_" + std::to_string(i + 1);
    fields.Add(name, favorites[i].equipmentId)
        .Add(name + "_costume", favorites[i].costume)
        .Add(name + "_stylish_head", favorites[i].stylishHead)
        .Add(name + "_stylish_body", favorites[i].stylishBody);
  }
  return Post("/player/change/favorite", fields);
}

Call<proto::Nocontent> PlayerApi::ExtendInventoryAsync(uint32_t count) {
  return Post("/player/extend/inventory", {{"count", count}});
}

Call<proto::Nocontent> PlayerApi::ExtendCharacterAsync(uint32_t count) {
  return Post("/player/extend/character", {{"count", count}});
}

Call<proto::Nocontent> PlayerApi::ExtendAccessoryAsync(uint32_t count) {
  return Post("/player/extend/accessory", {{"count", count}});
}

}  // namespace net
