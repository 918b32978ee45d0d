/*
 * Forwards the room requests of a party to the room operations and answers questions about the
 * members of the current room. Most requests run through Protect, which hands them on as a
 * callable together with the result for a failed renewal of the credentials. Nothing is stored
 * here: each query reads the room of the current RealtimeClient anew, so its answer can change
 * whenever that client handles messages. Outside a room, queries find no member and no count.
 */
#include "realtime/service/party_service.h"

#include <algorithm>

#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "realtime/service/authentication_provider.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"
#include "realtime/service/room_operations.h"

namespace realtime {
namespace {

// The operation is passed as a function rather than a started task, so the wrapper decides when it
// runs. The callers' lambdas therefore capture by value and don't depend on the arguments of the
// original call.
engine::Task<RoomResult> Protect(std::function<engine::Task<RoomResult>()> operation) {
  return AuthenticationProvider::WrapAutoReAuthentication(std::move(operation),
                                                          RoomResult::Fail(CodeAndMsg::ReAuthFailed()));
}

// The pointer leads into the room's own player list. Use it at once and don't keep it across a
// co_await, since players who enter or leave change that list.
const Player* FindMember(const std::string& userId) {
  const auto* room = RealtimeClient::Current().CurrentRoom();
  if (!room) return nullptr;
  const auto found = std::ranges::find(room->players, userId, &Player::userId);
  return found == room->players.end() ? nullptr : &*found;
}

}  // namespace

engine::Task<bool> PartyService::Prepare(bool retry) {
  if (RealtimeClient::Current().IsConnectedAndReady()) co_return true;
  if (retry) {
    co_await MultiplayManager::ConnectUntilSuccess(false);
    co_return true;
  }
  const auto result = co_await MultiplayManager::ConnectToMaster(false);
  co_return result.isSuccess;
}

engine::Task<RoomResult> PartyService::Create(const std::string& roomName, std::optional<RoomOptions> options) {
  return Protect([=] { return RoomCreate::Create(roomName, options.value_or(RoomCreate::GetDefaultRoomOptions())); });
}
engine::Task<RoomResult> PartyService::JoinOrCreate(const std::string& roomName, std::optional<RoomOptions> options) {
  return Protect(
      [=] { return RoomCreate::JoinOrCreate(roomName, options.value_or(RoomCreate::GetDefaultRoomOptions())); });
}
engine::Task<RoomResult> PartyService::Join(const std::string& roomName) { return RoomJoin::JoinOrReJoin(roomName); }
engine::Task<RoomResult> PartyService::ReJoin(const std::string& roomName) {
  return Protect([=] { return RoomJoin::ReJoin(roomName); });
}
engine::Task<RoomResult> PartyService::JoinRandom(const Table& expectedProperties) {
  return Protect([=] { return RoomJoin::JoinRandom(expectedProperties); });
}

engine::Task<RoomResult> PartyService::RepeatRandomJoinForSeconds(Table expectedProperties, float seconds) {
  const auto now = [] { return engine::FrameLoop::Current().Time().game; };
  const double start = now();
  // The first attempt happens even if the time is 0. The limit is checked only after the pause:
  // with 1 second and instant refusals, attempts start at about 0 and 0.5, and the check at 1.0
  // ends the loop.
  do {
    const auto result = co_await RoomJoin::JoinRandom(expectedProperties);
    if (result.isSuccess) co_return result;
    co_await engine::Seconds(0.5);
  } while (now() - start < seconds);
  co_return RoomResult::Fail(CodeAndMsg{0, engine::Format("time out: {0}/{1}.", now() - start, seconds)});
}

void PartyService::Kick(const std::string& userId) { RoomOther::Kick(FindMember(userId)); }

std::optional<PlayerCount> PartyService::TryGetPlayerCount() {
  const auto* room = RealtimeClient::Current().CurrentRoom();
  if (!room) return {};
  // Inactive players remain in the list, so they are subtracted from its size: 4 entries with 1
  // inactive give 3 active and 1 inactive.
  const auto inactive = static_cast<int32_t>(std::ranges::count(room->players, true, &Player::isInactive));
  return PlayerCount{static_cast<int32_t>(room->players.size()) - inactive, inactive};
}

bool PartyService::TargetUserIsActive(const std::string& userId) {
  const auto* const member = FindMember(userId);
  return member && !member->isInactive;
}

bool PartyService::TargetUserIsReady(const std::string& userId) {
  // The second lookup can't return null, because the first condition has just found the member and
  // nothing suspends in between.
  return TargetUserIsActive(userId) &&
         PlayerProperty::GetBattleState(FindMember(userId)->properties) == BattleState::ReadyInLobby;
}

}  // namespace realtime
