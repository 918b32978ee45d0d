/*
 * Sends one player request to the given world's server on construction and passes the outcome to
 * response, which replays it to late subscribers. A refusal other than a missing network becomes a
 * reply too, so a row needs to handle replies only. The callbacks capture this, so the object has
 * to stay at its address.
 */
#include "features/home/title/world_information.h"

#include "net/auth/authorization.h"
#include "net/errors/proto_error.h"
#include "net/web_config.h"
#include "pcommon/common.pb.h"
#include "proto/player.pb.h"

namespace home {
namespace {

net::Call<proto::PlayerExist> AskForPlayer(const app::ApiDomain& world, net::ErrorHandler handler) {
  return net::Authorization::AskForPlayer()
      .With(net::RequestOption::None)  // the player can select other worlds meanwhile
      .To(net::ProtoHttpConfig::CreateWebConfig(world))
      .HandledBy(std::move(handler));
}

}  // namespace

WorldInformation::WorldInformation(const app::ApiDomain& apiDomain, uint32_t latestNumber,
                                   const OfflineQuestion& offline)
    : apiDomain(apiDomain), isLatest(apiDomain.number == latestNumber) {
  // If one world's server fails, the others can still be selected. Only a missing network affects all.
  const auto handle = [this, offline](const net::ProtoRequestException& refusal) {
    using Level = net::ProtoError::Level;
    if (refusal.level == static_cast<int64_t>(Level::NotReachable)) {
      // If three worlds fail together, the first finds no task and opens the dialog, and the other
      // two return that same task. A failure after the dialog is done opens a new one.
      if (!*offline || offline->IsDone()) *offline = net::HandleError(refusal);
      return *offline;
    }
    const auto closed = std::make_shared<proto::PlayerExist>();
    *closed->mutable_error() = *refusal.error;
    // Set after the copy, which would otherwise overwrite it. The original code is kept, and this
    // level is what makes the row show maintenance.
    closed->mutable_error()->set_level(static_cast<int64_t>(Level::Maintenance));
    response.OnNext(closed);
    return engine::Finished(false);
  };
  request << AskForPlayer(apiDomain, handle).Subscribe([this](const Response& reply) { response.OnNext(reply); });
}

}  // namespace home
