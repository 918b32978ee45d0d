#include "features/social/party/grpc_manager.h"

#include "app/build_information/server_information.h"
#include "app/cloud/cloud_service_listener.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "master/queries/jobs.h"
#include "pmaster/job.pb.h"
#include "proto/user_data.pb.h"
#include "puser/player.pb.h"
#include "realtime/grpc/connect_streaming_hub.h"
#include "realtime/grpc/notify.h"
#include "realtime/grpc/party_client.h"
#include "realtime/service/connect_patiently.h"
#include "realtime/service/multiplay_view.h"
#include "realtime/service/realtime_client.h"
#include "scene/navigation/transition.h"

namespace social::party {
namespace {

using app::StoredContext;
using engine::Task;

// What the other members of a room may know of the player.
LumoParty::CustomProperty PropertyOf(const puser::Player& player) {
  LumoParty::CustomProperty property;
  auto& texts = *property.mutable_map();
  texts["nickname"] = player.nickname();
  for (const auto* none : {"stage_id", "in_lobby", "playable", "ready"}) texts[none] = "0";
  if (const auto job = master::JobMaster::FindById(player.job_id())) texts["role"] = std::to_string(job->role_id());
  const auto guild = StoredContext::Instance().Get<proto::GuildInfo>();
  if (guild && guild->guild_id() != 0) texts["guild_id"] = std::to_string(guild->guild_id());
  return property;
}

}  // namespace

GrpcManager::GrpcManager() = default;
GrpcManager::~GrpcManager() {
  if (initialization) initialization.Dispose();  // whoever logs in holds it too
}

const realtime::Notify& GrpcManager::Notify() const {
  if (!notify) throw engine::InvalidOperation("Nobody has logged in yet.");
  return *notify;
}

Task<> GrpcManager::InitializeGrpc() {
  initialization = Initialize();
  return initialization;
}

Task<> GrpcManager::Initialize() {
  const auto& world = app::ServerInformation::Instance().CurrentWorld();
  subscriptions.Clear();
  party.reset();
  client = std::make_unique<realtime::PartyClient>(world.partyAddress);
  notify = std::make_unique<realtime::Notify>(world.notifyAddress);

  const auto view = realtime::RealtimeClient::Current().Setup().view;
  const auto connecting = realtime::ConnectPatiently(view, realtime::ExternalErrorCode::FailedConnectParty(),
                                                     [this] { return ResumeRoom(); });
  const bool isConnected = co_await connecting;
  if (!isConnected) {
    view->ShowOverRetry();
    throw engine::Cancelled("The party service can't be reached.");
  }
  ListenToNotices();
  isInitialized = true;
}

Task<bool> GrpcManager::ResumeRoom() {
  const auto player = StoredContext::Instance().Get<puser::Player>();
  auto connection = client->CreateConnectStream([](const realtime::PartyResponse&) {});
  const auto asked = connection->ResumeRoomAsync(player->id(), PropertyOf(*player));
  realtime::PartyResponse answer;
  try {
    answer = co_await asked;
  } catch (const engine::Cancelled&) {
    co_return false;  // the connection broke
  }
  const auto& error = answer->error();
  if (answer->has_error() && error.code() != LumoParty::ErrorCode::NotInRoom) {
    engine::LogError(engine::Format("code:{0} message:{1}", static_cast<int>(error.code()), error.message()));
    co_return false;
  }
  if (answer->has_join_room()) party = std::move(connection);
  co_return true;
}

void GrpcManager::ListenToNotices() {
  const auto& stored = StoredContext::Instance();
  subscriptions << stored.ObserveStoredData<puser::Setting>().Subscribe([this](const auto& setting) {
    notify->SetDisabled(setting->push_all() == 0);
  }) << scene::SoftReset::ObserveSoftReset().Subscribe([this](auto) { notify->SetDisabled(true); });
  notify->StartEvent(stored.Get<puser::Player>()->id(), app::CloudServiceListener::Instance().Token());
}

}  // namespace social::party
