/*
 * Runs an entry from a menu as one cancellable attempt. A subclass passes a sending step to
 * Request, and Attempt awaits it and then waits for the answer, which arrives through the
 * subscriptions made in the constructor. An answer or a server error cancels the attempt, while an
 * attempt that reaches its end reports a failure. `isWaiting` tells the destructor whether an
 * entry was cut short. A valid stage must be selected before a request.
 */
#include "features/battle/entry/battle_entry_interactor.h"

#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "features/battle/entry/room/entry_party.h"
#include "features/battle/entry/room/multi_battle_entry.h"
#include "features/battle/entry/room/single_battle_entry.h"
#include "features/battle/flow/endings/battle_party.h"
#include "master/look_up.h"
#include "pmaster/job.pb.h"
#include "proto/stored_data.pb.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/realtime_client.h"
#include "ui/messages/general_message.h"

namespace battle {
namespace {

uint32_t RoleOfCurrentJob() {
  return master::Find<pmaster::Job>(app::CurrentJob(app::StoredContext::Instance())->job_id())->role_id();
}

}  // namespace

BattleEntryInteractor::BattleEntryInteractor(EntryPresenterPtr shown, Room room, bool preloadsNpcs)
    : presenter(std::move(shown)), room(room), preloadsNpcs(preloadsNpcs) {
  using realtime::MultiplayManager;
  const auto answers = BattleEntryEvent::ObserveEntry().Merge(BattleEntryEvent::ObserveIntrudeEntry());
  // The attempt is stopped first, or it could still run to its failure branch. With `isWaiting`
  // reset, the destructor also leaves the room alone if the presenter's reaction destroys this
  // object.
  subscriptions << answers.Subscribe([this](const BattleArgsPtr& args) {
    StopWaiting();
    entered.OnNext(args);
    presenter->Succeed(args);
  });
  subscriptions << MultiplayManager::ObserveWillApplicationError().Subscribe([this](const auto&) {
    StopWaiting();
    failed.OnNext({});
    presenter->WillError();
  });
  // AsUnit drops the error's value, which gives both branches the same stream type.
  const auto errorSeen = room == Room::Party ? MultiplayManager::ObserveApplicationError()
                                             : MultiplayManager::ObserveApplicationErrorAndLeave().AsUnit();
  subscriptions << errorSeen.Subscribe([this](rx::Unit) { presenter->Error(); });
}

// Leaves the room if the menu closes during the entry, or the player could enter no other room.
BattleEntryInteractor::~BattleEntryInteractor() {
  // Must be read before StopWaiting resets it.
  const bool isInterrupted = isWaiting;
  StopWaiting();
  // A destructor can't await, so the leaving runs on by itself.
  if (isInterrupted && room == Room::Own) AbandonRoom().Forget();
}

void BattleEntryInteractor::StopWaiting() {
  isWaiting = false;
  attempt.Clear();
}

// Selecting the same stage again doesn't restart the preloading. An invalid stage is stored too,
// which makes Request do nothing.
void BattleEntryInteractor::SelectStage(const EntryStage& selected) {
  if (std::exchange(stage, selected) == selected) return;
  if (stage.IsValid()) preloader.Preload(stage, {.withNpc = preloadsNpcs});
}

// Returns without telling the presenter if no valid stage is selected. Otherwise a former attempt
// is cancelled before the new one takes its place.
void BattleEntryInteractor::Request(Send send) {
  if (!stage.IsValid()) return;
  StopWaiting();
  presenter->Start();
  isWaiting = true;
  attempt = Attempt(std::move(send)).Owned();
}

// The server's answer cancels this task. If it runs to its end, the entry has failed.
engine::Task<> BattleEntryInteractor::Attempt(Send send) {
  try {
    // If nothing was sent, there is no answer to wait for and the failure below follows at once.
    if (co_await send()) co_await UntilEntryIsLost();
  } catch (const engine::Cancelled&) {
    // The player has seen the dialog of a refused request. The input is unlocked below in any case.
  } catch (const std::exception& problem) {
    engine::LogError(std::string("The battle can't be entered: ") + problem.what());
  }
  // `isWaiting` stays true while the room is being left. If the menu closes during this wait, the
  // destructor starts the leaving anew.
  if (room == Room::Own) co_await AbandonRoom();
  // Reset before the notifications, because they may destroy this object.
  isWaiting = false;
  failed.OnNext({});
  presenter->Fail();
}

PvESingleBattleEntryInteractor::PvESingleBattleEntryInteractor(EntryPresenterPtr presenter, bool canIntrude)
    : BattleEntryInteractor(std::move(presenter), Room::Own, /*preloadsNpcs=*/true), canIntrude(canIntrude) {
  RunOn(BattleEntryEvent::ObserveBackgrondStart(), [this] { return Restart(); });
}

void PvESingleBattleEntryInteractor::Start() {
  Request([this] { return Enter(false); });
}

void PvESingleBattleEntryInteractor::Intrude() {
  Request([this] { return Enter(true); });
}

// Sends without waiting for the preloading. Restart makes up for that before it resets the scene.
void PvESingleBattleEntryInteractor::StartInBackground(const BackgroundEntryOption& option) {
  const EntryData data{.stageId = stage.Id(), .backgroundEntryOption = option};
  Request([data] { return SingleBattleEntry::Enter(data, SingleBattleEntry::Kind::Background); });
}

// Waits for the preloading, because a restart would report unfinished figures as missing.
engine::Task<> PvESingleBattleEntryInteractor::Restart() {
  // Ends the attempt first, so that it can't report a failure while the preloading still runs.
  StopWaiting();
  co_await WaitForPreload();
  scene::SoftReset::Exec();
}

// An intrusion falls back to an ordinary entry with the same data. If no battle can be joined but
// the entry is sent, the player gets a notice and the result is true. If neither works, the result
// is false and Attempt shows the failure.
engine::Task<bool> PvESingleBattleEntryInteractor::Enter(bool intrudes) {
  co_await WaitForPreload();
  const EntryData data{stage.Id(), canIntrude, RoleOfCurrentJob()};
  if (intrudes && co_await RandomIntrudeBattleEntry::Enter(data)) co_return true;
  const bool isSent = co_await SingleBattleEntry::Enter(data);
  if (isSent && intrudes) ui::GeneralMessage::Instance().PostNoticeDialog(app::Term("Battle/NobodyToJoin"));
  co_return isSent;
}

ArenaBattleEntryInteractor::ArenaBattleEntryInteractor(EntryPresenterPtr presenter)
    : BattleEntryInteractor(std::move(presenter), Room::Own) {}

void ArenaBattleEntryInteractor::Start(const ArenaOpponentPlayer& opponent) {
  Request([this, opponent] { return Enter(opponent); });
}

// Takes the opponent by value, so the coroutine keeps its own copy across the waits. Id 0 means
// unset, and the exception for it ends in Attempt as a logged, failed entry.
engine::Task<bool> ArenaBattleEntryInteractor::Enter(ArenaOpponentPlayer opponent) {
  co_await WaitForPreload();
  if (opponent.id == 0) throw engine::InvalidOperation("Opponent player id has not been set.");
  co_return co_await SingleBattleEntry::Enter({.stageId = stage.Id(), .opponent = opponent});
}

RaidBattleEntryInteractor::RaidBattleEntryInteractor(EntryPresenterPtr presenter)
    : BattleEntryInteractor(std::move(presenter), Room::Own) {
  // Uses the streams rather than the presenter, since they emit while this object surely still
  // exists.
  subscriptions << ObserveEntered().Subscribe([this](const BattleArgsPtr& args) { FollowWithParty(*args); });
  subscriptions << ObserveFailed().Subscribe([this](rx::Unit) { newParty.Dispose(); });
}

void RaidBattleEntryInteractor::Start() {
  Request([this] { return Enter(); });
}

// Calls of the party service continue after the menu has closed.
void RaidBattleEntryInteractor::FollowWithParty(const scene::BattleSceneArgs& battle) {
  // Gives up the guard without running it, so the party room stays when this object is destroyed.
  rx::Disposable(std::move(newParty)).Forget();
  if (battle.player.isMidwayJoin)
    EntryParty::JoinAsync(battle.response->partyId).Forget();
  else
    EntryParty::ChangeBattleStatusAsync(*battle.response).Forget();
}

// Tries to join a raid first and creates a party only if that fails. Without a party the entry
// counts as not sent.
engine::Task<bool> RaidBattleEntryInteractor::Enter() {
  co_await WaitForPreload();
  EntryData data{stage.Id(), true, RoleOfCurrentJob()};
  if (co_await RandomIntrudeBattleEntry::Enter(data)) co_return true;
  const auto party = co_await EntryParty::CreateForRaidAsync();
  if (!party) co_return false;
  // Set before the request goes out, so that a failure or the closing of the menu during it leaves
  // the party room again.
  newParty = rx::Guard([] { BattleParty::TryLeaveAsync().Forget(); });
  data.multiEntryOption = *party;
  co_return co_await SingleBattleEntry::Enter(data, SingleBattleEntry::Kind::Raid);
}

MultiBattleEntryInteractor::MultiBattleEntryInteractor(EntryPresenterPtr presenter, const MultiBattleEntry& entry)
    : BattleEntryInteractor(std::move(presenter), Room::Party), entry(entry) {}

void MultiBattleEntryInteractor::Start(const MultiEntryOption& option) {
  const EntryData data{.stageId = stage.Id(), .multiEntryOption = option};
  // `data` is copied into the closure, but `entry` is reached through `this` and must outlive this
  // object. Finished turns the immediate result into the task that Request expects.
  Request([this, data] { return engine::Finished(entry.Enter(data)); });
}

}  // namespace battle
