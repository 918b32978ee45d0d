#include "features/social/party/grpc_manager.h"

#include "app/build_information/server_information.h"
#include "app/cloud/cloud_service_listener.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/text/blank.h"
#include "features/social/party/party_notification.h"
#include "features/social/party/raid_membership.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "master/look_up.h"
#include "net/auth/authorization_sequence.h"
#include "pmaster/job.pb.h"
#include "proto/user_data.pb.h"
#include "puser/player.pb.h"
#include "realtime/grpc/notify.h"
#include "realtime/service/multiplay_view.h"
#include "realtime/service/realtime_client.h"
#include "scene/navigation/transition.h"

namespace social::party {

GrpcManager::GrpcManager() = default;
GrpcManager::~GrpcManager() {
  if (initialization) initialization.Dispose();  // held by callers who are waiting for the login
}

PartyInstance& GrpcManager::Party() const {
  if (!party) throw engine::InvalidOperation("Party instaince is null.");
  return *party;
}

const realtime::Notify& GrpcManager::Notify() const {
  if (!notify) throw engine::InvalidOperation("Nobody has logged in yet.");
  return *notify;
}

bool GrpcManager::IsInRoom() { return Exists() && Instance().party && Instance().party->IsInRoom(); }

bool GrpcManager::IsInRoomOrMatching() {
  return IsInRoom() || (Exists() && Instance().party && Instance().party->Matching().IsRunning());
}

engine::Task<> GrpcManager::InitializeGrpc() {
  initialization.Dispose();
  initialization = Initialize();
  return initialization;
}

engine::Task<> GrpcManager::Initialize() {
  const auto& world = app::ServerInformation::Instance().CurrentWorld();
  subscriptions.Clear();
  notification.reset();
  const auto& login = realtime::RealtimeClient::Current().Setup();
  notify = std::make_unique<realtime::Notify>(world.notifyAddress, login.session.token);
  party = engine::IsBlank(world.partyAddress)
              ? std::make_shared<PartyInstance>()
              : std::make_shared<PartyInstance>(world.partyAddress, login.session.token, login.view);
  CurrentParty::Instance().party = party;
  notification = std::make_unique<PartyNotification>(*party, notify->NotifyAsObservable());
  // The player may have gone elsewhere while the connection was lost.
  const auto returns = party->EventListener().ObserveJoinRoom().Where([](const auto& event) { return event.isRejoin; });
  subscriptions << scene::LifeCycle::ObserveBind().AsUnit().Merge(returns.AsUnit()).Subscribe([](auto) {
    LeaveRaidPartyElsewhere();
  });

  const auto& stored = app::StoredContext::Instance();
  const auto player = stored.Get<puser::Player>();
  const auto job = master::Find<pmaster::Job>(player->job_id());
  const auto guild = stored.Get<proto::GuildInfo>();
  const bool isConnected = co_await party->InitializeAsync(player->id(), player->nickname(), job ? job->role_id() : 0,
                                                           guild ? guild->guild_id() : 0);
  if (!isConnected && !party->IsOffline()) {
    throw engine::Cancelled("The party service can't be reached.");
  }
  if (!party->IsInRoom()) party->Disconnect();
  ListenToNotices();
  subscriptions << net::AuthorizationSequence::KeepSessionValid().Owned();
  isInitialized = true;
}

void GrpcManager::ListenToNotices() {
  const auto& stored = app::StoredContext::Instance();
  subscriptions << stored.ObserveStoredData<puser::Setting>().Subscribe(
      [this](const auto& setting) { notify->SetQuiet(setting->push_all() == 0); });
  // The client begins anew. If another one has taken its place, it must not take it back meanwhile.
  subscriptions << scene::SoftReset::ObserveSoftReset().Subscribe([this](auto) {
    notify->SetDisabled(true);
    party->Dispose();
  });
  // If another client of the player listens, this one stops: both would take the chat from each other again and again.
  subscriptions << notify->ObserveTakenOver().Subscribe(
      [view = realtime::RealtimeClient::Current().Setup().view](rx::Unit) {
        if (view) view->ShowTakenOver();
      });
  notify->StartEvent(stored.Get<puser::Player>()->id(), [] { return app::CloudServiceListener::Instance().Token(); });
}

}  // namespace social::party
