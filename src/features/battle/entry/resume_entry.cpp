#include "features/battle/entry/resume_entry.h"

#include "engine/log.h"
#include "engine/task/waits.h"
#include "features/battle/entry/room/battle_room.h"
#include "features/battle/entry/room/entry_party.h"
#include "features/battle/flow/endings/battle_party.h"
#include "features/battle/state/requests/battle_repository.h"
#include "net/api/battle_api.h"
#include "puser/contents.pb.h"
#include "realtime/events/raise_event.h"
#include "realtime/messages/progress_messages.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/party_service.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"

namespace battle {
namespace {

// Returns false if the player has lost their place in the room. Reconnects if the connection breaks meanwhile.
engine::Task<bool> RejoinRoom(std::string roomId) {
  while (true) {
    co_await realtime::PartyService::Prepare(true);
    const auto result = co_await realtime::PartyService::ReJoin(roomId);
    if (result.isSuccess || realtime::RealtimeClient::Current().IsConnected()) co_return result.isSuccess;
  }
}

engine::Task<BattleArgsPtr> QuitBattle(std::string roomId) {
  co_await DespiteRefusal(BattleRepository::Instance().Quit(roomId));
  co_await EntryParty::LeaveUnlessWaitingAsync();
  co_return nullptr;
}

// Never returns, because the client restarts.
engine::Task<BattleArgsPtr> RestartAfterFailedResume() {
  engine::LogWarning("Failed to resume.");
  co_await ui::Inform(app::Term("Multiplay/FailedToResume"));
  scene::SoftReset::Exec();
  co_await engine::Never();
  co_return nullptr;
}

engine::Task<bool> HasRetired() {
  try {
    co_return realtime::MultiplayManager::InParty() && co_await BattleRepository::Instance().Retire();
  } catch (const engine::InvalidOperation&) {
    co_return false;  // the connection was lost
  }
}

engine::Task<BattleArgsPtr> GiveUpBattle() {
  if (!co_await HasRetired()) co_return co_await RestartAfterFailedResume();
  co_await DespiteRefusal(BattleRepository::Instance().PlayerSync());
  co_await BattleParty::TryLeaveAsync();
  co_return nullptr;
}

// The dialog has no other way out than its buttons, so that the player doesn't give up the battle by accident.
engine::Task<bool> WantsToReturn() {
  const auto question = ui::BuildOkCancel(app::Term("Battle/ResumeConfirmation"), {})
                            .SetBackKeyButton(ui::BackKeyButton::Ignore)
                            .BuildOnWindow();
  co_return co_await ui::AnswerOf(question) == ui::BackKeyButton::Positive;
}

engine::Task<BattleArgsPtr> AskToResume(std::string roomId) {
  using realtime::MultiplayManager;
  const auto answer = engine::FirstOf(BattleEntryEvent::ObserveResumeEntry());
  const auto refusal = engine::FirstOf(MultiplayManager::ObserveWillApplicationError());
  const auto refusalSeen = engine::FirstOf(MultiplayManager::ObserveApplicationErrorAndLeave());
  const auto end = engine::FirstOf(realtime::RaiseEvent::ObserveEventWithCode(realtime::EvCode::BattleExit));
  realtime::PlayerProperty::Clear().UnsetBattle().Send();
  if (realtime::RaiseEvent::SendOthers(realtime::EvCode::ResumeEntry)) {
    const auto lost = UntilEntryIsLost();
    co_await engine::Until([&] { return answer.IsDone() || refusal.IsDone() || end.IsDone() || lost.IsDone(); });
  }
  if (answer.IsDone()) {
    EntryParty::CheckResumed();
    co_return answer.Get();
  }
  if (end.IsDone()) {  // the others have finished it while the player was asked
    const auto result = end.Get().Cast<realtime::messages::BattleExitResponse>()->resultType;
    // It is the result of team 0. Only wars have another.
    const bool isWon =
        (result != realtime::messages::BattleResultType::Lose) == (realtime::PlayerProperty::GetMyTeam() == 0);
    co_await AbandonRoom();
    co_await ui::Inform(app::Term(isWon ? "Multiplay/WonMeanwhile" : "Multiplay/ErrorDialogBody1"));
    co_return co_await QuitBattle(roomId);
  }
  if (!refusal.IsDone()) co_return co_await RestartAfterFailedResume();
  co_await refusalSeen;
  co_return co_await QuitBattle(roomId);
}

}  // namespace

engine::Task<BattleArgsPtr> ResumeEntryInteractor::Resume(std::string roomId) {
  RequireNoRoom();
  if (roomId.empty()) throw engine::ArgumentError("Room id is null or empty.", "roomId");
  if (!co_await RejoinRoom(roomId)) co_return co_await QuitBattle(roomId);
  if (co_await WantsToReturn()) co_return co_await AskToResume(roomId);
  co_return co_await GiveUpBattle();
}

engine::Task<> BackgroundQuitInteractor::TryQuitAsync(puser::BackgroundBattle battle) {
  if (battle.status().empty() || battle.status() == "close") co_return;
  if (battle.status() != "abort") engine::LogError("Invalid background status:" + battle.status() + ".");
  if (battle.room_id().empty()) {
    engine::LogError("Background room_id is empty.");
  } else if (co_await RejoinRoom(battle.room_id())) {
    co_await AbandonRoom();
  }
  try {
    co_await net::BattleApi::BackgroundQuit();
  } catch (const engine::Cancelled&) {
    // The player has seen the refusal. The login must continue.
  }
}

}  // namespace battle
