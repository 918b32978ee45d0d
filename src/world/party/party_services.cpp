#include "world/party/party_services.h"

#include <optional>

#include "loopback/grpc_host.h"
#include "loopback/stream_queue.h"
#include "realtime/grpc/grpc_channel.h"
#include "streaming/party.grpc.pb.h"
#include "world/party/notice_service.h"
#include "world/party/party_rooms.h"

namespace world {
namespace {

// Returns the session that the call carries, and its player; 0 if it is invalid.
NoticeService::Caller FindCaller(const grpc::ServerContextBase& call, const PartyServices::PlayerOf& playerOf) {
  const auto found = call.client_metadata().find(realtime::kSessionKey);
  if (found == call.client_metadata().end()) return {};
  const std::string session(found->second.data(), found->second.size());
  return {playerOf(session), session};
}

uint64_t CallerOf(const grpc::ServerContextBase& call, const PartyServices::PlayerOf& playerOf) {
  return FindCaller(call, playerOf).playerId;
}

grpc::Status RefuseCaller() { return {grpc::StatusCode::UNAUTHENTICATED, "The session is not that player's."}; }

// Each stream is read on its own thread. One mutex protects the rooms.
class PartyService : public LumoParty::LumoParty::Service {
 public:
  using Response = ::LumoParty::PartyResponse;

  PartyService(NoticeService& notices, const PartyServices::PlayerOf& playerOf)
      : playerOf(playerOf),
        rooms([this](uint64_t playerId, const Response& response) { Write(playerId, response); },
              [this, &notices](uint64_t playerId, const auto& event) {
                if (!guests || !guests->Knows(playerId)) return notices.Send(playerId, event);
                return guests->BeInvited(playerId, event.invited().partyid());
              }) {}

  void Step(int64_t nowMs) {
    const std::lock_guard lock(guard);
    rooms.Step(nowMs);
    if (guests) guests->Step(nowMs);
  }

  PartyServices::LockedRooms Rooms() { return {guard, rooms}; }

  void Welcome(const proto::PlayerSummaryList& players) {
    const std::lock_guard lock(guard);
    guests.emplace(rooms, players);
  }

  std::vector<uint64_t> GuestsInParties() {
    const std::lock_guard lock(guard);
    return guests ? guests->InParties() : std::vector<uint64_t>();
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

  grpc::Status SearchRooms(grpc::ServerContext* context, const ::LumoParty::PartySearchRequest* request,
                           ::LumoParty::PartySearchResponse* response) override {
    const uint64_t playerId = CallerOf(*context, playerOf);
    if (playerId == 0) return RefuseCaller();
    const std::lock_guard lock(guard);
    *response = rooms.Search(playerId, *request);
    return grpc::Status::OK;
  }

  grpc::Status IsPartyMember(grpc::ServerContext* context, const ::LumoParty::IsPartyMemberRequest* request,
                             ::LumoParty::IsPartyMemberResponse* response) override {
    if (CallerOf(*context, playerOf) == 0) return RefuseCaller();
    const std::lock_guard lock(guard);
    response->set_is_member(rooms.IsMember(request->player_id(), request->room_id()));
    return grpc::Status::OK;
  }

  grpc::Status Connect(grpc::ServerContext* context, Stream* stream) override {
    const uint64_t playerId = CallerOf(*context, playerOf);
    if (playerId == 0) return RefuseCaller();
    Queue queue(*context, *stream);
    const auto isCurrent = [&] { return sessions.contains(playerId) && sessions.at(playerId) == &queue; };

    // A new stream replaces the player's old one at once, even before its first request.
    std::unique_lock lock(guard);
    if (auto* const older = std::exchange(sessions[playerId], &queue)) {
      older->CutOff();
      rooms.Disconnected(playerId);
    }
    ::LumoParty::PartyRequest request;
    const auto read = [&] {
      lock.unlock();
      const bool hasRequest = stream->Read(&request);
      lock.lock();
      return hasRequest && isCurrent();
    };
    const bool isTheirs = read() && request.resume_room().player_id() == playerId;
    for (bool goesOn = isTheirs; goesOn; goesOn = read()) rooms.Handle(playerId, request);
    if (!isCurrent()) return grpc::Status::CANCELLED;
    sessions.erase(playerId);
    rooms.Disconnected(playerId);
    return isTheirs ? grpc::Status::OK : RefuseCaller();
  }

  void Write(uint64_t playerId, const Response& response) {
    if (guests && guests->Knows(playerId)) return guests->Hear(playerId, response);
    if (sessions.contains(playerId)) sessions.at(playerId)->Send(response);
  }

  const PartyServices::PlayerOf& playerOf;
  std::mutex guard;
  std::map<uint64_t, Queue*> sessions;  // by player
  PartyRooms rooms;
  std::optional<PartyGuests> guests;
};

}  // namespace

struct PartyServices::Running {
  explicit Running(PlayerOf whose) : playerOf(std::move(whose)) {}

  const PlayerOf playerOf;
  NoticeService notices{[this](const auto& call) { return FindCaller(call, playerOf); }};
  PartyService party{notices, playerOf};
  loopback::GrpcHost host{{&party, &notices}};
};

PartyServices::PartyServices(PlayerOf playerOf) : running(std::make_unique<Running>(std::move(playerOf))) {}
PartyServices::~PartyServices() = default;

std::string PartyServices::Address() const { return running->host.Address(); }
void PartyServices::Step(int64_t nowMs) { running->party.Step(nowMs); }
void PartyServices::Welcome(const proto::PlayerSummaryList& guests) { running->party.Welcome(guests); }
std::map<std::string, PartyGuests::BattleParty> PartyServices::GuestsByBattle() const {
  return running->party.GuestsByBattle();
}
PartyServices::LockedRooms PartyServices::Rooms() { return running->party.Rooms(); }
std::vector<uint64_t> PartyServices::WhoIsHere() const {
  auto ids = running->notices.Listeners();
  const auto guests = running->party.GuestsInParties();
  ids.insert(ids.end(), guests.begin(), guests.end());
  return ids;
}
void PartyServices::BeginBattle(const std::string& battle) { running->party.BeginBattle(battle); }
void PartyServices::CutStream(uint64_t playerId) { running->party.Cut(playerId); }

std::vector<uint64_t> PartyServices::Listening() const { return running->notices.Listeners(); }
bool PartyServices::Notify(uint64_t playerId, const LumoNotify::NotifyEvent& event) {
  return running->notices.Send(playerId, event);
}
void PartyServices::NotifyAll(const LumoNotify::NotifyEvent& event) { running->notices.SendAll(event); }

void PartyServices::Kill(uint64_t playerId) {
  LumoParty::PartyResponse notice;
  notice.set_kill(1);
  running->party.Send(playerId, notice);
}

}  // namespace world
