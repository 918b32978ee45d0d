// The war's connection. What the server sends has changed the model by the time it is published:
//
//   auto& server = WebuSocketManager::Instance();
//   subscriptions << server.On<from_server::Respawn>().Subscribe([](const auto& respawn) { … });
//   server.Send(to_server::BattleCheer{battleId});
//
// It outlives the field, like the model (war_sgl.h). A lost connection isn't opened again: the client starts anew.

#pragma once

#include "app/singleton.h"
#include "engine/scene/weak.h"
#include "features/gvg/session/war_events.h"
#include "features/gvg/war/rules/protocol/client_frames.h"
#include "features/gvg/war/webu_socket_controller.h"

namespace gvg {

class WebuSocketManager : public app::Singleton<WebuSocketManager> {
 public:
  WebuSocketManager();
  void OnDestroy();

  // False if there is a connection already. It is encrypted unless the address says "ws://".
  bool Connect(const std::string& address);
  void Close() { ws->Close(); }
  bool IsDisconnected() const { return ws->ConnectStatus() == WebuSocketController::eConnectStatus::Disconnected; }
  const WebuSocketController& Socket() const { return *ws; }
  // The server doesn't let the player in, or has sent them away. A dialog tells so.
  bool IsRefused() const { return isRefused; }

  // Holds the frames back until the field has loaded, and then delivers them.
  void Prepare() { ws->prepareStatus = PrepareStatus::Prepare; }
  void ExecuteReserveCommands();

  void Send(const auto& frame) { ws->Send(ToFrame(frame)); }
  // These two name what the own player sees on its side of the field.
  void SendConstruction(eMapObjType type, int cellId, int rotate);
  void SendVirtualStick(uint8_t angle);

  template <class Event>
  rx::Observable<Event> On() const {
    return std::get<rx::Subject<Event>>(subjects);
  }

 private:
  template <class... Frames>
  void Bind();
  template <class Event>
  void Publish(const Event& event) const {
    std::get<rx::Subject<Event>>(subjects).OnNext(event);
  }

  template <class Frame>
  void UpdateModel(const Frame& frame) const;
  // Most frames change the model and are published; the others have more to do.
  template <class Frame>
  void Receive(const Frame& frame);
  void Receive(const from_server::SetId& frame);
  void Receive(const from_server::RoomJoin& frame);
  void Receive(const from_server::SyncAll& frame);
  void Receive(const from_server::SyncTime& frame);
  void Receive(const from_server::HealthCheck&) { Send(to_server::HealthOk{}); }
  void Receive(const from_server::PushMessage& frame);
  void Receive(const from_server::WarStart& frame);
  void Receive(const from_server::WarEnd& frame);
  void Receive(const from_server::MapPin& frame);
  void Receive(const from_server::Construction& frame);
  void Receive(const from_server::BattleJoin& frame);
  void Receive(const from_server::BattleCheer& frame);
  void Receive(const from_server::ArtilleryShoot& frame);
  void Receive(const from_server::BattleExit& frame);
  void Receive(const from_server::BattleFailed& frame);
  void Receive(const from_server::BattleInfoEnd& frame);
  void Receive(const from_server::CmdError& frame);

  void PublishExit(int playerNo) const;
  void SupportOwnBattle(int battleId, eTeam team, uint32_t skillId) const;

  engine::Weak<WebuSocketController> ws;
  WarSubjects subjects;
  bool isRefused = false;
  rx::CompositeDisposable subscriptions;
};

}  // namespace gvg
