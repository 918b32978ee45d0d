#include "world/party/party_services.h"

#include <chrono>
#include <mutex>
#include <optional>
#include <thread>

#include "loopback/grpc_host.h"
#include "loopback/stream_queue.h"
#include "streaming/notify.grpc.pb.h"
#include "streaming/party.grpc.pb.h"
#include "world/party/party_rooms.h"

namespace world {
namespace {

// Writes events to the players who listen.
class NotifyService : public LumoNotify::LumoNotify::Service {
 public:
  bool Send(uint64_t playerId, const ::LumoNotify::NotifyEvent& event) {
    const std::lock_guard lock(guard);
    const auto listener = listeners.find(std::to_string(playerId));
    if (listener == listeners.end()) return false;
    listener->second->Send(event);
    return true;
  }
  std::vector<uint64_t> Listeners() {
    const std::lock_guard lock(guard);
    std::vector<uint64_t> ids;
    for (const auto& [player, queue] : listeners) ids.push_back(std::strtoull(player.c_str(), nullptr, 10));
    return ids;
  }
  void SendAll(const ::LumoNotify::NotifyEvent& event) {
    const std::lock_guard lock(guard);
    for (const auto& [player, queue] : listeners) queue->Send(event);
  }

 private:
  using Writer = grpc::ServerWriter<::LumoNotify::NotifyEvent>;
  using Queue = loopback::StreamQueue<::LumoNotify::NotifyEvent, Writer>;

  grpc::Status Notify(grpc::ServerContext* context, const ::LumoNotify::NotifyRequest* request,
                      Writer* writer) override {
    Queue queue(*context, *writer);
    std::unique_lock lock(guard);
    listeners[request->userid()] = &queue;
    lock.unlock();
    while (!context->IsCancelled()) std::this_thread::sleep_for(std::chrono::milliseconds(20));
    lock.lock();
    std::erase_if(listeners, [&queue](const auto& listener) { return listener.second == &queue; });
    return grpc::Status::CANCELLED;
  }

  std::mutex guard;
  std::map<std::string, Queue*> listeners;
};

// Each stream is read on a thread of its own. One lock covers the rooms.
class PartyService : public LumoParty::LumoParty::Service {
 public:
  using Response = ::LumoParty::PartyResponse;

  explicit PartyService(NotifyService& notify)
      : rooms([this](uint64_t playerId, const Response& response) { Write(playerId, response); },
              [this, &notify](uint64_t playerId, const auto& event) {
                if (!guests || !guests->Knows(playerId)) return notify.Send(playerId, event);
                guests->BeInvited(playerId, event.invited().partyid());
                return true;
              }) {}

  void Step(int64_t nowMs) {
    const std::lock_guard lock(guard);
    rooms.Step(nowMs);
    if (guests) guests->Step(nowMs);
  }

  void SetBlocked(std::map<uint64_t, std::set<uint64_t>> byPlayer) {
    const std::lock_guard lock(guard);
    rooms.blocked = std::move(byPlayer);
  }

  void Welcome(const proto::PlayerSummaryList& players) {
    const std::lock_guard lock(guard);
    guests.emplace(rooms, players);
  }

  std::vector<uint64_t> GuestsInParties() {
    const std::lock_guard lock(guard);
    return guests ? guests->InParties() : std::vector<uint64_t>();
  }

  bool IsLeader(uint64_t playerId, const std::string& battle) {
    const std::lock_guard lock(guard);
    const auto* const room = rooms.FindRoom(playerId);
    return room && room->leader_player_id() == playerId && BattleOf(*room) == battle;
  }

  bool IsMatched(uint64_t playerId) {
    const std::lock_guard lock(guard);
    const auto* const room = rooms.FindRoom(playerId);
    return room && social::party::RoomProperty(room->property()).IsAutoMatchCompleted();
  }

  bool MayChat(uint64_t playerId, const std::string& channel) {
    const std::lock_guard lock(guard);
    return rooms.MayChat(playerId, channel);
  }

  auto GuestsByBattle() {
    const std::lock_guard lock(guard);
    return guests ? guests->ByBattle() : std::map<std::string, PartyGuests::BattleParty>();
  }
  void BeginBattle(const std::string& battle) {
    const std::lock_guard lock(guard);
    if (guests) guests->BeginBattle(battle);
  }

  void Send(uint64_t playerId, const Response& notice) {
    const std::lock_guard lock(guard);
    Write(playerId, notice);
  }

  void Cut(uint64_t playerId) {
    const std::lock_guard lock(guard);
    if (sessions.contains(playerId)) sessions.at(playerId)->CutOff();
  }

