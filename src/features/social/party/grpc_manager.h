// The connections to the party and notification services. A login opens them, a soft reset ends them.

#pragma once

#include <memory>

#include "app/singleton.h"
#include "engine/rx/disposable.h"
#include "engine/task/task.h"

namespace realtime {
class Notify;
}

namespace social::party {

class PartyInstance;
class PartyNotification;

class GrpcManager : public app::Singleton<GrpcManager> {
 public:
  GrpcManager();
  ~GrpcManager();

  // Call it once the player's data has loaded. Fails if the party service can't be reached, after a message to the
  // player.
  engine::Task<> InitializeGrpc();
  bool IsInitialized() const { return isInitialized; }

  // Both functions throw InvalidOperation before the login.
  PartyInstance& Party() const;  // in rules/party_instance.h
  const realtime::Notify& Notify() const;

  // Both functions return false before the login.
  static bool IsInRoom();
  static bool IsInRoomOrMatching();

 private:
  engine::Task<> Initialize();
  void ListenToNotices();

  bool isInitialized = false;
  std::unique_ptr<realtime::Notify> notify;
  std::shared_ptr<PartyInstance> party;
  std::unique_ptr<PartyNotification> notification;
  engine::Task<> initialization;
  rx::CompositeDisposable subscriptions;
};

}  // namespace social::party
