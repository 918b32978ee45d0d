#include "features/battle/entry/retry_battle_entry.h"

#include "engine/log.h"
#include "engine/task/waits.h"
#include "features/battle/entry/preload/stage_preloader.h"
#include "features/battle/entry/room/single_battle_entry.h"
#include "master/master_util.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/multiplay_view.h"
#include "realtime/service/realtime_client.h"

namespace battle {
namespace {

using SendResult = DemoBattleEntry::Result;

// An error counts as a failed attempt, because the player can only try again.
engine::Task<SendResult> SendOwnEntry(EntryData data, bool isDemo) {
  try {
    // The client may still be in the room of an earlier battle.
    if (realtime::MultiplayManager::InParty()) co_await AbandonRoom();
    if (isDemo) co_return co_await DemoBattleEntry::Enter(data);
    co_return co_await SingleBattleEntry::Enter(data) ? SendResult::Sent : SendResult::Failed;
  } catch (const std::exception& problem) {
    engine::LogWarning(std::string("The battle can't be entered: ") + problem.what());
    co_return SendResult::Failed;
  }
}

// Only ends by being cancelled.
engine::Task<> KeepTrying(const StagePreloader& preloader, EntryData data, bool isDemo) {
  while (true) {
    rx::SerialDisposable connecting;
    connecting = ShowEntering();
    co_await preloader.Progress().WaitUntilCompleted();
    const auto result = co_await SendOwnEntry(data, isDemo);
    if (result == SendResult::Sent) co_await UntilEntryIsLost();
    co_await AbandonRoom();
    connecting.Clear();
    if (result == SendResult::ServiceFull) co_await engine::Never();  // a dialog restarts the client
    co_await realtime::RealtimeClient::Current().Setup().view->ShowDisconnected(
        realtime::ExternalErrorCode::FailedConnectMultiplay());
  }
}

engine::Task<BattleArgsPtr> EnterUntilAnswered(EntryStage stage, PreloadOptions options) {
  using realtime::MultiplayManager;
  StagePreloader preloader;
  preloader.Preload(stage, options);
  const auto answer = engine::FirstOf(BattleEntryEvent::ObserveEntry());

  rx::SerialDisposable attempts;
  rx::CompositeDisposable errors;
  errors << MultiplayManager::ObserveWillApplicationError().Subscribe([&attempts](const auto&) { attempts.Clear(); });
  errors << MultiplayManager::ObserveApplicationErrorAndLeave().Subscribe(
      [](const auto&) { scene::SoftReset::Exec(); });
  attempts = KeepTrying(preloader, {.stageId = stage.Id()}, !options.withPlayer).Owned();
  co_return co_await answer;
}

}  // namespace

engine::Task<BattleArgsPtr> RetryBattleEntryInteractor::EnterDemo(const pmaster::Stage& stage) {
  const auto constant = [](const char* key) { return master::MasterUtil::GetConstantValue<uint32_t>(key); };
  return EnterUntilAnswered(
      {&stage}, {.withNpc = true,
                 .npcIds = {constant("player_npc_id1"), constant("player_npc_id2"), constant("player_npc_id3")},
                 .npcLevel = constant("player_npc_level"),
                 .withPlayer = false});
}

engine::Task<BattleArgsPtr> RetryBattleEntryInteractor::EnterTutorial(const pmaster::Stage& stage) {
  return EnterUntilAnswered({&stage}, {.withNpc = true});
}

}  // namespace battle