 private:
  using Stream = grpc::ServerReaderWriter<Response, ::LumoParty::PartyRequest>;
  using Queue = loopback::StreamQueue<Response, Stream>;

  grpc::Status SearchRooms(grpc::ServerContext*, const ::LumoParty::PartySearchRequest* request,
                           ::LumoParty::PartySearchResponse* response) override {
    const std::lock_guard lock(guard);
    *response = rooms.Search(*request);
    return grpc::Status::OK;
  }

  grpc::Status IsPartyMember(grpc::ServerContext*, const ::LumoParty::IsPartyMemberRequest* request,
                             ::LumoParty::IsPartyMemberResponse* response) override {
    const std::lock_guard lock(guard);
    response->set_is_member(rooms.IsMember(request->player_id(), request->room_id()));
    return grpc::Status::OK;
  }

  grpc::Status Connect(grpc::ServerContext* context, Stream* stream) override {
    ::LumoParty::PartyRequest request;
    if (!stream->Read(&request) || !request.has_resume_room()) {
      return {grpc::StatusCode::FAILED_PRECONDITION, "A stream starts with resume_room."};
    }
    const uint64_t playerId = request.resume_room().player_id();
    Queue queue(*context, *stream);
    const auto isCurrent = [&] { return sessions.contains(playerId) && sessions.at(playerId) == &queue; };

    // A player's newer stream takes the place of the older, whose end may be noticed later.
    std::unique_lock lock(guard);
    if (sessions.contains(playerId)) rooms.Disconnected(playerId);
    sessions[playerId] = &queue;
    for (bool hasRequest = true; hasRequest && isCurrent();) {
      rooms.Handle(playerId, request);
      lock.unlock();
      hasRequest = stream->Read(&request);
      lock.lock();
    }
    if (!isCurrent()) return grpc::Status::CANCELLED;
    sessions.erase(playerId);
    rooms.Disconnected(playerId);
    return grpc::Status::OK;
  }

  void Write(uint64_t playerId, const Response& response) {
    if (guests && guests->Knows(playerId)) return guests->Hear(playerId, response);
    if (sessions.contains(playerId)) sessions.at(playerId)->Send(response);
  }

  std::mutex guard;
  std::map<uint64_t, Queue*> sessions;
  PartyRooms rooms;
  std::optional<PartyGuests> guests;
};

}  // namespace

struct PartyServices::Running {
  NotifyService notify;
  PartyService party{notify};
  loopback::GrpcHost host{{&party, &notify}};
};

PartyServices::PartyServices() : running(std::make_unique<Running>()) {}
PartyServices::~PartyServices() = default;

std::string PartyServices::Address() const { return running->host.Address(); }
void PartyServices::Step(int64_t nowMs) { running->party.Step(nowMs); }
void PartyServices::Welcome(const proto::PlayerSummaryList& guests) { running->party.Welcome(guests); }
std::map<std::string, PartyGuests::BattleParty> PartyServices::GuestsByBattle() const {
  return running->party.GuestsByBattle();
}
bool PartyServices::IsLeader(uint64_t playerId, const std::string& battle) const {
  return running->party.IsLeader(playerId, battle);
}
bool PartyServices::IsMatched(uint64_t playerId) const { return running->party.IsMatched(playerId); }
bool PartyServices::MayChat(uint64_t playerId, const std::string& channel) const {
  return running->party.MayChat(playerId, channel);
}
std::vector<uint64_t> PartyServices::WhoIsHere() const {
  auto ids = running->notify.Listeners();
  const auto guests = running->party.GuestsInParties();
  ids.insert(ids.end(), guests.begin(), guests.end());
  return ids;
}
void PartyServices::SetBlocked(std::map<uint64_t, std::set<uint64_t>> byPlayer) {
  running->party.SetBlocked(std::move(byPlayer));
}
void PartyServices::BeginBattle(const std::string& battle) { running->party.BeginBattle(battle); }
void PartyServices::CutStream(uint64_t playerId) { running->party.Cut(playerId); }

std::vector<uint64_t> PartyServices::Listening() const { return running->notify.Listeners(); }
bool PartyServices::Notify(uint64_t playerId, const LumoNotify::NotifyEvent& event) {
  return running->notify.Send(playerId, event);
}
void PartyServices::NotifyAll(const LumoNotify::NotifyEvent& event) { running->notify.SendAll(event); }

void PartyServices::Kill(uint64_t playerId) {
  LumoParty::PartyResponse notice;
  notice.set_kill(1);
  running->party.Send(playerId, notice);
}

}  // namespace world
