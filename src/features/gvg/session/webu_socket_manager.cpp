/*
 * Turns the war server's frames into changes of the model and events for subscribers. Bind
 * connects frame types to Receive, whose overloads add what a plain update and publish can't do.
 * SetId and RoomJoin tell who the own player is, and SyncAll then builds the model and holds later
 * frames back until ExecuteReserveCommands. The own player's myState is changed before the
 * matching event is published, so subscribers see the new state. WarEnd and fatal errors close the
 * connection.
 */
#include "features/gvg/session/webu_socket_manager.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/scene/build.h"
#include "engine/text/format.h"
#include "features/gvg/session/war_sgl.h"
#include "net/web_config.h"
#include "realtime/service/session_privacy.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"

namespace gvg {
namespace {

namespace f = from_server;
using app::Term;

constexpr std::string_view kPlainScheme = "ws://";

void ShowEntryFailure(const std::function<void()>& accepted) {
  ui::OpenOk(Term("Gvg/GvGFailedToEntry"), Term("ErrorBackToAuth"), accepted);
}

}  // namespace

template <class... Frames>
void WebuSocketManager::Bind() {
  // Receive is chosen by overload resolution: an overload for exactly this frame type wins over
  // the template. The own state is read when a frame arrives, not when it is bound, so the frames
  // ignored in the room get through as soon as myState changes.
  const auto bind = [this]<class Frame>() {
    ws->On<Frame>([this](const Frame& frame) {
      const bool isTooEarly = IsIgnoredInRoom(Frame::kId) && WarSgl::Instance().myState == eWarState::Room;
      if (!isTooEarly) Receive(frame);
    });
  };
  (bind.template operator()<Frames>(), ...);
}

WebuSocketManager::WebuSocketManager() : ws(engine::Build<WebuSocketController>()) {
  // The socket's object has to survive scene changes, because the war goes on while the field is
  // unloaded.
  ws->Object().DontDestroyOnLoad();
  Bind<f::SetId, f::RoomJoin, f::SyncAll, f::SyncTime, f::SyncMaterial, f::HealthCheck, f::PushMessage, f::WarStart,
       f::WarEnd, f::CmdDisconnected, f::CmdError>();
  Bind<f::Respawn, f::FieldTap, f::VirtualStick, f::Dash, f::MapPin, f::PopMonster>();
  Bind<f::Construction, f::Dismantle, f::ArtilleryOn, f::ArtilleryShoot, f::ArtilleryCancel>();
  Bind<f::PlayerBattleStart, f::FacilityBattleStart, f::BeastBattleStart, f::BattleJoin, f::BattleCheer,
       f::BattleFailed, f::BattleExit, f::BattleInfo, f::BattleInfoEnd, f::BattleLeave>();
  subscriptions << ws->ObserveForceClose().Subscribe([this](const auto&) {
    // Set before the dialog opens, so that whoever waits for the entry can already tell a refusal
    // from a plain disconnect.
    isRefused = true;
    ShowEntryFailure(scene::SoftReset::Exec);
  });
}

void WebuSocketManager::OnDestroy() {
  // The reference is weak, so the object may already be gone.
  if (ws) ws->Object().Destroy();
}

bool WebuSocketManager::Connect(const std::string& address) {
  if (!IsDisconnected()) return false;
  isRefused = false;
  const bool isPlain = address.starts_with(kPlainScheme);
  ws->Connect(isPlain ? address.substr(kPlainScheme.size()) : address, kBundleIdentifier, !isPlain,
              realtime::MaySendSession(address, !isPlain) ? net::ProtoHttpConfig::GetSessionId() : "", "-1");
  return true;
}

void WebuSocketManager::ExecuteReserveCommands() {
  // Done is set first, so the handlers of the held frames already see it. A held RoomJoin can't
  // set the status back, since its handler changes only None.
  ws->prepareStatus = PrepareStatus::Done;
  ws->ExecuteReserveCommands();
}

void WebuSocketManager::SendConstruction(eMapObjType type, int cellId, int rotate) {
  // Needs the own player in the war, because their side decides the rotation that is sent.
  Send(to_server::Construction{type, cellId, RotationToSend(WarSgl::Instance().GetPlayer()->team, rotate)});
}

// The own player moves at once, without waiting for the server's answer.
void WebuSocketManager::SendVirtualStick(uint8_t angle) {
  const auto& own = WarSgl::Instance();
  Player& player = *own.war->GetPlayer(own.playerNo);
  // Built before the local stick change below, so the frame carries the position at the moment of
  // the input.
  Send(to_server::VirtualStick{StickToSend(player.team, angle), player.nowPos});
  if (angle != kVirtualStickOff) return player.HoldStick();
  player.ReleaseStick();
  player.ForcedStop();
}

// Frames that don't change the model are published all the same.
template <class Frame>
void WebuSocketManager::UpdateModel(const Frame& frame) const {
  const auto& own = WarSgl::Instance();
  // Before the first snapshot there is no model to change; the frame is still published by the
  // caller.
  if (!own.war) return;
  // The choice is made at compile time: an Apply that takes the own player's number comes first,
  // then one without it. A frame type with neither leaves the model alone.
  if constexpr (requires { Apply(*own.war, frame, own.playerNo); }) {
    Apply(*own.war, frame, own.playerNo);
  } else if constexpr (requires { Apply(*own.war, frame); }) {
    Apply(*own.war, frame);
  }
}

template <class Frame>
void WebuSocketManager::Receive(const Frame& frame) {
  UpdateModel(frame);
  Publish(frame);
}

// ---- entry and end

void WebuSocketManager::Receive(const f::SetId& frame) {
  GvgDateTime::SyncServerTime(frame.serverTime);
  auto& own = WarSgl::Instance();
  // RoomJoin recognizes the own player by this id, so SetId has to come before it.
  own.playerId = frame.playerId;
  own.playerNo = frame.playerNo;
  Publish(frame);
}

// After the own player's RoomJoin, only the snapshot is dispatched.
void WebuSocketManager::Receive(const f::RoomJoin& frame) {
  auto& own = WarSgl::Instance();
  // Compared by id, since the number may only be assigned by this very frame. It is stored before
  // UpdateModel, which may hand it to Apply.
  if (frame.spec.playerId == own.playerId) {
    own.playerNo = frame.playerNo;
    // Moves on only from None, so that a later RoomJoin of the own player can't undo Prepare or
    // Done.
    if (ws->prepareStatus == PrepareStatus::None) ws->prepareStatus = PrepareStatus::RoomJoin;
  }
  UpdateModel(frame);
  Publish(frame);
}

// A broken snapshot closes the connection, so that the waiting entry ends with an error.
void WebuSocketManager::Receive(const f::SyncAll& frame) {
  try {
    WarSgl::Instance().WarInit(frame.snapshot);
  } catch (const engine::Error&) {
    engine::LogException(std::current_exception());
    return Close();
  }
  // Holds frames back before the snapshot is announced, so none of them reaches a field that
  // subscribers are only starting to build.
  Prepare();
  Publish(frame);
}

// A frame that was delayed, or held back while the field loaded, would set the clock back. But if the clock is far
// ahead, the war has stood still, such as after Ctrl+Z in the terminal.
void WebuSocketManager::Receive(const f::SyncTime& frame) {
  constexpr double kLongestDelay = 60;
  // The lead is how far the client's clock is ahead. With the client at 100 s, a frame of 98 s is
  // ignored (lead 2), one of 103 s moves the clock forward (lead -3), and one of 30 s sets it back
  // (lead 70).
  const double lead = (GvgDateTime::Now() - frame.serverTime).TotalSeconds();
  if (lead < 0 || lead > kLongestDelay) GvgDateTime::SyncServerTime(frame.serverTime);
}

void WebuSocketManager::Receive(const f::PushMessage& frame) {
  WarSgl::Instance().EnqueueMessage(static_cast<WarSgl::Message::Enum>(frame.number));
}

void WebuSocketManager::Receive(const f::WarEnd& frame) {
  auto& own = WarSgl::Instance();
  // The result is taken from the model as it was before this frame is applied.
  own.resultInfo.emplace(*own.GetWar(), frame);
  UpdateModel(frame);
  own.myState = eWarState::WarIsOver;
  Publish(frame);
  Close();
}

void WebuSocketManager::Receive(const f::CmdError& frame) {
  if (frame.isFatal) {
    Close();
    isRefused = true;
    return ShowEntryFailure([frame] {
      engine::LogWarning(engine::Format("ErrorCode:{0}", static_cast<int64_t>(frame.code)));
      engine::LogWarning("ErrorMessage:" + frame.message.text);
      scene::SoftReset::Exec();
    });
  }
  // Without an own player in the model, the error has ended an entry. Later errors that aren't
  // fatal only show the dialog and leave the connection open.
  if (!WarSgl::Instance().GetPlayer()) isRefused = true;
  if (frame.code == RoomJoinResult::JoinPracticeRoomFull) {
    ui::OpenOk(Term("Gvg/PracticeModeEntryErrorMemberFull"), Term("Gvg/PracticeModeErrorBackToEntrance"));
  } else {
    ui::OpenOk(Term("Gvg/GvGFailedToEntry"));
  }
}

// ---- the field

void WebuSocketManager::Receive(const f::WarStart& frame) {
  UpdateModel(frame);
  // From here on, Bind lets through the frames that it drops in the room.
  WarSgl::Instance().myState = eWarState::War;
  Publish(frame);
}

void WebuSocketManager::Receive(const f::MapPin& frame) {
  UpdateModel(frame);
  // Pin numbers must be 0 to 3, as the bitset throws beyond its size. Clearing a pin also removes
  // its "new" mark.
  WarSgl::Instance().hasNewPins.set(frame.pin.pinNumber, !frame.pin.isClear);
  Publish(frame);
}

void WebuSocketManager::Receive(const f::Construction& frame) {
  if (const auto message = frame.FailureMessage()) WarSgl::Instance().EnqueueMessage(*message);
  // A refused construction ends with its message; neither the model nor subscribers learn of it.
  if (!frame.ok) return;
  UpdateModel(frame);
  Publish(frame);
}

void WebuSocketManager::Receive(const f::ArtilleryShoot& frame) {
  const auto& own = WarSgl::Instance();
  const auto player = own.GetPlayer();
  const auto battle = player ? own.GetWar()->FindBattle(player->battleId) : ConstBattlePtr();
  // Only the shot's last count supports a battle, and only if it hits the own one. Battle and
  // facility are read before UpdateModel, which may change them, so the support is published ahead
  // of the shot itself.
  if (frame.remainCounter < 1 && battle && std::ranges::count(frame.battleIds, battle->battleId) > 0) {
    const eTeam team = own.GetWar()->GetFacility(frame.facilityId)->occupiedTeam;
    SupportOwnBattle(battle->battleId, team, own.GetWar()->GetArtillerySkillId(team, battle->battleFieldPos));
  }
  UpdateModel(frame);
  Publish(frame);
}

// ---- battles

void WebuSocketManager::SupportOwnBattle(int battleId, eTeam team, uint32_t skillId) const {
  const auto& own = WarSgl::Instance();
  const auto battle = own.GetWar()->FindBattle(battleId);
  // Battles of others are dropped here, so callers may pass any battle id, even one that is no
  // longer found.
  if (battle && std::ranges::count(battle->inPlayers, own.playerNo, &Player::playerNo) > 0)
    Publish(SupportSkillData{team == eTeam::Red ? 0 : 1, skillId});
}

void WebuSocketManager::Receive(const f::BattleJoin& frame) {
  // In a refusal, value holds the reason. The model stays unchanged, and subscribers get a
  // BattleError instead of the frame.
  if (!frame.ok) return Publish(BattleError{static_cast<BattleErr>(frame.value)});
  UpdateModel(frame);
  Publish(frame);
}

void WebuSocketManager::Receive(const f::BattleCheer& frame) {
  UpdateModel(frame);
  Publish(frame);
  const auto cheering = WarSgl::Instance().GetWar()->GetPlayer(frame.playerNo);
  SupportOwnBattle(frame.battleId, cheering->team, static_cast<uint32_t>(frame.supportSkillId));
}

void WebuSocketManager::Receive(const f::BattleExit& frame) {
  UpdateModel(frame);
  PublishExit(frame.playerNo);
}

void WebuSocketManager::PublishExit(int playerNo) const {
  auto& own = WarSgl::Instance();
  // Ends the own player's Battle state by returning to the state of the war.
  if (own.IsMe(playerNo)) own.myState = own.GetWar()->state;
  Publish(f::BattleExit{playerNo});
}

// Publishes each player who leaves; publishes the failure itself only if the whole battle ends.
void WebuSocketManager::Receive(const f::BattleFailed& frame) {
  // Collected before UpdateModel, after which the battle and its list of players may be gone.
  std::vector<int32_t> leaving;
  if (frame.playerNo) {
    leaving = {*frame.playerNo};
  } else {
    for (const auto& player : WarSgl::Instance().GetWar()->GetBattle(frame.battleId)->inPlayers)
      leaving.push_back(player->playerNo);
  }
  UpdateModel(frame);
  for (const int number : leaving) PublishExit(number);
  if (!frame.playerNo) Publish(frame);
}

void WebuSocketManager::Receive(const f::BattleInfoEnd& frame) {
  War& war = *WarSgl::Instance().war;
  // The battle is settled first, so that the event carries the outcome, and removed last, so that
  // subscribers can still look it up.
  Publish(BattleInfoResult{frame.battleId, frame.winner, SettleBattle(war, frame)});
  war.BattleEnd(frame.battleId);
}

}  // namespace gvg
