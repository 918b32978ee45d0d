// The client's end of the war socket. The network thread only queues frames; they are sent and dispatched in the fixed
// step, in sync with the war model.

#pragma once

#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "features/gvg/war/rules/protocol/commands.h"

namespace engine {
class WebSocket;
}

namespace gvg {

// The progress of joining the war, which decides which frames are dispatched.
enum class PrepareStatus : uint8_t {
  None,      // only SetId and RoomJoin are dispatched
  RoomJoin,  // only the snapshot is dispatched
  Prepare,   // frames are held back while the field loads
  Done,
};

class WebuSocketController : public engine::Component {
 public:
  enum class eConnectStatus : uint8_t { Disconnected, Connected, Connecting };
  using Handler = std::function<void(std::string_view payload)>;

  WebuSocketController();
  ~WebuSocketController() override;

  // Does nothing if it is already connected. Errors, such as an invalid address, are logged and leave it disconnected.
  void Connect(const std::string& ipPort, std::string_view gameKey, bool isWss, const std::string& token,
               const std::string& param);
  void Close();
  eConnectStatus ConnectStatus() const { return status; }
  int Rtt() const { return rtt; }        // in milliseconds
  int RttCnt() const { return rttCnt; }  // the number of answered pings

  // Can be called from any thread, also while connecting.
  void Send(std::string frame);
  // Replaces the command's handler, also that of a control frame.
  void SetReceiveAction(eCom command, Handler handler) { handlers[command] = std::move(handler); }
  template <class Frame>
  void On(std::function<void(const Frame&)> handler) {
    SetReceiveAction(Frame::kId, [handler = std::move(handler)](auto payload) { handler(FromBytes<Frame>(payload)); });
  }
  // Dispatches the frames that were held back. Set the status to Done first.
  void ExecuteReserveCommands();

  // Emit the payloads of the control frames.
  rx::Observable<std::string> ObserveDisconnected() const { return disconnections; }
  rx::Observable<std::string> ObserveForceClose() const { return forcedCloses; }

  PrepareStatus prepareStatus = PrepareStatus::None;

 private:
  class FrameQueue {
   public:
    void Push(std::string frame);
    std::vector<std::string> Take();

   private:
    std::mutex guard;
    std::vector<std::string> frames;
  };

  void FixedUpdate() override;
  void Destroyed() override { Close(); }

  void ReceiveAll(const std::vector<std::string>& frames);
  void Receive(const std::string& frame);
  void CountDownPing();

  std::map<eCom, Handler> handlers;
  rx::Subject<std::string> disconnections, forcedCloses;
  FrameQueue sendQueue, binaryQueue;
  std::vector<std::string> reserveQueue;
  std::atomic<eConnectStatus> status = eConnectStatus::Disconnected;
  std::atomic<int> rtt = 0, rttCnt = 0;
  int stepsUntilPing;
  std::unique_ptr<engine::WebSocket> socket;  // must be the last member, because its callbacks use the others
};

}  // namespace gvg
