// A guest with a modified client tries to act as another player at each of the world's services.

#include <grpcpp/channel.h>

#include <boost/asio/ip/tcp.hpp>

#include "app/build_information/server_information.h"
#include "engine/net/http_request.h"
#include "engine/net/web_socket.h"
#include "features/gvg/war/rules/protocol/client_frames.h"
#include "features/gvg/war/rules/protocol/frame_effects.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "proto/account.pb.h"
#include "proto/social.pb.h"
#include "realtime/events/message_protocol.h"
#include "realtime/events/raise_event.h"
#include "realtime/grpc/grpc_channel.h"
#include "realtime/relay/frames.h"
#include "realtime/service/mailbox.h"
#include "realtime/service/protocol.h"
#include "realtime/service/room_operations.h"
#include "schema/record.h"
#include "streaming/notify.grpc.pb.h"
#include "streaming/party.grpc.pb.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/handlers/social/player_summaries.h"
#include "world/party/party_services.h"

namespace world {
namespace {

namespace protocol = realtime::protocol;
using boost::asio::ip::tcp;
using realtime::LinkState;

// The victim plays through the normal client, while the guest has only a session string that the
// methods below present over connections of their own. Most of these methods try one service with
// a given player id and return whether it let them in, which allows a single table to run them
// all.
struct AccessControl : support::JourneyTest {
  static constexpr uint64_t kGuest = 8, kVictim = 7;

  AccessControl() {
    LogIn();  // as the victim, whose client keeps running
    world.AddPlayer(kGuest);
    session = world.OpenSession(kGuest);
  }

  // Gathers a socket's frames and state in a mailbox, where the test can wait for them. The
  // callbacks hold the address of this object, so it must stay where it was made.
  struct Line {
    Line(const std::string& url, engine::HttpHeaders headers)
        : socket(url,
                 {.onOpen = [this] { mailbox.SetState(LinkState::Open); },
                  .onMessage = [this](auto, std::string_view frame) { mailbox.Put(std::string(frame)); },
                  .onClose = [this](int, const auto&) { mailbox.SetState(LinkState::Closed); }},
                 std::move(headers)) {
      socket.Connect();
    }
    // Must come before the socket: it then exists before the first callback can run, and is
    // destroyed only after the socket.
    realtime::Mailbox mailbox;
    engine::WebSocket socket;
  };
  // Returns the server's next frame, or an empty one if it closes the connection.
  std::string Answer(Line& line) {
    std::optional<std::string> frame;
    // Takes a frame before looking at the state, so an answer sent just before the server closed
    // the connection still counts.
    WaitUntil([&] { return (frame = line.mailbox.Take()) || line.mailbox.State() == LinkState::Closed; });
    return frame.value_or("");
  }

  int Send(const std::string& path, engine::HttpHeaders headers) {
    engine::HttpRequest request(world.Address() + path);
    // The session goes with each request, even when a test has cleared it; the header is then
    // present but empty.
    headers["X-Kelpa-App-Session"] = session;
    for (const auto& [name, value] : headers) request.SetHeader(name, value);
    request.SetBody("");
    request.Send();
    WaitUntil([&] { return request.IsDone(); });
    return request.Status();
  }

  bool EntersApi(uint64_t playerId) {
    // The player id travels apart from the session, so the server has to check that they belong
    // together.
    return Send("/player/sync", {{"X-Kelpa-App-PlayerId", std::to_string(playerId)}}) == 200;
  }

  bool EntersBattles(uint64_t playerId) {
    proto::MultiplayAuthenticate login;
    login.set_player_id(playerId);
    login.set_session(session);
    Line line("ws://" + Servers().multiplayAddress, {});
    line.socket.Send(protocol::Encode(protocol::Authenticate{"", "", login.SerializeAsString()}));
    // The server greets an accepted player with a Clock notice. Any other first frame is a
    // refusal.
    return std::holds_alternative<protocol::Clock>(protocol::DecodeNotice(Answer(line)));
  }

