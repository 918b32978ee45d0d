/*
 * Takes a player through standby, request and answer of a guild war battle. Standby publishes the
 * player's team and readiness, enters the room and, for an entry with several players, waits until
 * the required ones are ready. Enter or Intrude then raises the request, and the subscriptions
 * from the constructor pass the answer or a server error to the presenter. The tracker records how
 * far the attempt came. `isReleased` makes answers count for nothing between ReleaseStandby and
 * the next standby.
 */
#include "features/battle/entry/gvg/gvg_battle_entry.h"

#include <algorithm>
#include <set>

#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "features/battle/entry/room/battle_room.h"
#include "realtime/events/raise_event.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/party_service.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"

namespace battle {
namespace {

using engine::EnumName;
using engine::Format;
using realtime::MultiplayManager;
using realtime::PartyService;
using realtime::PlayerProperty;
using realtime::messages::GvgBattleType;

void RequireArgument(bool holds, const std::string& otherwise) {
  if (!holds) throw engine::ArgumentError(otherwise, "request");
}

const realtime::Room& CurrentRoom() {
  const auto* room = realtime::RealtimeClient::Current().CurrentRoom();
  if (!room) throw engine::InvalidOperation("Is not in party(multiplay room).");
  return *room;
}

// Withdraws what BecomeReady published, so that the others no longer count this player as ready.
void Unready() { PlayerProperty::Clear().UnsetBattle().UnsetTeam().Send(); }

bool IsSoloBattle(GvgBattleType type) { return type == GvgBattleType::PvE || type == GvgBattleType::PvM_Neutral; }

// Turns a failed preparation into a failed room result, so callers handle a single kind of
// failure. The callers await this at once, which keeps the locals that their closures capture by
// reference alive.
engine::Task<realtime::RoomResult> EnterRoom(std::function<engine::Task<realtime::RoomResult>()> request) {
  if (!co_await PartyService::Prepare(false)) co_return realtime::RoomResult::Fail({});
  co_return co_await request();
}

// The code is compared only if the result is a failure.
bool HasFailedFor(realtime::RoomError reason, const realtime::RoomResult& result) {
  return !result.isSuccess && static_cast<realtime::RoomError>(result.codeAndMsg.code) == reason;
}

bool IsStillClosed(const realtime::RoomResult& result) {
  using enum realtime::RoomError;
  return HasFailedFor(NotFound, result) || HasFailedFor(Closed, result);
}

// The room opens to the others once its battle has begun, for which a starter with a slow line needs a while.
engine::Task<realtime::RoomResult> JoinOnceOpen(std::string roomId) {
  constexpr double kPatience = 10, kPause = 0.5;  // seconds
  const auto& time = engine::FrameLoop::Current().Time();
  // Counted from before the first try, in unscaled time. The limit is checked before the pause, so
  // the last try can start after it: a refusal at 9.8 seconds still leads to one at about 10.3.
  // Errors other than NotFound and Closed end the loop at once.
  const double end = time.unscaled + kPatience;
  auto result = co_await PartyService::Join(roomId);
  while (IsStillClosed(result) && time.unscaled <= end) {
    co_await engine::Seconds(kPause);
    result = co_await PartyService::Join(roomId);
  }
  co_return result;
}

// Keeps the order of the room's player list. The user ids must be decimal numbers, because
// std::stoull throws on other text.
std::vector<uint64_t> ReadyPlayerIds() {
  std::vector<uint64_t> ids;
  for (const auto& player : CurrentRoom().players) {
    if (PlayerProperty::GetBattleState(player.properties) == realtime::BattleState::ReadyInLobby) {
      ids.push_back(std::stoull(player.userId));
    }
  }
  return ids;
}

// Too few ready players are normal and give a silent false. Without required ids the count alone
// decides. With count 2 and ids 7 and 9, ready players 7 and 8 are logged as an error and the wait
// goes on, while 7, 8 and 9 pass.
bool AreRequiredPlayersAmong(const std::vector<uint64_t>& ready, GvgBattleType type, const GvgEntryOption& option) {
  if (std::ssize(ready) < option.requiredPlayerCount) return false;
  const auto required = option.requiredPlayerIds.value_or(std::vector<uint64_t>());
  if (std::ranges::all_of(required, [&ready](uint64_t id) { return std::ranges::count(ready, id) > 0; })) return true;
  engine::LogError(
      Format("Become complete required player count. There are no required player ids. type:{0}, count:{1}, ids:({2}), "
             "players:({3}).",
             EnumName(type), option.requiredPlayerCount, JoinedIds(required), JoinedIds(ready)));
  return false;
}

// Returns false if the client loses the room.
engine::Task<bool> WaitForRequiredPlayers(GvgBattleType type, GvgEntryOption option) {
  while (MultiplayManager::InParty()) {
    const auto ready = ReadyPlayerIds();
    if (AreRequiredPlayersAmong(ready, type, option)) co_return true;
    // Wakes only when the ready players change or the party is gone, so the error above is logged
    // once per change and not at every check. InParty is asked first, because ReadyPlayerIds
    // throws without a room.
    co_await engine::Until([&ready] { return !MultiplayManager::InParty() || ReadyPlayerIds() != ready; });
  }
  co_return false;
}

// Checks the request against the room as it is now. Only teams 0 and 1 count, and the set counts
// each once: two players in team 0 give 1 and are refused, one in each team gives 2.
void RequireBothTeams(const realtime::messages::GvgEntryRequest& request, const realtime::Room& room) {
  RequireArgument(request.players.size() == room.players.size(),
                  Format("The player counts differ. type:{0} request:{1} room:{2}.", EnumName(request.gvgBattleType),
                         request.players.size(), room.players.size()));
  std::set<uint8_t> teams;
  for (const auto& player : room.players) teams.insert(PlayerProperty::GetTeam(player.properties));
  const size_t count = teams.count(0) + teams.count(1);
  RequireArgument(count == 2, Format("Invalid team count. type:{0} count:{1} players:{2}.",
                                     EnumName(request.gvgBattleType), count, JoinedIds(PlayerIdsOf(request))));
}

}  // namespace

// The ids come first, then those that depend on the type: a wave for all but PvP, and a raid for
// PvM_Neutral and PvM_Defense. Two teams are needed even if a single player fights.
void GvgRequestValidator::Validate(const realtime::messages::GvgEntryRequest& request) {
  using enum GvgBattleType;
  const auto type = request.gvgBattleType;
  const size_t players = request.players.size();
  RequireArgument(
      request.stageId != 0 && request.gvgBattleFieldId != 0 && request.gvgBuildingCategory != 0,
      Format("Required parameter is not set. stage_id:{0} gvg_battle_field_id:{1} gvg_building_category:{2}",
             request.stageId, request.gvgBattleFieldId, int{request.gvgBuildingCategory}));
  RequireArgument(type == PvP || request.gvgWaveId != 0, "Wave id is required battle type.");
  RequireArgument((type != PvM_Neutral && type != PvM_Defense) || request.raidId != 0,
                  "Raid id is required battle type.");
  RequireArgument(request.teams.size() == 2, Format("Invalid team length {0}.", request.teams.size()));
  RequireArgument(players > 0, Format("Invalid player length {0}.", players));
  // PvP needs exactly 2 players and a solo battle exactly 1. For the other types the check above
  // for at least one is enough.
  RequireArgument(type == PvP ? players == 2 : !IsSoloBattle(type) || players == 1,
                  Format("Invalid player length. type:{0} len:{1}.", EnumName(type), players));
}

// Keeps only a reference, so the presenter must outlive this object. The subscriptions hold for
// all attempts, and each event is recorded in the tracker that is set at that moment.
GvgBattleEntryInteractor::GvgBattleEntryInteractor(IBattleEntryPresenter& shown) : presenter(shown) {
  const auto answers = BattleEntryEvent::ObserveEntry().Merge(BattleEntryEvent::ObserveIntrudeEntry());
  subscriptions << answers.Subscribe([this](const BattleArgsPtr& args) {
    if (isReleased) return;  // the player is leaving the room, so the battle scene would wait forever
    const auto& properties = realtime::RealtimeClient::Current().LocalPlayer().properties;
    const auto team = properties.find(realtime::PropertyDefinition::KeyTeam);
    // A missing team is only logged, and the battle scene still opens.
    if (team == properties.end() || !std::holds_alternative<uint8_t>(team->second))
      engine::LogError("Team number does not set.");
    tracker->track.state = GvgEntryTrack::EntryState::Success;
    presenter.Succeed(args);
  });
  // This and the next subscription use NoteFailure instead of Fail, because the presenter has its
  // own calls for server errors. If both events come, the later step replaces the earlier one in
  // the tracker.
  subscriptions << MultiplayManager::ObserveWillApplicationError().Subscribe([this](const auto&) {
    NoteFailure("the battle server's error");
    presenter.WillError();
  });
  subscriptions << MultiplayManager::ObserveApplicationErrorAndLeave().Subscribe([this](const auto&) {
    NoteFailure("leaving after the battle server's error");
    presenter.Error();
  });
}

void GvgBattleEntryInteractor::SetTracker(GvgTrackerPtr next) {
  // Null is refused here, so the other methods can use the tracker unchecked.
  if (!next) throw engine::ArgumentNull("tracker");
  tracker = std::move(next);
}

engine::Task<bool> GvgBattleEntryInteractor::StandbyForEntry(std::string roomId, GvgBattleType type, uint8_t team,
                                                             GvgEntryOption option) {
  // The arguments are checked before the player's properties change, so a bad call leaves no trace
  // in them. PvP needs at least 2 players, and a list of ids must be as long as the count.
  const int32_t count = option.requiredPlayerCount;
  RequireArgument(!roomId.empty(), "Room id is empty.");
  RequireArgument(count >= (type == GvgBattleType::PvP ? 2 : 1),
                  Format("Invalid required player count. type:{0} count:{1}", EnumName(type), count));
  if (const auto& ids = option.requiredPlayerIds) {
    RequireArgument(std::ssize(*ids) == count,
                    Format("Each count does not match. count:{0}, ids:{1}.", count, JoinedIds(*ids)));
  }
  // Readiness and team are published before the room is entered, since the waiting players read
  // them from the room's player list.
  if (!BecomeReady(GvgEntryTrack::ReadyType::Entry, team)) co_return false;

  const auto options = BattleRoomBuilder::CreateGvgOptions(IsSoloBattle(type) ? 3 : 6);
  const auto request = [&] {
    // A lone player creates the room. Otherwise the first to arrive creates it and the rest join,
    // in whatever order they come.
    return count == 1 ? PartyService::Create(roomId, options) : PartyService::JoinOrCreate(roomId, options);
  };
  const auto entered = co_await EnterRoom(request);
  // The war has ended the battle, and tells the player itself.
  if (HasFailedFor(realtime::RoomError::Closed, entered)) {
    // Bypasses Fail, so the presenter opens no failure dialog and the tracker records no failure.
    Unready();
    co_return false;
  }
  if (!entered.isSuccess) co_return Fail("entering the room");
  // Fail runs only if the wait ends without the required players, and its false becomes the
  // result. A lone player skips the wait.
  co_return count == 1 || co_await WaitForRequiredPlayers(type, option) || Fail("waiting for the other players");
}

engine::Task<bool> GvgBattleEntryInteractor::StandbyForIntrude(std::string roomId, uint8_t team) {
  RequireArgument(!roomId.empty(), "Room id is required.");
  if (!BecomeReady(GvgEntryTrack::ReadyType::Intrude, team)) co_return false;
  // Here a closed room is worth another try, unlike in StandbyForEntry, where it means the end of
  // the battle.
  co_return (co_await EnterRoom([&] { return JoinOnceOpen(roomId); })).isSuccess || Fail("joining the room");
}

bool GvgBattleEntryInteractor::BecomeReady(GvgEntryTrack::ReadyType type, uint8_t team) {
  if (MultiplayManager::InParty()) {
    engine::LogError("Already in party(multiplay room). " + tracker->ToString() + "\n\n");
    return Fail("standing by while in a room");
  }
  // Lets answers through again after an earlier release.
  isReleased = false;
  tracker->track.readyType = type;
  PlayerProperty::Clear().SetBattleState(realtime::BattleState::ReadyInLobby).SetTeam(team).Send();
  return true;
}

engine::Task<> GvgBattleEntryInteractor::ReleaseStandby() {
  // Set before the wait below, because an answer can arrive while the player is still leaving. It
  // stays set until the next BecomeReady.
  isReleased = true;
  if (MultiplayManager::InParty()) {
    co_await LeaveRoom();
    Unready();
  }
  tracker->track.isOnReleaseStandby = true;
}

// Throws on an invalid request or without a room, before anything is recorded or sent. A failed
// sending is reported through Fail instead and doesn't throw.
void GvgBattleEntryInteractor::Enter(const EntryRequest& request) {
  GvgRequestValidator::Validate(request);
  const auto& room = CurrentRoom();
  if (request.gvgBattleType == GvgBattleType::PvP) RequireBothTeams(request, room);
  // Set before the sending, so the track shows the attempt even if the sending fails.
  tracker->track.isOnEntry = true;
  if (!realtime::RaiseEvent::SendAll(realtime::EvCode::GvgEntry, request)) Fail("sending the entry");
}

void GvgBattleEntryInteractor::Intrude(const IntrudeRequest& request) {
  // A stage id of 0 in the room's properties means that its battle hasn't begun, so there is
  // nothing to join.
  if (realtime::RoomProperty::GetStageId(CurrentRoom().properties) == 0) {
    engine::LogError("Not battle started. StageId is 0.");
    Fail("intruding");
    return;
  }
  tracker->track.isOnIntrude = true;
  // Raised for this client alone, while Enter raises its event for all.
  if (!realtime::RaiseEvent::SendSelf(realtime::EvCode::GvgIntrudeEntry, request)) Fail("sending the intrusion");
}

engine::Task<> GvgBattleEntryInteractor::EnterAfterStandby(std::string roomId, uint8_t team, EntryRequest request,
                                                           GvgEntryOption option) {
  // The request is sent only after a successful standby. Parameters are taken by value, because
  // the coroutine outlasts the call.
  if (co_await StandbyForEntry(roomId, request.gvgBattleType, team, option)) FailOnError([&] { Enter(request); });
}

engine::Task<> GvgBattleEntryInteractor::IntrudeAfterStandby(std::string roomId, uint8_t team, IntrudeRequest request) {
  if (co_await StandbyForIntrude(roomId, team)) FailOnError([&] { Intrude(request); });
}

void GvgBattleEntryInteractor::FailOnError(const std::function<void()>& send) {
  try {
    send();
  } catch (const std::exception& problem) {
    Fail(problem.what());
    // Rethrown with its original type, so the caller learns of the error as well as the player. A
    // sending that fails without an exception has already called Fail itself and isn't reported
    // twice.
    throw;
  }
}

void GvgBattleEntryInteractor::NoteFailure(const std::string& step) {
  tracker->track.state = GvgEntryTrack::EntryState::Fail;
  // Holds the name of the failed step or an exception's message, not a call stack.
  tracker->track.failStackTrace = step;
}

// Records the step and withdraws the readiness before the presenter reacts. The constant false
// lets callers write `|| Fail(...)` or return it directly.
bool GvgBattleEntryInteractor::Fail(const std::string& step) {
  NoteFailure(step);
  Unready();
  presenter.Fail();
  return false;
}

}  // namespace battle
