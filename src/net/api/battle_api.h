// Requests about battles, the home field and the dungeons.

#pragma once

#include <span>

#include "net/call.h"

namespace proto {
class BattleClear;
class BattlePurchaseSkipResponse;
class BattleSkipResponse;
class Empty;
class FieldTopResponse;
class HolyBeastInfo;
class Nocontent;
class RaidHistoryResponse;
class RiskDungeonGetRiskResponse;
class TowerSweepResponse;
class TowerTopResult;
}  // namespace proto

namespace net {

struct BattleApi {
  static Call<proto::BattleClear> Clear(std::string_view roomId, bool isDebug);
  static Call<proto::Nocontent> Quit(std::string_view roomId);
  static Call<proto::Nocontent> ScenarioClear(uint32_t stageId);  // for a stage with a story but no battle
  static Call<proto::RaidHistoryResponse> RaidHistory();
  // Emits each cleared stage before the caller receives the reply.
  static rx::Observable<uint32_t> ObserveStageCleared();

  // ---- The battle that runs in the background.
  static Call<proto::Nocontent> BackgroundQuit();
  static Call<proto::Empty> BackgroundAbort();
};

struct FieldApi {
  struct Request {
    std::span<const uint64_t> requiredPlayerIds = {};
    uint32_t playerCount = 0;
    bool orderMissionRefresh = false;
    bool presentBoxRefresh = false;
    bool skipRaidHistory = false;
    bool isRoriz = false;
  };
  // Keeps the arena season of the reply as the latest one.
  static Call<proto::FieldTopResponse> RequestFiledPlayerDetailsAsync(const Request& request);
};

struct DungeonApi {
  static Call<proto::Nocontent> ChargeChallengeRights(uint32_t stageId, bool isForAd);
  static Call<proto::Nocontent> ChargeRewardAcquireRights(uint32_t areaId);
  static Call<proto::BattleSkipResponse> Skip(uint32_t stageId);
  static Call<proto::BattlePurchaseSkipResponse> ChargeAndSkipChallengeRights(uint32_t stageId);
};

struct DungeonHolyBeastApi {
  static Call<proto::HolyBeastInfo> Top();
  static Call<proto::HolyBeastInfo> Summon(uint32_t stageId);
  static Call<proto::HolyBeastInfo> Entry(uint32_t stageId, uint32_t raidId);  // the caller receives failures
};

struct DungeonRiskApi {
  static Call<proto::RiskDungeonGetRiskResponse> GetRisk(uint32_t areaId, std::span<const uint64_t> playerIds);
};

struct DungeonTowerApi {
  static Call<proto::TowerTopResult> Top();
  static Call<proto::TowerTopResult> ExtraTop(uint32_t contentId);
  static Call<proto::TowerSweepResponse> Sweep();
};

struct DungeonAbyssApi {
  static Call<proto::Nocontent> ExtensionFever(bool isForAd);
};

}  // namespace net
