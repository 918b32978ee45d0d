#include "engine/net/web_socket.h"

#include <dlfcn.h>
#include <gmock/gmock.h>
#include <netdb.h>

#include <condition_variable>
#include <fstream>
#include <thread>

#include "engine/errors.h"
#include "engine/net/trust.h"
#include "support/environment_variable.h"
#include "support/forward_proxy.h"
#include "support/temporary_folder.h"
#include "support/tls_front.h"
#include "support/web_socket_peer.h"

namespace engine {
namespace {

using namespace std::chrono_literals;
using support::WebSocketLine;
using support::WebSocketPeer;

std::atomic<bool> isLookingUp = false;

// Records the events of a socket as lines of text.
class Diary {
 public:
  void Note(const std::string& line) {
    const std::lock_guard lock(guard);
    lines.push_back(line);
    changed.notify_all();
  }

  WebSocketEvents Events() {
    return {
        .onOpen = [this] { Note("open"); },
        .onMessage =
            [this](WebSocketMessage kind, std::string_view data) {
              constexpr std::string_view kKinds[] = {"text ", "binary ", "ping "};
              Note(std::string(kKinds[static_cast<int>(kind)]) + std::string(data));
            },
        .onError =
            [this](const std::string& reason) {
              Note("error");
              const std::lock_guard lock(guard);
              error = reason;
            },
        .onClose = [this](int code, const std::string&) { Note("close " + std::to_string(code)); },
    };
  }

  std::string Error() {
    const std::lock_guard lock(guard);
    return error;
  }

  std::vector<std::string> WaitFor(const std::string& last) {
    std::unique_lock lock(guard);
    EXPECT_TRUE(changed.wait_for(lock, 20s, [&] { return std::ranges::find(lines, last) != lines.end(); })) << last;
    return lines;
  }