  // Creates the room or joins it.
  bool EntersRoom(const std::string& room,
                  const realtime::RoomOptions& options = realtime::RoomCreate::GetLobbyRoomOptions(4)) {
    proto::MultiplayAuthenticate login;
    login.set_player_id(kGuest);
    login.set_session(session);
    Line line("ws://" + Servers().multiplayAddress, {});
    line.socket.Send(protocol::Encode(protocol::Authenticate{"", "", login.SerializeAsString()}));
    line.socket.Send(protocol::Encode(protocol::CreateRoom{room, options, true}));
    // Other notices may come first, such as the Clock that answers the login, so it reads on until
    // one of them decides the matter.
    while (true) {
      const auto notice = protocol::DecodeNotice(Answer(line));
      if (std::holds_alternative<protocol::EnteredRoom>(notice)) return true;
      if (std::holds_alternative<protocol::EnteringFailed>(notice)) return false;
    }
  }

  // Subscribes to the channel that tells a player of their unread posts.
  bool EntersChat(uint64_t playerId) {
    using realtime::OpCode;
    Line line(Servers().realtimeUri, {});
    zuzoderaz::Channel own;
    own.add_channels("_badge_" + std::to_string(playerId));
    line.socket.Send(realtime::Serialize(realtime::RequestHead{1, OpCode::Auth}) + session);
    line.socket.Send(realtime::Serialize(realtime::RequestHead{2, OpCode::Subscribe}) + own.SerializeAsString());
    // The first answer belongs to the login and is dropped. The second, to the subscription,
    // decides.
    Answer(line);
    return realtime::Deserialize<realtime::FrameHead>(Answer(line)).code != OpCode::Error;
  }

  std::string WarAddress() const { return app::ServerInformation::Instance().FormatGvgUrl(1) + "/"; }
  bool EntersWar(uint64_t playerId) {
    // The session is given when the connection opens, and the player id only later in a frame, so
    // the server must remember whose session it was.
    Line line(WarAddress(), {{"token", session}});
    line.socket.Send(gvg::ToFrame(gvg::to_server::SetId{playerId, 1}));
    // A frame begins with the byte of its command, and the server accepts by answering SetId with
    // SetId. A closed connection gives an empty string, which counts as a refusal.
    return Answer(line).starts_with(static_cast<char>(gvg::eCom::SetId));
  }
  // Logs in as the guest, and then tries to change to another player.
  bool ChangesPlayerInWar(uint64_t playerId) {
    Line line(WarAddress(), {{"token", session}});
    line.socket.Send(gvg::ToFrame(gvg::to_server::SetId{kGuest, 1}));
    // Takes the answer to the first SetId, or it would be mistaken for the answer to the second.
    Answer(line);
    line.socket.Send(gvg::ToFrame(gvg::to_server::SetId{playerId, 1}));
    return Answer(line).starts_with(static_cast<char>(gvg::eCom::SetId));
  }

  static auto Channel(const std::string& address) {
    return realtime::GrpcChannel(address, realtime::KeepAlive::Party()).Calls();
  }
  bool EntersParties(uint64_t playerId) {
    grpc::ClientContext call;
    call.AddMetadata(realtime::kSessionKey, session);
    const auto stream = LumoParty::LumoParty::NewStub(Channel(Servers().partyAddress))->Connect(&call);
    LumoParty::PartyRequest request;
    request.mutable_resume_room()->set_player_id(playerId);
    LumoParty::PartyResponse reply;
    // A refused player gets no reply: the server ends the stream and Read returns false.
    const bool isIn = stream->Write(request) && stream->Read(&reply);
    call.TryCancel();
    return isIn;
  }
  // As the guest, whose client claims these properties.
  bool JoinsParty(LumoParty::JoinType::Enum type, const std::string& room, social::party::PlayerProperty claim) {
    grpc::ClientContext call;
    call.AddMetadata(realtime::kSessionKey, session);
    const auto stream = LumoParty::LumoParty::NewStub(Channel(Servers().partyAddress))->Connect(&call);
    LumoParty::PartyRequest resume, join;
    resume.mutable_resume_room()->set_player_id(kGuest);
    join.mutable_join_room()->set_type(type);
    join.mutable_join_room()->set_room_id(room);
    *join.mutable_join_room()->mutable_player_property() = claim.GetDeltaCustomProperty();
    LumoParty::PartyResponse reply;
    // The player has to be known before they can join, so the requests go in this order, each
    // waiting for its reply. Both use the same object, which holds the answer to the join
    // afterwards. A refused join arrives as an error in that reply, not as the end of the stream.
    for (const auto* request : {&resume, &join}) EXPECT_TRUE(stream->Write(*request) && stream->Read(&reply));
    call.TryCancel();
    return !reply.has_error();
  }
  bool HearsNotices(uint64_t playerId) {
    grpc::ClientContext call;
    call.AddMetadata(realtime::kSessionKey, session);
    LumoNotify::NotifyRequest request;
    request.set_userid(std::to_string(playerId));
    const auto stream = LumoNotify::LumoNotify::NewStub(Channel(Servers().notifyAddress))->Notify(&call, request);
    std::atomic<bool> isOver = false, isHeard = false;
    // Read blocks until an event arrives or the stream ends, so it needs a thread of its own while
    // this one sends events.
    std::thread reading([&] {
      LumoNotify::NotifyEvent event;
      // Stored before isOver, so the result is final once the other thread sees that reading is
      // over.
      isHeard = stream->Read(&event);
      isOver = true;
    });
    LumoNotify::NotifyEvent event;
    event.set_generic("{}");
    WaitUntil([&] {
      // Sends again on each check, since an event sent before the server has registered the
      // listener would be missed.
      world.Parties().NotifyAll(event);
      return isOver.load();
    });
    reading.join();
    call.TryCancel();
    return isHeard;
  }

