#include "net/api/gvg_api.h"

#include "net/api/guild_api.h"

namespace net {
namespace {

ProtoHttpClient Enter(const ApiParameter& fields) { return Post("/gvg/practice/entry", fields).Do(GuildHasChanged); }

ApiParameter Fields(uint32_t gvgId, const GvGTrainingApi::Limits& limits) {
  return {
      {"gvg_id", gvgId}, {"power", limits.power}, {"member_limit", limits.members}, {"match_time", limits.matchTime}};
}

}  // namespace

Call<proto::GvgHistoryList> GvGApi::HistoryListAsync(uint32_t battleFieldId) {
  return Get("/gvg/history/list", {{"battle_field_id", battleFieldId}});
}

Call<proto::GvgBattleFieldStatus> GvGApi::FieldStatusAsync(uint32_t battleFieldId) {
  return Get("/gvg/field/status", {{"battle_field_id", battleFieldId}});
}

Call<proto::Nocontent> GvGApi::FieldLeaderResignAsync() { return Post("/gvg/field/leader/resign").Do(GuildHasChanged); }
Call<proto::GvgLeaderRewardEnable> GvGApi::LeaderRewardEnableAsync() { return Get("/gvg/leader/reward/enable"); }
Call<proto::Nocontent> GvGApi::ContinueAsync(uint32_t count) { return Post("/gvg/continue", {{"count", count}}); }
Call<proto::GvgBattleMapData> GvGApi::MapDataAsync(uint32_t mapId) { return Get("/gvg/map/data", {{"map_id", mapId}}); }

Call<proto::GvgBid> GvGApi::BidAsync(uint32_t battleFieldId, uint64_t value) {
  return Post("/gvg/bid", {{"battle_field_id", battleFieldId}, {"value", value}}).Do(GuildHasChanged);
}

Call<proto::GvgBidTop> GvGApi::BidTopAsync(uint32_t battleFieldId) {
  return Get("/gvg/bid/top", {{"battle_field_id", battleFieldId}});
}

Call<proto::GvgBidTopFieldList> GvGApi::BidTopFieldListAsync(uint32_t gvgId) {
  return Get("/gvg/bid/top/field/list", {{"gvg_id", gvgId}});
}

Call<proto::GvgPreBidResult> GvGApi::BidPreAsync(uint32_t battleFieldId) {
  return Get("/gvg/bid/pre", {{"battle_field_id", battleFieldId}});
}

Call<proto::GvgHistoryList> GvGTrainingApi::HistoryListAsync(uint64_t guildId) {
  return Get("/gvg/practice/history/list", {{"guild_id", guildId}});
}

Call<proto::GvgPracticeInfo> GvGTrainingApi::TopAsync(uint32_t gvgId) {
  return Get("/gvg/practice/top", {{"gvg_id", gvgId}});
}

Call<proto::GvgPracticeInfo> GvGTrainingApi::EntryAsync(uint32_t gvgId, const Limits& limits, std::string_view password,
                                                        uint64_t matchGuildId) {
  return Enter(Fields(gvgId, limits).Add("password", password).Add("match_guild_id", matchGuildId));
}

Call<proto::GvgPracticeInfo> GvGTrainingApi::EntryCreateRoomAsync(uint32_t gvgId, const Limits& limits,
                                                                  std::string_view roomName,
                                                                  std::string_view password) {
  return Enter(Fields(gvgId, limits).Add("description", roomName).Add("password", password))
      .With(RequestOption::ThrowOnError);
}

Call<proto::GvgPracticeInfo> GvGTrainingApi::EntryMatchRequestAsync(uint32_t gvgId, std::string_view password,
                                                                    uint64_t matchGuildId) {
  return Enter({{"gvg_id", gvgId}, {"password", password}, {"match_guild_id", matchGuildId}})
      .With(RequestOption::ThrowOnError);
}

Call<proto::GvgPracticeInfo> GvGTrainingApi::EntryRandomMatchAsync(uint32_t gvgId) {
  return Enter({{"gvg_id", gvgId}}).With(RequestOption::ThrowOnError);
}

Call<proto::GvgPracticeInfo> GvGTrainingApi::CancelAsync(uint32_t gvgId) {
  return Get("/gvg/practice/cancel", {{"gvg_id", gvgId}})
      .Changing()
      .With(RequestOption::ThrowOnError)
      .Do(GuildHasChanged);
}

}  // namespace net
