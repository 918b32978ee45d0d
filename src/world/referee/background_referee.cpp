#include "world/referee/background_referee.h"

#include "engine/log.h"
#include "master/master_cache.h"
#include "world/referee/battles.h"
#include "world/referee/referee.h"
#include "world/referee/settlement.h"
#include "world/stage_tries.h"

namespace world {
namespace {

// The home field tells the player of it.
void AddTo(proto::BattleBackgroundReward& all, const proto::BattleClear& clear) {
  all.set_dodo(all.dodo() + clear.monster_slain_dodo());
  for (const auto& [type, rewards] : clear.rewards()) all.mutable_reward_list()->MergeFrom(rewards.ok());
  if (!all.has_before()) *all.mutable_before() = clear.before();
  *all.mutable_after() = clear.after();
}

}  // namespace

bool BackgroundReferee::OnEvent(int32_t actorNr, realtime::EvCode code, const realtime::Content& content) {
  const auto* entry = std::get_if<realtime::Table>(&content);
  if (code != realtime::EvCode::BattleBackgrondStart || !entry) return true;
  try {
    PlayRun(std::stoull(room.State().FindPlayer(actorNr)->userId), *entry);
    room.Raise(code, {}, {actorNr});
  } catch (const Refusal& refusal) {
    engine::LogWarning(std::string("The referee refuses a background run: ") + refusal.what());
    RaiseAppError(room, actorNr, messages::MultiplayErrorCode::System);
  }
  return true;
}

void BackgroundReferee::PlayRun(uint64_t playerId, const realtime::Table& entry) {
  constexpr int32_t kMostBattles = 1000;
  const auto count = EntryValue<int32_t>(entry, "around_num");
  Require(count >= 1 && count <= kMostBattles, "the number of battles is out of range");
  puser::BackgroundBattle run;
  run.set_room_id(room.State().name);
  run.set_status("close");
  run.set_loop_cnt(static_cast<uint32_t>(count));
  const auto stageId = static_cast<uint32_t>(EntryValue<int32_t>(entry, "stage_id"));
  const auto hasTry = [&] {
    bool has = false;
    battles.Edit(playerId,
                 [&](Request& request) { has = HasTry(request, Existing(master::MasterCache::GetStage(stageId))); });
    return has;
  };
  while (run.total() < run.loop_cnt() && hasTry()) {
    const bool isWon = WinsBattle(playerId, stageId);
    run.set_total(run.total() + 1);
    run.set_win(run.win() + (isWon ? 1 : 0));
    if (!isWon && EntryValue<bool>(entry, "is_dead_end")) break;
  }
  battles.Edit(playerId, [&run](Request& request) {
    *request.Data().mutable_background_battle() = run;
    auto& reward = request.Private<proto::BattleBackgroundReward>();
    reward.set_total(reward.total() + run.total());
    reward.set_win(reward.win() + run.win());
  });
}

bool BackgroundReferee::WinsBattle(uint64_t playerId, uint32_t stageId) {
  constexpr float kStepSeconds = 0.25f;
  const auto fight = battles.NewFight(stageId);
  fight->decks.emplace_back(battles.DeckOf(playerId, 1)).playerId = playerId;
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

}  // namespace world
