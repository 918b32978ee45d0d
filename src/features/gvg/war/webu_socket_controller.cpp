/*
 * Holds one connection to the war's server and passes received frames to the handler of their
 * command. Socket events put binary frames into a locked queue, which FixedUpdate empties after it
 * has sent the frames queued by Send. prepareStatus decides what gets through: unexpected commands
 * are dropped, and those that arrive during Prepare wait for ExecuteReserveCommands. Pings are
 * counted in calls of FixedUpdate, so their interval depends on how regularly it runs.
 */
#include "features/gvg/war/webu_socket_controller.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/net/web_socket.h"
#include "engine/text/format.h"
#include "features/gvg/war/rules/constants.h"

namespace gvg {
namespace {

// Prepare never gets here from Receive, which sets those frames aside first. The states after
// RoomJoin accept each command.
bool IsExpected(eCom command, PrepareStatus status) {
  if (status == PrepareStatus::None) return command == eCom::SetId || command == eCom::RoomJoin;
  return status != PrepareStatus::RoomJoin || command == eCom::SyncAll;
}

}  // namespace

void WebuSocketController::FrameQueue::Push(std::string frame) {
  const std::lock_guard lock(guard);
  frames.push_back(std::move(frame));
}

std::vector<std::string> WebuSocketController::FrameQueue::Take() {
  const std::lock_guard lock(guard);
  // Swapping in an empty list keeps the lock short: the caller works through the frames without
  // blocking Push.
  return std::exchange(frames, {});
}

WebuSocketController::WebuSocketController() : stepsUntilPing(kFrameRate) {
  SetReceiveAction(eCom::CmdDisconnected, [this](auto payload) { disconnections.OnNext(std::string(payload)); });
  SetReceiveAction(eCom::CmdError, [](auto) { engine::LogInfo("Torvane Error!!"); });
  SetReceiveAction(eCom::CmdForceClose, [this](auto payload) {
    engine::LogInfo("[ForceClose]");
    // Closing comes before the notification, so subscribers find the controller disconnected and
    // can call Connect at once.
    Close();
    forcedCloses.OnNext(std::string(payload));
  });
}

WebuSocketController::~WebuSocketController() = default;

void WebuSocketController::Connect(const std::string& ipPort, std::string_view gameKey, bool isWss,
                                   const std::string& token, const std::string& param) {
  if (status != eConnectStatus::Disconnected) return;
  // Discards the frames and state of an earlier connection.
  Close();
  // Close resets this only if there was a socket, so it is set here for the first connection too.
  prepareStatus = PrepareStatus::None;
  sendQueue.Take();
  binaryQueue.Take();
  reserveQueue.clear();

  const auto url = engine::Format("{0}://{1}/connection{2}", isWss ? "wss" : "ws", ipPort, gameKey);
  engine::WebSocketEvents events;
  events.onOpen = [this, url] {
    engine::LogInfo("connected to server:" + url);
    rttCnt = 0;
    status = eConnectStatus::Connected;
  };
  events.onMessage = [this](engine::WebSocketMessage kind, std::string_view data) {
    if (kind == engine::WebSocketMessage::Ping) engine::LogInfo("get Ping");
    if (kind == engine::WebSocketMessage::Binary) binaryQueue.Push(std::string(data));
  };
  events.onError = [](const std::string& text) { engine::LogError("connection error:" + text); };
  // The socket itself is kept, because FixedUpdate delivers the remaining frames only while it
  // exists.
  events.onClose = [this](int code, const std::string& reason) {
    engine::LogWarning(engine::Format("connection closed by reason:{0} {1}", code, reason));
    status = eConnectStatus::Disconnected;
  };
  try {
    socket = std::make_unique<engine::WebSocket>(url, std::move(events),
                                                 engine::HttpHeaders{{"param", param}, {"token", token}});
  } catch (const engine::ArgumentError& error) {
    // The status is still Disconnected here, so a later Connect isn't refused.
    return engine::LogError(std::string("connection error:") + error.what());
  }
  // Set before the call, or it could overwrite the Connected that onOpen sets.
  status = eConnectStatus::Connecting;
  socket->Connect();
}

void WebuSocketController::Close() {
  if (socket) prepareStatus = PrepareStatus::None;
  socket.reset();
  status = eConnectStatus::Disconnected;
}

void WebuSocketController::Send(std::string frame) {
  // Frames are accepted while still connecting. They wait in the queue until the first FixedUpdate
  // after the connection opens.
  if (status == eConnectStatus::Disconnected) return engine::LogError("Not connected yet. Try after connected.");
  sendQueue.Push(std::move(frame));
}

void WebuSocketController::FixedUpdate() {
  if (status == eConnectStatus::Connected) {
    for (auto& frame : sendQueue.Take()) socket->Send(std::move(frame));
    CountDownPing();
  }
  // Frames are received even after the server has disconnected: the last one may be the result, or the reason.
  if (socket) ReceiveAll(binaryQueue.Take());
}

void WebuSocketController::CountDownPing() {
  // If kFrameRate was 50, 49 calls would return here and the 50th would send the ping.
  if (--stepsUntilPing > 0) return;
  stepsUntilPing = kFrameRate;
  socket->Ping([this](std::optional<std::chrono::milliseconds> roundTrip) {
    if (!roundTrip) return;
    rtt = static_cast<int>(roundTrip->count());
    ++rttCnt;
  });
}

// The queue is emptied before the replay, so prepareStatus has to leave Prepare first, or Receive
// just sets the same frames aside again.
void WebuSocketController::ExecuteReserveCommands() { ReceiveAll(std::exchange(reserveQueue, {})); }

void WebuSocketController::ReceiveAll(const std::vector<std::string>& frames) {
  for (const auto& frame : frames) {
    // The try is inside the loop so that a frame whose handler throws doesn't cost the frames
    // after it.
    try {
      Receive(frame);
    } catch (const std::exception&) {
      engine::LogException(std::current_exception());
    }
  }
}

void WebuSocketController::Receive(const std::string& frame) {
  const eCom command = CommandOf(frame);
  // Commands from CmdDisconnected upwards skip the checks, so a forced close or an error is
  // handled in any prepareStatus.
  if (command < eCom::CmdDisconnected) {
    if (prepareStatus == PrepareStatus::Prepare) return reserveQueue.push_back(frame);
    if (!IsExpected(command, prepareStatus)) return;
  }
  const auto found = handlers.find(command);
  if (found == handlers.end())
    return engine::LogError(engine::Format("Unknown command : command={0}", static_cast<int>(command)));
  const Handler handler = found->second;  // a copy, because the handler may replace itself
  handler(std::string_view(frame).substr(1));
}

}  // namespace gvg
