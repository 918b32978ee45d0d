#include "world/referee/background_runs.h"

#include <algorithm>
#include <chrono>
#include <nlohmann/json.hpp>

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "world/database.h"
#include "world/people.h"
#include "world/periods.h"
#include "world/referee/battles.h"
#include "world/referee/event_monsters.h"
#include "world/referee/helpers.h"
#include "world/referee/roster.h"
#include "world/referee/settlement.h"
#include "world/refusal.h"
#include "world/stage_tries.h"

namespace world {
namespace {

constexpr int64_t kSecondsPerBattle = 60;        // about the length of a watched battle
constexpr int64_t kSecondsPerBattleBefore = 20;  // in runs that were saved without the length of their battles
constexpr const char *kRunning = "open", *kAborted = "abort", *kClosed = "close";

int64_t StartOf(const puser::BackgroundBattle& run) {
  return app::AppDateTime::ToUnixTime(app::AppDateTime::ParseDateTime(run.started_at()));
}

int64_t SecondsPerBattleOf(const puser::BackgroundBattle& run) {
  const auto order = nlohmann::json::parse(run.summary(), nullptr, /*allow_exceptions=*/false);
  return order.is_object() ? order.value("seconds", kSecondsPerBattleBefore) : kSecondsPerBattleBefore;
}

int64_t NextBattleOf(const puser::BackgroundBattle& run) {
  return StartOf(run) + SecondsPerBattleOf(run) * (int64_t{run.total()} + 1);
}

// Other contents need an opponent, a raid or a war.
bool IsForBackgroundRuns(const pmaster::Stage& stage) {
  using Type = proto::ContentsType;
  constexpr Type::Enum kOthers[] = {Type::Arena, Type::Fortress,  Type::Demo,        Type::Gods,
                                    Type::Gods2, Type::HolyBeast, Type::GuildDungeon};
  return std::ranges::count(kOthers, master::GetContentType(stage)) == 0;
}

// Adds up the rewards, which the home field shows.
void AddTo(proto::BattleBackgroundReward& all, const proto::BattleClear& clear) {
  all.set_dodo(all.dodo() + clear.monster_slain_dodo() + clear.treasure_clear_dodo() +
               clear.treasure_additional_dodo());
  for (const auto& [type, rewards] : clear.rewards()) all.mutable_reward_list()->MergeFrom(rewards.ok());
  if (!all.has_before()) *all.mutable_before() = clear.before();
  *all.mutable_after() = clear.after();
}

// Whether the storage has room for equipment. Items without room go to the present box.
bool HasStorage(const proto::StoredData& player) {
  const auto stored = ToStoredContext(player);
  const items::LightweightInventory inventory(stored);
  return !inventory.Character().IsMax() && !inventory.Accessory().IsMax();
}

// Returns whether it is won.
bool FightToTheEnd(Fight& fight) {
  constexpr float kStepSeconds = 0.25f;
  while (!fight.IsDefeated(false) || !fight.IsLastWave()) {
    if (fight.IsDefeated(true) || fight.IsTimeUp()) return false;
    if (fight.IsDefeated(false)) fight.NextWave();
    fight.Advance(kStepSeconds);
  }
  return true;
}

void FightNext(Battles& battles, uint64_t playerId) {
  nlohmann::json order;
  bool hasTry = false;
  battles.Edit(playerId, [&](Request& request) {
    order = nlohmann::json::parse(request.DataOf(playerId).background_battle().summary());
    hasTry = HasTry(request, Existing(master::Find<pmaster::Stage>(order.at("stage"))));
  });
  const auto& stage = Existing(master::Find<pmaster::Stage>(order.at("stage")));
  const auto now = app::AppDateTime::FromUnixTime(battles.UnixNow());
  const auto fight = battles.NewFight(stage.id(), WavesWithEventMonsters(stage, now));
  fight->payRate = master::MasterUtil::GetConstantValue<double>("background_battle_pay_rate", 1);
  fight->decks.emplace_back(battles.DeckOf(playerId, 1, fight->stage)).playerId = playerId;
  AddStageNpcs(*fight);
  AddMercenaries(*fight, battles);
  ShareSkills(fight->decks);
  const bool isWon = hasTry && FightToTheEnd(*fight);
  battles.Edit(playerId, [&](Request& request) {
    auto& run = *request.Data().mutable_background_battle();
    auto& reward = request.Private<proto::BattleBackgroundReward>();
    if (isWon) AddTo(reward, SettleBattle(request, *fight, true));
    if (hasTry) {
      run.set_total(run.total() + 1);
      run.set_win(run.win() + isWon);
      reward.set_total(reward.total() + 1);
      reward.set_win(reward.win() + isWon);
    }
    const bool isLost = !isWon && order.at("endsWhenLost").get<bool>();
    if (!hasTry || isLost || run.total() >= run.loop_cnt() || !HasStorage(request.Data())) run.set_status(kClosed);
  });
}

// Corrects a start that was noted while the machine's clock was ahead: the next battle takes its full time at most.
void LimitWait(Battles& battles, Database& database, uint64_t playerId) {
  const auto& run = database.FindPlayer(playerId)->Read<proto::StoredData>().background_battle();
  if (run.status() != kRunning || NextBattleOf(run) <= battles.UnixNow() + SecondsPerBattleOf(run)) return;
  battles.Edit(playerId, [](Request& request) {
    auto& late = *request.Data().mutable_background_battle();
    LimitDate(request, *late.mutable_started_at(), -SecondsPerBattleOf(late) * late.total());
  });
}

// The time of the player's next battle, if that time has passed.
std::optional<int64_t> FindDue(Database& database, uint64_t playerId, int64_t unixNow) {
  auto* const player = database.FindPlayer(playerId);
  if (!player) return std::nullopt;
  const auto& run = player->Read<proto::StoredData>().background_battle();
  if (run.status() != kRunning || NextBattleOf(run) > unixNow) return std::nullopt;
  return NextBattleOf(run);
}

// Returns whether a battle was due.
bool FightDue(Battles& battles, Database& database, uint64_t playerId) {
  const auto due = FindDue(database, playerId, battles.UnixNow());
  if (!due) return false;
  try {
    battles.At(*due, [&] { FightNext(battles, playerId); });
  } catch (const std::exception& problem) {
    engine::LogError(std::string("A background run ends early: ") + problem.what());
    battles.Edit(playerId, [](Request& request) { request.Data().mutable_background_battle()->set_status(kClosed); });
  }
  return true;
}

}  // namespace

void BeginBackgroundRun(Request& request, const BackgroundOrder& order) {
  constexpr uint32_t kMostBattles = 1000;
  Require(order.count >= 1 && order.count <= kMostBattles, "the number of battles is out of range");
  const auto& stage = Existing(master::Find<pmaster::Stage>(order.stageId));
  RequireReached(request, stage);
  Require(IsForBackgroundRuns(stage), "the stage isn't fought in the background");
  puser::BackgroundBattle run;
  run.set_room_id(order.room);
  run.set_status(kRunning);
  run.set_loop_cnt(order.count);
  run.set_started_at(request.Date());
  run.set_summary(
      nlohmann::json{{"stage", order.stageId}, {"endsWhenLost", order.endsWhenLost}, {"seconds", kSecondsPerBattle}}
          .dump());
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

bool IsBattleDue(Database& database, uint64_t playerId, int64_t unixNow) {
  return FindDue(database, playerId, unixNow).has_value();
}

void FightBackgroundRuns(Battles& battles, Database& database) {
  using Clock = std::chrono::steady_clock;
  constexpr auto kShareOfAStep = std::chrono::milliseconds(100);
  const auto end = Clock::now() + kShareOfAStep;
  std::vector<uint64_t> players;
  for (const auto& [id, player] : database.Players()) players.push_back(id);
  for (const uint64_t id : players) LimitWait(battles, database, id);
  // One battle for each player in turn, so that no player waits for all battles of another.
  do {
    std::erase_if(players, [&](uint64_t id) { return !FightDue(battles, database, id); });
  } while (!players.empty() && Clock::now() < end);
}

}  // namespace world
