#include "features/battle/entry/room/battle_room.h"

#include "app/busy/connect_indicator.h"
#include "app/busy/shared_interactable_mask.h"
#include "engine/task/waits.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"
#include "realtime/service/room_operations.h"

namespace battle {
namespace {

using realtime::MultiplayManager;
using realtime::PlayerProperty;

constexpr double kAnswerTimeoutSeconds = 30;

}  // namespace

BattleReady& BattleReady::Instance() {
  static BattleReady ready;
  return ready;
}

void BattleReady::On() {
  PlayerProperty::Clear().UnsetBattle().UnsetTeam().SetBattleState(realtime::BattleState::ReadyInLobby).Send();
}

void BattleReady::Off() { PlayerProperty::Clear().UnsetBattle().Send(); }

realtime::RoomOptions BattleRoomBuilder::CreateOptions(const EntryData& data) {
  auto options = realtime::RoomCreate::GetDefaultRoomOptions();
  options.isVisible = data.canIntrude;
  options.isOpen = data.canIntrude;
  if (data.canIntrude) options.customRoomPropertiesForLobby = {realtime::PropertyDefinition::KeyStageId};
  return options;
}

realtime::Table BattleRoomBuilder::CreateMatchingProperty(const EntryData& data) {
  return {{realtime::PropertyDefinition::KeyStageId, static_cast<int32_t>(data.stageId)}};
}

realtime::RoomOptions BattleRoomBuilder::CreateGvgOptions(uint8_t maxPlayers) {
  auto options = realtime::RoomCreate::GetDefaultRoomOptions();
  options.maxPlayers = maxPlayers;
  return options;
}

realtime::Table BaseEntryParameters(const EntryData& data, EntryMode mode) {
  if (data.stageId == 0) throw engine::ArgumentError("Stage id is not set.", "data");
  return {{"stage_id", static_cast<int32_t>(data.stageId)}, {"mode", static_cast<uint8_t>(mode)}};
}

void RequireNoRoom() {
  if (MultiplayManager::InParty()) throw engine::InvalidOperation("Already in party(multiplay room).");
}

engine::Task<bool> LeaveRoom(bool keepsPlace) {
  const auto result = co_await realtime::RoomLeave::Leave(keepsPlace);
  co_await engine::Until([] { return realtime::RealtimeClient::Current().State() != realtime::ClientState::Leaving; });
  co_return result.isSuccess;
}

engine::Task<> AbandonRoom() {
  if (!realtime::RealtimeClient::Exists()) co_return;  // the client is closing
  co_await engine::Until([] {
    const auto state = realtime::RealtimeClient::Current().State();
    return state != realtime::ClientState::Entering && state != realtime::ClientState::Leaving;
  });
  if (MultiplayManager::InParty()) co_await LeaveRoom();
  BattleReady::Instance().Off();
}

engine::Task<> UntilEntryIsLost() {
  const auto& time = engine::FrameLoop::Current().Time();
  const double deadline = time.unscaled + kAnswerTimeoutSeconds;
  co_await engine::Until([&] { return !MultiplayManager::InParty() || time.unscaled >= deadline; });
}

rx::Disposable ShowEntering() {
  const auto guards = std::make_shared<rx::CompositeDisposable>();
  *guards << app::ConnectIndicator::Instance().On(app::ConnectIndicatorMask::BattleEnter);
  *guards << app::LockInput(app::InteractableMask::Network);
  return rx::Disposable([guards] { guards->Dispose(); });
}

}  // namespace battle
