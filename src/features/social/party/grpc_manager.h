// The connections to the party and notification services. A login opens them, a soft reset ends them.

#pragma once

#include <memory>

#include "app/singleton.h"
#include "engine/rx/disposable.h"
#include "engine/task/task.h"

namespace realtime {
class ConnectStreamingHub;
class Notify;
class PartyClient;
}  // namespace realtime

namespace social::party {

class GrpcManager : public app::Singleton<GrpcManager> {
 public:
  GrpcManager();
  ~GrpcManager();

  // Once the player's data is there. Fails when the party service can't be reached; the player was told so.
  engine::Task<> InitializeGrpc();
  bool IsInitialized() const { return isInitialized; }

  // Throws InvalidOperation before the login.
  const realtime::Notify& Notify() const;
  // Whether the party service still held a place in a room for the player. Only then the connection to it stays open.
  bool IsInRoom() const { return party != nullptr; }

 private:
  engine::Task<> Initialize();
  engine::Task<bool> ResumeRoom();
  void ListenToNotices();

  bool isInitialized = false;
  std::unique_ptr<realtime::PartyClient> client;
  std::unique_ptr<realtime::ConnectStreamingHub> party;
  std::unique_ptr<realtime::Notify> notify;
  engine::Task<> initialization;
  rx::CompositeDisposable subscriptions;
};

}  // namespace social::party
