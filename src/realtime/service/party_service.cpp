#include "realtime/service/party_service.h"

#include <algorithm>

#include "engine/rx/sources.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "realtime/service/authentication_provider.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"
#include "realtime/service/room_operations.h"

namespace realtime {
namespace {

rx::Observable<RoomResult> Protect(rx::Observable<RoomResult> operation) {
  return AuthenticationProvider::WrapAutoReAuthentication(std::move(operation),
                                                          RoomResult::Fail(CodeAndMsg::ReAuthFailed()));
}

engine::Task<RoomResult> RepeatRandomJoin(Table expectedProperties, float seconds) {
  const auto now = [] { return engine::FrameLoop::Current().Time().game; };
  const double start = now();
  do {
    const auto result = co_await engine::LastOf(RoomJoin::JoinRandom(expectedProperties));
    if (result.isSuccess) co_return result;
    co_await engine::Seconds(0.5);
  } while (now() - start < seconds);
  co_return RoomResult::Fail(CodeAndMsg{0, engine::Format("time out: {0}/{1}.", now() - start, seconds)});
}

const Player* FindMember(const std::string& userId) {
  const auto* room = RealtimeClient::Current().CurrentRoom();
  if (!room) return nullptr;
  const auto found = std::ranges::find(room->players, userId, &Player::userId);
  return found == room->players.end() ? nullptr : &*found;
}

}  // namespace

rx::Observable<bool> PartyService::Prepare(bool retry) {
  if (RealtimeClient::Current().IsConnectedAndReady()) return rx::Return(true);
  if (retry) return MultiplayManager::ConnectUntilSuccess(false).Select([](rx::Unit) { return true; });
  return MultiplayManager::ConnectToMaster(false).Select([](const ConnectionResult& r) { return r.isSuccess; });
}

rx::Observable<RoomResult> PartyService::Create(const std::string& roomName, std::optional<RoomOptions> options) {
  return Protect(RoomCreate::Create(roomName, options.value_or(RoomCreate::GetDefaultRoomOptions())));
}

rx::Observable<RoomResult> PartyService::JoinOrCreate(const std::string& roomName, std::optional<RoomOptions> options) {
  return Protect(RoomCreate::JoinOrCreate(roomName, options.value_or(RoomCreate::GetDefaultRoomOptions())));
}

rx::Observable<RoomResult> PartyService::Join(const std::string& roomName) { return RoomJoin::JoinOrReJoin(roomName); }
rx::Observable<RoomResult> PartyService::ReJoin(const std::string& roomName) {
  return Protect(RoomJoin::ReJoin(roomName));
}
rx::Observable<RoomResult> PartyService::JoinRandom(const Table& expectedProperties) {
  return Protect(RoomJoin::JoinRandom(expectedProperties));
}

rx::Observable<RoomResult> PartyService::RepeatRandomJoinForSeconds(const Table& expectedProperties, float seconds) {
  return engine::FromTask<RoomResult>([=] { return RepeatRandomJoin(expectedProperties, seconds); });
}

rx::Observable<rx::Unit> PartyService::Kick(const std::string& userId) {
  return rx::Defer<rx::Unit>([userId] { return RoomOther::Kick(FindMember(userId)); });
}

std::optional<PlayerCount> PartyService::TryGetPlayerCount() {
  const auto* room = RealtimeClient::Current().CurrentRoom();
  if (!room) return {};
  const auto inactive = static_cast<int32_t>(std::ranges::count(room->players, true, &Player::isInactive));
  return PlayerCount{static_cast<int32_t>(room->players.size()) - inactive, inactive};
}

bool PartyService::TargetUserIsReady(const std::string& userId) {
  const auto member = FindMember(userId);
  return member && !member->isInactive &&
         PlayerProperty::GetBattleState(member->properties) == BattleState::ReadyInLobby;
}

}  // namespace realtime