  static const app::World& Servers() { return app::ServerInformation::Instance().CurrentWorld(); }

  std::string session;
};

TEST_F(AccessControl, SessionsOpenOnlyTheirOwnPlayer) {
  // All have the same signature, so a further service needs one method and one row here.
  const std::pair<const char*, bool (AccessControl::*)(uint64_t)> doors[] = {
      {"the API", &AccessControl::EntersApi},
      {"battles", &AccessControl::EntersBattles},
      {"the chat", &AccessControl::EntersChat},
      {"the war", &AccessControl::EntersWar},
      {"the war, later", &AccessControl::ChangesPlayerInWar},
      {"parties", &AccessControl::EntersParties},
      {"notices", &AccessControl::HearsNotices}};
  for (const auto& [door, enters] : doors) {
    // The guest's own entry comes first: it proves that the request itself works, so the refusals
    // after it are due to the player or the session.
    EXPECT_TRUE((this->*enters)(kGuest)) << door;
    EXPECT_FALSE((this->*enters)(kVictim)) << door;
    session.clear();
    EXPECT_FALSE((this->*enters)(kGuest)) << door << " without a session";
    session = world.OpenSession(kGuest);
  }
}

TEST_F(AccessControl, PartyBattleRoomsAreForMembers) {
  auto& party = social::party::GrpcManager::Instance().Party();
  Await(party.ConnectAndCreateRoomAsync());
  // Replaces the part after the last dot, so that "a.1" would become "a.99". This covers a later
  // battle of the same party, not only the next one.
  const std::string next = party.CurrentRoom()->BattleId(), later = next.substr(0, next.rfind('.')) + ".99";
  for (const auto& room : {next, later}) EXPECT_FALSE(EntersRoom(room)) << room;
  // A room that belongs to no party stays open to the guest, so the refusals above depend on the
  // room's name.
  EXPECT_TRUE(EntersRoom("anybody's"));
  Await(party.LeaveRoomAsync());
  EXPECT_TRUE(EntersRoom(next)) << "the party is gone";
}

// Another referee would ignore the leader's battle.
TEST_F(AccessControl, MembersCantChooseTheRefereeOfAPartysRoom) {
  // The guest gets there first and brings other options than the lobby's. The victim then enters
  // the same room with the usual ones.
  EXPECT_TRUE(EntersRoom("party", realtime::RoomCreate::GetBackgroundRoomOptions()));
  Await(realtime::RoomCreate::JoinOrCreate("party", realtime::RoomCreate::GetLobbyRoomOptions(4)));
  bool hasBegun = false;
  // Subscribes before sending, so the event can't be missed. It is declared after hasBegun, which
  // its callback writes to, and so ends before it.
  const rx::Disposable begun =
      realtime::RaiseEvent::ObserveEventWithCode(realtime::EvCode::BattleEnter).Subscribe([&](const auto&) {
        hasBegun = true;
      });
  realtime::RaiseEvent::SendAll(realtime::EvCode::BattleEnter,
                                realtime::Table{{"stage_id", int32_t{sample::kBossStage}}});
  WaitUntil([&] { return hasBegun; });
}

TEST_F(AccessControl, GuildPartyIgnoresClaimedMembership) {
  using social::party::RoomProperty;
  constexpr uint64_t kGuild = 4;
  ChangePlayer("guild_info { guild_id: 4 }");
  // The world's own record now says that the guest has no guild, while the victim is in guild 4.
  world.Player(kGuest).Get<proto::StoredData>().clear_guild_info();
  auto& party = social::party::GrpcManager::Instance().Party();
  Await(party.ConnectAndCreateRoomAsync(RoomProperty::With(LumoParty::RoomVisibility::Guild)));
  party.CurrentRoom()->SetGuildId(kGuild);
  // Setting the guild changes only the client's copy of the room; this call sends it to the
  // server.
  Await(party.UpdateRoomPropertyAsync());

  EXPECT_FALSE(JoinsParty(LumoParty::JoinType::Rescue, "", {})) << "as a helper in a raid that doesn't exist";
  social::party::PlayerProperty claim;
  // The claim names the right guild, so only a look at the stored player can reveal that the guest
  // isn't a member.
  claim.SetGuildId(kGuild);
  EXPECT_FALSE(JoinsParty(LumoParty::JoinType::Join, party.CurrentRoom()->Id(), claim));
}

TEST_F(AccessControl, PartyIgnoresClaimedPower) {
  // The world looks only at the decks of players who listen to notices.
  grpc::ClientContext listening;
  listening.AddMetadata(realtime::kSessionKey, session);
  LumoNotify::NotifyRequest guest;
  guest.set_userid(std::to_string(kGuest));
  const auto notices = LumoNotify::LumoNotify::NewStub(Channel(Servers().notifyAddress))->Notify(&listening, guest);
  // Opening the stream isn't enough: the test goes on only when the world lists the guest as a
  // listener.
  WaitUntil([&] { return std::ranges::count(world.Parties().Listening(), kGuest) > 0; });
  uint32_t power = 0;
  // Takes the power that the world itself computes from the guest's data, to set the room's demand
  // right at the limit.
  world.Edit(kGuest, [&power](Request& request) { power = PowerOf(request, kGuest); });
  auto& party = social::party::GrpcManager::Instance().Party();
  Await(party.ConnectAndCreateRoomAsync());
  social::party::PlayerProperty claim;
  // Ten times the real power would meet both demands below, so a refusal shows that the claim was
  // ignored.
  claim.SetPower(10 * power);
  for (const bool isWeak : {true, false}) {
    // With a real power of 1000 the room first asks for 1001, which refuses the guest, and then
    // for 1000, which lets them in. The demand is met by an equal power.
    party.CurrentRoom()->SetPower(isWeak ? power + 1 : power);
    Await(party.UpdateRoomPropertyAsync());
    player.Wait(1.5);  // it does so once a second
    EXPECT_EQ(JoinsParty(LumoParty::JoinType::Join, party.CurrentRoom()->Id(), claim), !isWeak);
  }
  listening.TryCancel();
}

TEST_F(AccessControl, NewerStreamEndsTheOlder) {
  using std::chrono::system_clock;
  // A second session of the same player stands for another client; the first one remains valid.
  const std::string others = world.OpenSession(kGuest);
  grpc::ClientContext calls[5];
  for (auto& call : calls) {
    // A context serves only one call. The first two are notice streams of one client, the next two
    // its party streams, and the last is the other client's notice stream.
    call.AddMetadata(realtime::kSessionKey, &call == &calls[4] ? others : session);
    // Ends a blocked Read after 20 seconds if the server doesn't end the older stream.
    call.set_deadline(system_clock::now() + std::chrono::seconds(20));
  }
  const auto notices = LumoNotify::LumoNotify::NewStub(Channel(Servers().notifyAddress));
  LumoNotify::NotifyRequest whose;
  whose.set_userid(std::to_string(kGuest));
  const auto older = notices->Notify(&calls[0], whose);
  WaitUntil([&] { return std::ranges::count(world.Parties().Listening(), kGuest) > 0; });
  // Streams of one client may arrive in the wrong order. It opens the newer one again, unless another client listens.
  const auto newer = notices->Notify(&calls[1], whose);
  LumoNotify::NotifyEvent event;
  EXPECT_FALSE(older->Read(&event));
  // The status tells the client why its stream ended: CANCELLED if the same session opened
  // another, ABORTED if a different session did.
  EXPECT_EQ(older->Finish().error_code(), grpc::StatusCode::CANCELLED);
  const auto anothers = notices->Notify(&calls[4], whose);
  EXPECT_FALSE(newer->Read(&event));
  EXPECT_EQ(newer->Finish().error_code(), grpc::StatusCode::ABORTED);

  const auto parties = LumoParty::LumoParty::NewStub(Channel(Servers().partyAddress));
  LumoParty::PartyRequest resume;
  resume.mutable_resume_room()->set_player_id(kGuest);
  LumoParty::PartyResponse reply;
  const auto first = parties->Connect(&calls[2]);
  // Waits for the reply before opening the second stream, so it is certain which of them is older.
  EXPECT_TRUE(first->Write(resume) && first->Read(&reply));
  const auto second = parties->Connect(&calls[3]);
  EXPECT_TRUE(second->Write(resume) && second->Read(&reply));
  EXPECT_FALSE(first->Read(&reply));
  EXPECT_EQ(first->Finish().error_code(), grpc::StatusCode::CANCELLED);
  for (auto& call : calls) call.TryCancel();
}

TEST_F(AccessControl, RequestsFromWebPagesAreRefused) {
  // One page reveals itself by a foreign origin. The other has none, but asks for a host name that
  // isn't the world's.
  const engine::HttpHeaders pages[] = {{{"Origin", "https://example.org"}}, {{"Host", "example.org"}}};
  for (const auto& page : pages) {
    EXPECT_EQ(Send("/etc", page), 403) << page.begin()->first;
    Line line("ws://" + Servers().multiplayAddress, page);
    // Waits for the attempt to be decided either way, so a connection that is still opening
    // doesn't pass for a refused one.
    WaitUntil([&] { return line.mailbox.State() != LinkState::Opening; });
    EXPECT_EQ(line.mailbox.State(), LinkState::Closed) << page.begin()->first;
  }
  // The same request without these headers succeeds, so the refusals above come from the headers
  // and not from the path.
  EXPECT_EQ(Send("/etc", {}), 200);
  // Pictures of a page have no origin, just as an address that the user has typed.
  EXPECT_EQ(Send("/etc", {{"Sec-Fetch-Site", "cross-site"}}), 403);
  EXPECT_EQ(Send("/etc", {{"Sec-Fetch-Site", "none"}}), 200);
}

// Another account on the machine listens on [::1] at the ports of the world. It would receive sessions there.
struct OtherAccount : support::JourneyTest {
  OtherAccount() {
    ListenAt(world.Address());
    // The ports of the other services are known only from the answer to "/etc", so they are read
    // from it on its way to the client. The listeners are then in place before the client can
    // connect.
    world.Server().Tamper([this](const loopback::HttpCall& call, const loopback::HttpAnswer& answer) {
      if (call.path != "/etc") return;
      const auto services = schema::Decode<proto::Etc>(answer.body)->host();
      for (const auto& address : {services.multiplay(), services.realtime(), services.party()}) ListenAt(address);
    });
  }

  void ListenAt(const std::string& address) {
    EXPECT_THAT(address, testing::Not(testing::HasSubstr("localhost"))) << "on some machines it also means [::1]";
    const auto port = static_cast<uint16_t>(std::stoi(address.substr(address.rfind(':') + 1)));
    // Keyed by port, so a repeated "/etc" request finds the listener already there and doesn't
    // bind the port twice.
    listeners.try_emplace(port, io, tcp::endpoint(boost::asio::ip::address_v6::loopback(), port));
  }

  // Declared before the listeners, which use it and have to be destroyed first.
  boost::asio::io_context io;
  std::map<uint16_t, tcp::acceptor> listeners;
};

TEST_F(OtherAccount, HearsNothing) {
  LogIn();
  // One for the world's address and three for the services. With fewer, the loop below would prove
  // less than it seems to.
  ASSERT_EQ(listeners.size(), 4u);
  for (auto& [port, listener] : listeners) {
    boost::system::error_code error;
    // Without this, accept would wait for a connection that should never come. Now it reports
    // would_block when nobody has connected, and success if the client had tried this address.
    listener.non_blocking(true);
    listener.accept(error);
    EXPECT_EQ(error, boost::asio::error::would_block) << port;
  }
}

}  // namespace
}  // namespace world
