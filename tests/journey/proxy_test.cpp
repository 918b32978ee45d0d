// The servers of a real game stand behind proxies. These encrypt, and end streams that are silent for long.

#include <fstream>

#include "engine/net/trust.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "proto/account.pb.h"
#include "schema/record.h"
#include "support/expected_error.h"
#include "support/forward_proxy.h"
#include "support/journey_test.h"
#include "support/record.h"
#include "support/sample_ids.h"
#include "support/tls_front.h"
#include "world/party/party_services.h"

namespace {

struct BehindProxies : support::JourneyTest {
  explicit BehindProxies(std::string host = "localhost") : host(std::move(host)) {
    std::ofstream(folder / "authorities.pem") << certificate.certificate;
    engine::TrustAuthorities(folder / "authorities.pem");
    game::UseLocalWorld("https://" + AddressOf(api) + "/");  // as a browser shows it
    world.Server().Tamper([this](const loopback::HttpCall& call, loopback::HttpAnswer& answer) {
      if (call.path != "/etc") return;
      auto settings = *schema::Decode<proto::Etc>(answer.body);
      auto& services = *settings.mutable_host();
      services.set_multiplay("wss://" + AddressOf(battles.emplace(certificate, services.multiplay())));
      services.set_realtime("wss://" + AddressOf(chat.emplace(certificate, services.realtime())));
      services.set_party("https://" + AddressOf(party));
      services.set_notify("https://" + AddressOf(notices));
      answer.body = schema::Encode(settings);
    });
  }
  ~BehindProxies() override { engine::TrustAuthorities({}); }

  std::string AddressOf(const support::TlsFront& front) const {
    const auto address = front.Address();
    return host + address.substr(address.rfind(':'));
  }

  static constexpr std::chrono::seconds kPatience{2};
  const std::string host;
  const loopback::Certificate certificate = loopback::MakeCertificate(host);
  const support::TlsFront api{certificate, world.Address()};
  const support::TlsFront party{certificate, world.Parties().Address(), kPatience};
  const support::TlsFront notices{certificate, world.Parties().Address(), kPatience};
  std::optional<support::TlsFront> battles, chat;
};

// The proxy ends the stream of notices just before an invitation.
TEST_F(BehindProxies, InvitationsArriveAfterALongSilence) {
  player.keepsRealTime = [] { return true; };
  player.WalkHome();
  for (const std::string group : {"Frogs", "Newts", "Toads"}) {
    WaitUntil([&, ended = notices.EndedStreams()] { return notices.EndedStreams() > ended; });
    auto invitation = Record<LumoNotify::NotifyEvent>("inviteGroup { invitedBy: '7' }");
    invitation.mutable_invitegroup()->set_roomname(group);
    EXPECT_TRUE(world.Parties().Notify(sample::kMira, invitation));
    WaitForText("invites you to the group \"" + group + "\".");
  }
}

// The party's own stream is silent while its members talk elsewhere.
TEST_F(BehindProxies, PartySurvivesALongSilence) {
  const support::ExpectedError ended("Received RST_STREAM");
  LogIn();
  Settle();
  player.keepsRealTime = [] { return true; };
  auto& own = social::party::GrpcManager::Instance().Party();
  Await(own.ConnectAndCreateRoomAsync());
  const auto room = own.CurrentRoom()->Id();
  WaitUntil([&] { return party.EndedStreams() > 1; });
  WaitUntil([&] { return own.IsInRoom(); });
  EXPECT_EQ(own.CurrentRoom()->Id(), room);
  EXPECT_FALSE(Shows("lost"));
}

// In many offices and schools, only a proxy leads to other machines.
struct InAnOffice : BehindProxies {
  InAnOffice() : BehindProxies("game.invalid") {}
  const support::ForwardProxy office;
};

TEST_F(InAnOffice, ReachesEachServiceThroughTheProxy) {
  player.WalkHome();
  for (const auto* const service :
       std::initializer_list<const support::TlsFront*>{&api, &party, &notices, &*battles, &*chat})
    EXPECT_THAT(office.Requests(), testing::Contains(testing::StartsWith("CONNECT " + AddressOf(*service))));
}

}  // namespace
