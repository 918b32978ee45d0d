#include "world/referee/background_runs.h"

#include <nlohmann/json.hpp>

#include "app/clock/app_date_time.h"
#include "engine/log.h"
#include "master/look_up.h"
#include "pmaster/stage.pb.h"
#include "world/database.h"
#include "world/referee/battles.h"
#include "world/referee/roster.h"
#include "world/referee/settlement.h"
#include "world/refusal.h"
#include "world/stage_tries.h"

namespace world {
namespace {

constexpr int64_t kSecondsPerBattle = 20;
constexpr const char *kRunning = "open", *kAborted = "abort", *kClosed = "close";

int64_t StartOf(const puser::BackgroundBattle& run) {
  return app::AppDateTime::ToUnixTime(app::AppDateTime::ParseDateTime(run.started_at()));
}

bool IsDue(const puser::BackgroundBattle& run, int64_t unixNow) {
  return run.status() == kRunning && StartOf(run) + kSecondsPerBattle * (int64_t{run.total()} + 1) <= unixNow;
}

// The home field tells the player of it.
void AddTo(proto::BattleBackgroundReward& all, const proto::BattleClear& clear) {
  all.set_dodo(all.dodo() + clear.monster_slain_dodo());
  for (const auto& [type, rewards] : clear.rewards()) all.mutable_reward_list()->MergeFrom(rewards.ok());
  if (!all.has_before()) *all.mutable_before() = clear.before();
  *all.mutable_after() = clear.after();
}

bool WinsUnwatchedBattle(Battles& battles, uint64_t playerId, uint32_t stageId) {
  constexpr float kStepSeconds = 0.25f;
  const auto fight = battles.NewFight(stageId);
  fight->decks.emplace_back(battles.DeckOf(playerId, 1, fight->stage)).playerId = playerId;
  ShareSkills(fight->decks);
  while (!fight->IsDefeated(false) || !fight->IsLastWave()) {
    if (fight->IsDefeated(true) || fight->IsTimeUp()) return false;
    if (fight->IsDefeated(false)) fight->NextWave();
    fight->Advance(kStepSeconds);
  }
  battles.Edit(playerId, [&fight](Request& request) {
    AddTo(request.Private<proto::BattleBackgroundReward>(), SettleBattle(request, *fight, true));
  });
  return true;
}

void FightNext(Battles& battles, uint64_t playerId) {
  nlohmann::json order;
  bool hasTry = false;
  battles.Edit(playerId, [&](Request& request) {
    order = nlohmann::json::parse(request.Data().background_battle().summary());
    hasTry = HasTry(request, Existing(master::Find<pmaster::Stage>(order.at("stage"))));
  });
  const bool isWon = hasTry && WinsUnwatchedBattle(battles, playerId, order.at("stage"));
  battles.Edit(playerId, [&](Request& request) {
    auto& run = *request.Data().mutable_background_battle();
    auto& reward = request.Private<proto::BattleBackgroundReward>();
    if (hasTry) {
      run.set_total(run.total() + 1);
      run.set_win(run.win() + isWon);
      reward.set_total(reward.total() + 1);
      reward.set_win(reward.win() + isWon);
    }
    const bool isLost = !isWon && order.at("endsWhenLost").get<bool>();
    if (!hasTry || isLost || run.total() >= run.loop_cnt()) run.set_status(kClosed);
  });
}

}  // namespace

void BeginBackgroundRun(Request& request, const BackgroundOrder& order) {
  constexpr uint32_t kMostBattles = 1000;
  Require(order.count >= 1 && order.count <= kMostBattles, "the number of battles is out of range");
  Existing(master::Find<pmaster::Stage>(order.stageId));
  puser::BackgroundBattle run;
  run.set_room_id(order.room);
  run.set_status(kRunning);
  run.set_loop_cnt(order.count);
  run.set_started_at(request.Date());
  run.set_summary(nlohmann::json{{"stage", order.stageId}, {"endsWhenLost", order.endsWhenLost}}.dump());
  *request.Data().mutable_background_battle() = run;
}

void AbortBackgroundRun(Request& request) {
  auto& run = *request.Data().mutable_background_battle();
  if (run.status() == kRunning) run.set_status(kAborted);
}

proto::BackgroundStatus StatusOfBackgroundRun(Request& request) {
  proto::BackgroundStatus status;
  *status.mutable_reward() = request.Private<proto::BattleBackgroundReward>();
  const auto& run = request.Data().background_battle();
  if (run.status() != kRunning) return status;
  status.set_on_progress(true);
  status.set_start_ts(static_cast<uint64_t>(StartOf(run)));
  status.set_loop_cnt(run.loop_cnt());
  return status;
}

void StepBackgroundRuns(Battles& battles, Database& database) {
  std::vector<uint64_t> due;
  for (auto& [id, player] : database.Players())
    if (IsDue(player.Get<proto::StoredData>().background_battle(), battles.UnixNow())) due.push_back(id);
  for (const uint64_t id : due) {
    try {
      FightNext(battles, id);
    } catch (const std::exception& problem) {
      engine::LogError(std::string("A background run ends early: ") + problem.what());
      battles.Edit(id, [](Request& request) { request.Data().mutable_background_battle()->set_status(kClosed); });
    }
  }
}

}  // namespace world
