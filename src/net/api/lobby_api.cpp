/*
 * Builds requests about raids, battle players and mercenaries. Most methods only map arguments to
 * an endpoint, with GET for lookups such as lists and POST for actions. RequestPlayerDetailAsync
 * goes further: it awaits the reply of BattleTopAsync and extracts one player from it.
 */
#include "net/api/lobby_api.h"

#include "proto/battle_enter.pb.h"

namespace net {

Call<proto::RaidAvailableResponse> LobbyApi::AvailableRaidId(std::string_view stageId) {
  return Get("/battle/raid/available", {{"stage_id", stageId}});
}

Call<proto::BattleTopResponse> LobbyApi::BattleTopAsync(uint64_t playerId) {
  return Post("/battle/top", {{"player_id", playerId}}).With(RequestOption::Quiet);
}

engine::Task<std::shared_ptr<const proto::FieldPlayerDetail>> LobbyApi::RequestPlayerDetailAsync(uint64_t playerId) {
  const auto reply = co_await BattleTopAsync(playerId).UntilAnswered();
  // This check must precede players(0), which needs at least one element.
  if (reply->players().empty()) throw engine::ArgumentOutOfRange("players");
  // The result shares ownership of the reply instead of copying the player, so the whole reply
  // stays in memory as long as the result is held.
  co_return schema::Share(reply, reply->players(0));
}

Call<proto::Nocontent> MercenaryApi::Register(MercenaryLimit limit) {
  return Post("/mercenary/register", {{"limit", limit}});
}

Call<proto::Nocontent> MercenaryApi::Cancel() { return Post("/mercenary/cancel"); }
Call<proto::Nocontent> MercenaryApi::Reward() { return Post("/mercenary/reward"); }
Call<proto::MercenaryList> MercenaryApi::List() { return Get("/mercenary/list"); }
Call<proto::MercenaryHistory> MercenaryApi::History() { return Get("/mercenary/history"); }

Call<proto::Nocontent> MercenaryApi::Hire(uint64_t mercenaryId, uint32_t time) {
  return Post("/mercenary/hire", {{"mercenary_id", mercenaryId}, {"time", time}});
}

Call<proto::Nocontent> MercenaryApi::Fire(uint64_t mercenaryId) {
  return Post("/mercenary/fire", {{"mercenary_id", mercenaryId}});
}

}  // namespace net
