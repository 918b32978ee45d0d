// The connection to the war server. A frame is applied to the model before it is published:
//
//   auto& server = WebuSocketManager::Instance();
//   subscriptions << server.On<from_server::Respawn>().Subscribe([](const auto& respawn) { … });
//   server.Send(to_server::BattleCheer{battleId});
//
// It outlives the field, like the model (war_sgl.h). A lost connection isn't reopened: the client restarts.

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

  // Returns false if a connection exists already. The connection is encrypted unless the address begins with "ws://".
  bool Connect(const std::string& address);
  void Close() { ws->Close(); }
  bool IsDisconnected() const { return ws->ConnectStatus() == WebuSocketController::eConnectStatus::Disconnected; }
  const WebuSocketController& Socket() const { return *ws; }
  // The server has refused or removed the player, who sees the reason in a dialog.
  bool IsRefused() const { return isRefused; }

  // Prepare holds frames back while the field loads; ExecuteReserveCommands delivers them.
  void Prepare() { ws->prepareStatus = PrepareStatus::Prepare; }
  void ExecuteReserveCommands();

  void Send(const auto& frame) { ws->Send(ToFrame(frame)); }
  // SendConstruction and SendVirtualStick take cells and directions as the own player sees the field.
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
  // By default a frame changes the model and is published. The overloads do more.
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