 private:
  std::mutex guard;
  std::condition_variable changed;
  std::vector<std::string> lines;
  std::string error;
};

void Echo(WebSocketLine& line) {
  while (const auto message = line.Read()) line.Send(*message);
}

TEST(WebSocket, MessagesKeepTheirOrder) {
  WebSocketPeer server([](WebSocketLine& line) {
    line.SendText(line.target + " " + line.headers.at("token"));
    line.Ping("there?");
    Echo(line);
  });
  Diary diary;
  WebSocket socket(server.Url("/connection?room=1"), diary.Events(), {{"token", "t1"}});
  EXPECT_FALSE(socket.IsAlive());
  socket.Connect();
  socket.Send("first", [&](bool sent) { diary.Note(sent ? "first sent" : "first lost"); });
  diary.WaitFor("binary first");
  EXPECT_TRUE(socket.IsAlive());
  socket.Send(std::string(300000, 'x'));
  socket.Send("last");
  diary.WaitFor("binary last");
  socket.Close();

  const auto lines = diary.WaitFor("close 1000");
  EXPECT_THAT(lines, testing::IsSupersetOf({"text /connection?room=1 t1", "ping there?", "first sent"}));
  EXPECT_EQ(lines.front(), "open");
  EXPECT_EQ(lines[lines.size() - 3].size(), 300007u);
  EXPECT_EQ(lines.back(), "close 1000");
  EXPECT_FALSE(socket.IsAlive());
}

TEST(WebSocket, PingMeasuresTheRoundTrip) {
  WebSocketPeer server(Echo);
  Diary diary;
  WebSocket socket(server.Url(), diary.Events());
  const auto note = [&](auto roundTrip) { diary.Note(roundTrip && *roundTrip < 10s ? "answered" : "unanswered"); };
  socket.Ping(note);
  diary.WaitFor("unanswered");
  socket.Connect();
  socket.Ping(note);
  diary.WaitFor("answered");
}

TEST(WebSocket, ReportsTheReasonOfItsEnd) {
  WebSocketPeer polite([](WebSocketLine& line) { line.Close(4001, "full"); });
  WebSocketPeer rude([](WebSocketLine&) {});
  const auto nobody = [] { return WebSocketPeer(Echo).Url(); }();
  const std::pair<std::string, std::vector<std::string>> cases[] = {
      {polite.Url(), {"open", "close 4001"}},
      {rude.Url(), {"open", "error", "close 1006"}},
      // onClose is also called if no server answers, since code that reconnects waits for it.
      {nobody, {"error", "close 1006"}},
      {"ws://no-such-host.invalid/", {"error", "close 1006"}},
  };
  for (const auto& [url, expected] : cases) {
    Diary diary;
    WebSocket socket(url, diary.Events());
    socket.Connect();
    EXPECT_EQ(diary.WaitFor(expected.back()), expected) << url;
    socket.Send("late", [&](bool sent) { diary.Note(sent ? "sent" : "lost"); });
    diary.WaitFor("lost");
  }
}

TEST(WebSocket, ReconnectsAfterClosing) {
  WebSocketPeer server(Echo);
  Diary first, second;
  Diary* diary = &first;
  WebSocket socket(server.Url(), {.onOpen = [&] { diary->Note("open"); },
                                  .onClose = [&](int, const std::string&) { diary->Note("closed"); }});
  socket.Connect();
  socket.Connect();
  first.WaitFor("open");
  socket.Close();
  first.WaitFor("closed");
  diary = &second;
  socket.Connect();
  second.WaitFor("open");
  EXPECT_EQ(server.Connections(), 2);
}

TEST(WebSocket, NoCallbacksAfterItsDestruction) {
  WebSocketPeer server(Echo);
  Diary diary;
  auto socket = std::make_unique<WebSocket>(server.Url(), diary.Events());
  socket->Connect();
  diary.WaitFor("open");
  socket->Send("hello", [&](bool) { diary.Note("sent"); });
  socket.reset();
  auto expected = diary.WaitFor("open");

  // A callback may destroy the socket.
  std::unique_ptr<WebSocket> own;
  own = std::make_unique<WebSocket>(server.Url(),
                                    WebSocketEvents{.onOpen =
                                                        [&] {
                                                          own.reset();
                                                          diary.Note("gone");
                                                        },
                                                    .onClose = [&](int, const std::string&) { diary.Note("closed"); }});
  own->Connect();
  expected.push_back("gone");
  EXPECT_EQ(diary.WaitFor("gone"), expected);
}

std::string At(const std::string& host, const WebSocketPeer& peer) {
  const auto url = peer.Url();
  return url.substr(0, url.find("://") + 3) + host + url.substr(url.rfind(':'));
}

TEST(WebSocket, RejectsUnverifiedServers) {
  const support::TemporaryFolder folder;
  const auto file = folder / "authorities.pem";
  const auto own = loopback::MakeCertificate();
  const auto foreign = loopback::MakeCertificate("example.org");
  WebSocketPeer server(Echo, own), impostor(Echo, foreign);
  struct {
    std::string url;
    std::optional<loopback::Certificate> trusted;
    std::string outcome, reason;
  } cases[] = {{server.Url(), {}, "close 1006", "self-signed certificate"},
               {server.Url(), own, "open", ""},
               {At("localhost", impostor), foreign, "close 1006", "hostname mismatch"},
               {impostor.Url(), foreign, "close 1006", "IP address mismatch"}};
  for (const auto& c : cases) {
    if (c.trusted) std::ofstream(file) << c.trusted->certificate;
    TrustAuthorities(c.trusted ? file : "");
    Diary diary;
    WebSocket socket(c.url, diary.Events());
    socket.Connect();
    diary.WaitFor(c.outcome);
    EXPECT_THAT(diary.Error(), testing::HasSubstr(c.reason));
  }
  TrustAuthorities({});
}

// Some machines have no entry for "localhost", and an address in numbers has no name to look up.
TEST(WebSocket, KnownAddressesNeedNoLookUp) {
  const support::TemporaryFolder folder;
  const auto file = folder / "authorities.pem";
  const std::pair<std::string, std::string> cases[] = {
      {"localhost", "localhost"}, {"127.0.0.1", "127.0.0.1"}, {"[::ffff:127.0.0.1]", "::ffff:127.0.0.1"}};
  const support::EnvironmentVariable direct("no_proxy", "*");
  for (const auto& [host, name] : cases) {
    const auto certificate = loopback::MakeCertificate(name);
    std::ofstream(file) << certificate.certificate;
    TrustAuthorities(file);
    const WebSocketPeer plain(Echo), encrypted(Echo, certificate);
    for (const auto* const peer : {&plain, &encrypted}) {
      const auto url = At(host, *peer);
      Diary diary;
      WebSocket socket(url, diary.Events());
      socket.Connect();
      EXPECT_EQ(diary.WaitFor("open").front(), "open") << url;
    }
  }
  TrustAuthorities({});
}

TEST(WebSocket, ReachesOtherMachinesThroughAProxy) {
  const support::TemporaryFolder folder;
  const auto file = folder / "authorities.pem";
  const auto certificate = loopback::MakeCertificate("elsewhere.invalid"),
             proxyCertificate = loopback::MakeCertificate();
  std::ofstream(file) << certificate.certificate << proxyCertificate.certificate;
  TrustAuthorities(file);
  const WebSocketPeer plain(Echo), encrypted(Echo, certificate);
  const support::ForwardProxy proxy;
  const auto tryOut = [](const std::string& url, const std::string& outcome) {
    Diary diary;
    WebSocket socket(url, diary.Events());
    socket.Connect();
    diary.WaitFor(outcome);
    return diary.Error();
  };
  for (const auto* const peer : {&plain, &encrypted}) {
    tryOut(At("elsewhere.invalid", *peer), "open");
    const auto request = proxy.Requests().back();
    EXPECT_THAT(request, testing::StartsWith("CONNECT elsewhere.invalid:"));
    EXPECT_THAT(request, testing::HasSubstr("Proxy-Authorization: Basic b2ZmaWNlOnNlY3JldA=="));  // office:secret
  }
  EXPECT_THAT(tryOut("wss://elsewhere.invalid:1", "close 1006"), testing::HasSubstr("403"));
  {
    const support::TlsFront front(proxyCertificate, proxy.Address());
    const support::EnvironmentVariable encryptedProxy("https_proxy", "https://" + front.Address());
    EXPECT_THAT(tryOut(At("elsewhere.invalid", encrypted), "close 1006"), testing::HasSubstr("encrypted proxy"));
  }

  const auto count = proxy.Requests().size();
  const support::EnvironmentVariable direct("no_proxy", "elsewhere.invalid");
  tryOut(plain.Url(), "open");
  tryOut(At("elsewhere.invalid", encrypted), "close 1006");
  EXPECT_EQ(proxy.Requests().size(), count);
  TrustAuthorities({});
}

TEST(WebSocketDeathTest, ProcessEndsDuringANameLookUp) {
  const support::EnvironmentVariable direct("no_proxy", "silent.example");
  GTEST_FLAG_SET(death_test_style, "threadsafe");  // starts the network thread again in the child process
  const auto start = std::chrono::steady_clock::now();
  EXPECT_EXIT(
      {
        WebSocket socket("ws://silent.example/", {});
        socket.Connect();
        while (!isLookingUp) std::this_thread::yield();
        std::exit(0);
      },
      testing::ExitedWithCode(0), "");
  EXPECT_LT(std::chrono::steady_clock::now() - start, 8s);
}

TEST(WebSocket, InvalidAddressesAndHeadersThrow) {
  for (const auto* url : {"", "http://localhost/", "localhost", "ws://"})
    EXPECT_THROW(WebSocket(url, {}), ArgumentError) << url;
  EXPECT_THROW(WebSocket("ws://localhost/", {}, {{"token", "a\r\nb"}}), ArgumentError);
}

}  // namespace
}  // namespace engine

// Replaces the system's name look-up, which is slow for "silent.example" and doesn't know "localhost".
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
  if (name && std::string_view(name) == "silent.example") {
    engine::isLookingUp = true;
    std::this_thread::sleep_for(std::chrono::seconds(10));
    return EAI_AGAIN;
  }
  if (name && std::string_view(name) == "localhost") return EAI_NONAME;
  static const auto look = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  return look(name, service, hints, found);
}
