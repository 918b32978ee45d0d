/*
 * Sends the battle, field and dungeon requests and passes some results on beyond the caller.
 * Cleared stages go through one shared subject, which Clear and ScenarioClear feed and
 * ObserveStageCleared hands out. The field request puts the arena season of its reply into a
 * shared cache. These side effects are attached with Do, so they depend on a reply and not on the
 * sending.
 */
#include "net/api/battle_api.h"

#include "engine/rx/subject.h"
#include "net/api/guild_api.h"
#include "net/cache_latest_api_result.h"
#include "proto/battle_result.pb.h"
#include "proto/field.pb.h"

namespace net {
namespace {

// Created on first use, so it exists whether an observer or a cleared stage comes first. It must
// be returned by reference, as observers and senders have to meet at the same object.
rx::Subject<uint32_t>& StageCleared() {
  static rx::Subject<uint32_t> cleared;
  return cleared;
}

}  // namespace

// Callers get the Observable type, which leaves emitting to Clear and ScenarioClear.
rx::Observable<uint32_t> BattleApi::ObserveStageCleared() { return StageCleared(); }

// The caller knows only the room, so the stage id for the observers is read from the reply.
Call<proto::BattleClear> BattleApi::Clear(std::string_view roomId, bool isDebug) {
  // The server has already granted the rewards; this request returns them.
  return Post("/battle/clear", {{"room_id", roomId}, {"debug_flag", isDebug}})
      .LookingUp()
      .Do([](const ProtoReply& reply) { StageCleared().OnNext(reply.As<proto::BattleClear>()->stage_id()); });
}

Call<proto::Nocontent> BattleApi::Quit(std::string_view roomId) { return Post("/battle/quit", {{"room_id", roomId}}); }

// The reply has no stage id to read, so the argument is passed on instead. It is captured by value
// because the lambda can run after this method has returned.
Call<proto::Nocontent> BattleApi::ScenarioClear(uint32_t stageId) {
  return Post("/battle/scenario/clear", {{"stage_id", stageId}}).Do([stageId](const ProtoReply&) {
    StageCleared().OnNext(stageId);
  });
}

Call<proto::RaidHistoryResponse> BattleApi::RaidHistory() { return Get("/battle/raid/history").Changing(); }
Call<proto::Nocontent> BattleApi::BackgroundQuit() { return Post("/battle/background/quit"); }
Call<proto::Empty> BattleApi::BackgroundAbort() { return Get("/battle/background/abort").Changing(); }

Call<proto::FieldTopResponse> FieldApi::RequestFiledPlayerDetailsAsync(const Request& request) {
  return Post("/field/top", ApiParameter()
                                .AddEach("required_player_id", request.requiredPlayerIds)
                                .Add("player_count", request.playerCount)
                                .Add("order_mission_refresh", TrueOrFalse(request.orderMissionRefresh))
                                .Add("present_box_refresh", TrueOrFalse(request.presentBoxRefresh))
                                .Add("skip_raid_history", TrueOrFalse(request.skipRaidHistory))
                                .Add("is_roriz", TrueOrFalse(request.isRoriz)))
      .With(RequestOption::Quiet)
      .Do([](const ProtoReply& reply) {
        // The season is a part of the reply message and is destroyed with it. Share therefore gets
        // the record that owns it as well as the season itself.
        CacheLatestApiResult<proto::ArenaSeasonResponse>::Instance().Store(
            schema::Share(reply.record, reply.As<proto::FieldTopResponse>()->arena_season()));
      });
}

Call<proto::Nocontent> DungeonApi::ChargeChallengeRights(uint32_t stageId, bool isForAd) {
  return Post("/battle/purchasechallenge", {{"stage_id", stageId}, {"ad_flag", isForAd}});
}

Call<proto::Nocontent> DungeonApi::ChargeRewardAcquireRights(uint32_t areaId) {
  return Post("/battle/hero/charge", {{"area_id", areaId}});
}

Call<proto::BattleSkipResponse> DungeonApi::Skip(uint32_t stageId) {
  return Post("/battle/skip", {{"stage_id", stageId}});
}

Call<proto::BattlePurchaseSkipResponse> DungeonApi::ChargeAndSkipChallengeRights(uint32_t stageId) {
  return Post("/battle/purchaseskip", {{"stage_id", stageId}});
}

Call<proto::HolyBeastInfo> DungeonHolyBeastApi::Top() { return Get("/holybeast/top"); }

// A summon also runs GuildHasChanged on the reply, which Top and Entry don't do.
Call<proto::HolyBeastInfo> DungeonHolyBeastApi::Summon(uint32_t stageId) {
  return Post("/holybeast/summon", {{"stage_id", stageId}}).Do(GuildHasChanged);
}

Call<proto::HolyBeastInfo> DungeonHolyBeastApi::Entry(uint32_t stageId, uint32_t raidId) {
  return Post("/holybeast/entry", {{"stage_id", stageId}, {"raid_id", raidId}}).With(RequestOption::ThrowOnError);
}

Call<proto::RiskDungeonGetRiskResponse> DungeonRiskApi::GetRisk(uint32_t areaId, std::span<const uint64_t> playerIds) {
  return Post("/risk_dungeon/get/risk", ApiParameter{{"area_id", areaId}}.AddEach("player_ids", playerIds));
}

Call<proto::TowerTopResult> DungeonTowerApi::Top() { return Get("/tower/top"); }

// The field is called contents_id, unlike the parameter.
Call<proto::TowerTopResult> DungeonTowerApi::ExtraTop(uint32_t contentId) {
  return Post("/tower/ex/top", {{"contents_id", contentId}});
}

Call<proto::TowerSweepResponse> DungeonTowerApi::Sweep() { return Post("/battle/tower/sweep"); }

Call<proto::Nocontent> DungeonAbyssApi::ExtensionFever(bool isForAd) {
  return Post("/abyss/fever/charge", {{"ad_flag", isForAd}});
}

}  // namespace net
