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

  // Once the player's data is there. Fails when the party service can't be reached; the player was told so.
  engine::Task<> InitializeGrpc();
  bool IsInitialized() const { return isInitialized; }

  // Both throw InvalidOperation before the login.
  PartyInstance& Party() const;  // in rules/party_instance.h
  const realtime::Notify& Notify() const;

  // Both are false before the login.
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
