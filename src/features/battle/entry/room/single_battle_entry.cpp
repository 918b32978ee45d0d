/*
 * Takes a single player from checked data to a sent battle request. Each entry validates its data
 * and requires that the client is in no room, then connects, gets a room and raises the event in
 * it; the normal and the intruding entry share SendInRoom for this, while the demo has its own
 * connection and a check for a full service. Whatever step fails after the ready state is set,
 * AbandonRoom undoes the attempt, so a caller can try again or choose another entry.
 */
#include "features/battle/entry/room/single_battle_entry.h"

#include "engine/text/format.h"
#include "master/master_util.h"
#include "realtime/events/raise_event.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/party_service.h"
#include "realtime/service/room_operations.h"

namespace battle {
namespace {

using realtime::PartyService;
using realtime::RaiseEvent;

// Gets the room and sends through callbacks, so that the entries differ only in these two steps.
// They run in order and stop at the first failure: without a connection no room is requested, and
// without a room nothing is sent.
engine::Task<bool> SendInRoom(std::function<engine::Task<realtime::RoomResult>()> getRoom, std::function<bool()> send) {
  const bool isPrepared = co_await PartyService::Prepare(false);
  BattleReady::Instance().On();  // must be last, because leaving an earlier room clears the ready state
  if (isPrepared && (co_await getRoom()).isSuccess && send()) co_return true;
  co_await AbandonRoom();
  co_return false;
}

engine::Task<DemoBattleEntry::Result> SendDemoEntry(EntryData data, realtime::Table parameters) {
  using enum DemoBattleEntry::Result;
  using realtime::MultiplayManager;
  if (!co_await MultiplayManager::DemoConnect()) co_return Failed;
  // Without the constant in the master data, 0 is passed on as the capacity.
  const int32_t capacity = master::MasterUtil::TryGetConstantValue<int32_t>("multiplay_max_ccu_reached").value_or(0);
  if (co_await MultiplayManager::TryDisconnectIfMaxCcuReached(capacity)) co_return ServiceFull;
  const auto room = co_await realtime::RoomCreate::Create({}, BattleRoomBuilder::CreateOptions(data));
  // The condition covers both parts: Sent needs a created room and a raised event.
  co_return room.isSuccess&& RaiseEvent::SendAll(realtime::EvCode::BattleEnter, parameters) ? Sent : Failed;
}

}  // namespace

realtime::Table SingleBattleEntry::CreateParameter(const EntryData& data, Kind kind) {
  auto parameters = BaseEntryParameters(data, EntryMode::Single);
  // An id of 0 means that no opponent was chosen, so the key is left out.
  if (data.opponent.id != 0) parameters["opponent_id"] = static_cast<int64_t>(data.opponent.id);
  if (data.opponent.dummy) parameters["dummy_opponent"] = true;
  if (kind == Kind::Background) {
    const auto& option = data.backgroundEntryOption;
    // The default count is 0, so a background entry must set it: 1 is the smallest value that
    // passes.
    if (option.aroundNum < 1)
      throw engine::ArgumentError(engine::Format("Invalid around num:{0}", option.aroundNum), "data");
    parameters["around_num"] = option.aroundNum;
    parameters["is_dead_end"] = option.isDeadEnd;
  } else if (kind == Kind::Raid) {
    const auto& option = data.multiEntryOption;
    // Unlike a multi entry, which leaves out empty texts, a raid can't start without both the
    // party's id and its name.
    if (option.partyId.empty() || option.partyName.empty()) {
      throw engine::ArgumentError("Party id or name is null or empty.", "data");
    }
    parameters["party_id"] = option.partyId;
    parameters["party_name"] = option.partyName;
  }
  return parameters;
}

engine::Task<bool> SingleBattleEntry::Enter(EntryData data, Kind kind) {
  const auto parameters = CreateParameter(data, kind);
  RequireNoRoom();
  const bool isBackground = kind == Kind::Background;
  const auto code = isBackground ? realtime::EvCode::BattleBackgrondStart : realtime::EvCode::BattleEnter;
  const auto options =
      isBackground ? realtime::RoomCreate::GetBackgroundRoomOptions() : BattleRoomBuilder::CreateOptions(data);
  // The callbacks capture local variables by reference. This holds because the call is awaited
  // here, which keeps this coroutine's frame alive until both have run.
  co_return co_await SendInRoom([&] { return PartyService::Create({}, options); },
                                [&] { return RaiseEvent::SendAll(code, parameters); });
}

engine::Task<DemoBattleEntry::Result> DemoBattleEntry::Enter(EntryData data) {
  const auto parameters = BaseEntryParameters(data, EntryMode::Single);
  RequireNoRoom();
  BattleReady::Instance().On();
  const auto result = co_await SendDemoEntry(data, parameters);
  // Covers a full service as well as a failure, since the ready state was set before connecting.
  if (result != Result::Sent) co_await AbandonRoom();
  co_return result;
}

// The request itself carries no table; the data goes into the matching property that picks the
// room. The event is sent with SendSelf, not to the players who are already fighting.
engine::Task<bool> RandomIntrudeBattleEntry::Enter(EntryData data) {
  if (data.stageId == 0) throw engine::ArgumentError("Stage id is not set.", "data");
  if (!data.canIntrude) throw engine::ArgumentError("Can not intrude.", "data");
  if (data.role == 0) throw engine::ArgumentError("Player role is not set.", "data");
  RequireNoRoom();
  co_return co_await SendInRoom(
      [&] { return PartyService::JoinRandom(BattleRoomBuilder::CreateMatchingProperty(data)); },
      [] { return RaiseEvent::SendSelf(realtime::EvCode::IntrudeEntry); });
}

}  // namespace battle
