#include "features/social/lobby/phases/gathering.h"

#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "features/social/lobby/phases/lobby.h"
#include "features/social/lobby/rules/lobby_members.h"
#include "features/social/lobby/screen/field_lobby_root_behaviour.h"
#include "features/social/party/rules/party_instance.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/realtime_client.h"

namespace social {

using engine::Task;
using party::RoomProperty;

namespace {

constexpr double kMatchingSeconds = 20, kAfterKickSeconds = 5;

// Returns whether the condition became true in time.
Task<bool> WithinSeconds(double seconds, std::function<bool()> isTrue) {
  const double deadline = engine::FrameLoop::Current().Time().game + seconds;
  co_await engine::Until([&] { return isTrue() || engine::FrameLoop::Current().Time().game >= deadline; });
  co_return isTrue();
}

}  // namespace

Gathering::Gathering(Lobby& lobby, uint32_t stageId, int playerCount)
    : lobby(lobby), stageId(stageId), playerCount(playerCount) {
  lobby.view.SetWait(true);
  Run(Start());
}

Task<> Gathering::Start() {
  if (!co_await Gather()) co_return GiveUp();
  if (!lobby.party.IsLeader()) {
    // Members wait for the leader to change the room's state, unless the leader leaves and this player replaces them.
    co_await engine::Until([this] { return lobby.party.IsLeader(); });
    co_await WithinSeconds(kAfterKickSeconds, [this] { return IsComplete(); });
  }
  if (IsTooSmall()) co_return GiveUp();
  const int reason = ReasonNotToStart();
  if (reason == 0) co_return co_await lobby.SetState(RoomProperty::StateReady);
  lobby.TellCantChallenge(reason);
  lobby.CallOff();
}

void Gathering::GiveUp() {
  lobby.party.TryLeaveAsync().Forget();
  lobby.leave.Leave("Lobby/AutoMatchingError");
}

// The service may have found nobody else, or they have left. A run of hero stages may be continued alone, and risk
// dungeons may be entered alone.
bool Gathering::IsTooSmall() const {
  const auto& room = lobby.party.CurrentRoom()->Property();
  return room.State() != RoomProperty::StateHero && lobby.dungeon.RiskAreaId() == 0 &&
         lobby.dungeon.ValidateMemberCount(lobby.party.PlayerCount(), room.MaxPlayers()) == ErrorMemberCount::Less;
}

int Gathering::ReasonNotToStart() const {
  if (!lobby.dungeon.IsPlayable(true)) return 3001;
  return lobby.battle.HasAllPlayers() ? 0 : 3002;
}

bool Gathering::IsComplete() const {
  const auto& party = lobby.party;
  return party.IsInRoom() && party.LocalPlayer()->Property().StageId() == stageId &&
         IsAllPlayable(*party.CurrentRoom()) && lobby.battle.HasAllPlayers();
}

Task<bool> Gathering::Gather() {
  auto& party = lobby.party;
  if (party.IsLeader()) {
    party.CurrentRoom()->SetStageId(stageId);
    co_await party.UpdateRoomPropertyAsync();
  }
  const auto isComplete = [this] { return IsComplete(); };
  if (co_await WithinSeconds(kMatchingSeconds, [&] { return party.PlayerCount() == playerCount && isComplete(); }))
    co_return true;
  if (!party.IsInRoom() || party.LocalPlayer()->Property().StageId() != stageId) co_return false;
  // Members wait longer, because the leader may have opened the lobby much later.
  if (!party.IsLeader()) co_return co_await WithinSeconds(kMatchingSeconds, isComplete);
  KickStrangers();
  co_await KickMissing();
  co_return co_await WithinSeconds(kAfterKickSeconds, isComplete);
}

void Gathering::KickStrangers() const {
  const auto* const room = realtime::RealtimeClient::Current().CurrentRoom();
  if (!room) return;
  for (const auto& player : std::vector(room->players)) {
    const uint64_t id = std::strtoull(player.userId.c_str(), nullptr, 10);
    if (lobby.party.CurrentRoom()->FindPlayer(id)) continue;
    engine::LogWarning("Kick multiplay. playerId:" + player.userId);
    realtime::MultiplayManager::Kick(realtime::MultiplayManager::FindPlayer(id));
  }
}

Task<> Gathering::KickMissing() const {
  auto& party = lobby.party;
  for (const auto& member : std::vector(party.CurrentRoom()->Players())) {
    const auto& property = member->Property();
    const bool isThere =
        !member->IsInactive() && property.IsInLobby() && property.IsPlayable() && property.StageId() == stageId;
    if (isThere || member->Id() == party.LocalPlayer()->Id()) continue;
    engine::LogWarning(engine::Format("Invalid player force kick. playerId:{0}", member->Id()));
    realtime::MultiplayManager::Kick(realtime::MultiplayManager::FindPlayer(member->Id()));
    co_await party.KickRoomAsync(member->Id());
  }
}

}  // namespace social
