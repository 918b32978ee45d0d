#include "world/party_services.h"

#include <chrono>
#include <thread>

#include "loopback/grpc_host.h"
#include "streaming/notify.grpc.pb.h"
#include "streaming/party.grpc.pb.h"

namespace world {
namespace {

using LumoParty::PartyRequest;
using LumoParty::PartyResponse;

class Parties : public LumoParty::LumoParty::Service {
  grpc::Status SearchRooms(grpc::ServerContext*, const ::LumoParty::PartySearchRequest*,
                           ::LumoParty::PartySearchResponse*) override {
    return grpc::Status::OK;
  }

  grpc::Status Connect(grpc::ServerContext*, grpc::ServerReaderWriter<PartyResponse, PartyRequest>* stream) override {
    for (PartyRequest request; stream->Read(&request);) {
      PartyResponse answer;
      answer.set_message_id(request.message_id());
      answer.mutable_error()->set_code(::LumoParty::ErrorCode::NotInRoom);
      if (!stream->Write(answer)) break;
    }
    return grpc::Status::OK;
  }
};

class News : public LumoNotify::LumoNotify::Service {
  // Stays open as long as the player listens.
  grpc::Status Notify(grpc::ServerContext* context, const ::LumoNotify::NotifyRequest*,
                      grpc::ServerWriter<::LumoNotify::NotifyEvent>*) override {
    while (!context->IsCancelled()) std::this_thread::sleep_for(std::chrono::milliseconds(20));
    return grpc::Status::CANCELLED;
  }
};

}  // namespace

struct PartyServices::Running {
  Parties party;
  News notify;
  loopback::GrpcHost peer{{&party, &notify}};
};

PartyServices::PartyServices() : running(std::make_unique<Running>()) {}
PartyServices::~PartyServices() = default;

std::string PartyServices::Address() const { return running->peer.Address(); }

}  // namespace world
