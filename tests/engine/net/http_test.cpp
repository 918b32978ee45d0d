#include <gmock/gmock.h>
#include <zlib.h>

#include <fstream>
#include <thread>

#include "engine/errors.h"
#include "engine/net/http_client.h"
#include "engine/net/http_request.h"
#include "engine/net/trust.h"
#include "engine/net/url.h"
#include "loopback/http_host.h"
#include "support/real_time.h"
#include "support/temporary_folder.h"

namespace engine {
namespace {

using namespace std::chrono_literals;
using loopback::Answers;
using loopback::Fails;
using loopback::HttpHost;

void Finish(HttpRequest& request) {
  request.Send();
  const auto limit = std::chrono::steady_clock::now() + 20s;
  while (!request.IsDone() && std::chrono::steady_clock::now() < limit) HttpClient::Poll(100ms);
  ASSERT_TRUE(request.IsDone());
}

// Records the received data, and can refuse it or abort the request after a number of pieces.
struct Recorder : DownloadHandler {
  void ReceiveContentLengthHeader(uint64_t length) override { expected = length; }
  bool ReceiveData(std::string_view data) override {
    body += data;
    largest = std::max(largest, data.size());
    if (onData) onData();
    return accepts;
  }
  void CompleteContent() override { ++completions; }
  float GetProgress() override { return expected ? static_cast<float>(body.size()) / static_cast<float>(expected) : 0; }

  std::string body;
  uint64_t expected = 0;
  std::size_t largest = 0;
  int completions = 0;
  bool accepts = true;
  std::function<void()> onData;
};

TEST(Http, SendsRequestsAndReadsResponses) {
  HttpHost server;
  server.On("/load", {.body = std::string("a\0b", 3), .headers = {{"X-Date", "12.5"}, {"Content-Type", "text/plain"}}});

  HttpRequest request(server.Url("/load?name=Élan vital&id=7"));
  request.SetHeader("X-Session", "s1");
  request.SetHeader("X-Player", "");
  EXPECT_EQ(request.Progress(), -1);
  Finish(request);

  EXPECT_EQ(request.Result(), HttpResult::Success) << request.ErrorText();
  EXPECT_EQ(request.Status(), 200);
  EXPECT_EQ(request.Progress(), 1);
  EXPECT_EQ(*request.Body(), std::string("a\0b", 3));
  EXPECT_EQ(request.ReplyHeaders().find("x-DATE")->second, "12.5");

  const auto call = server.Calls().at(0);
  EXPECT_EQ(call.method, "GET");
  EXPECT_EQ(call.query, "name=%C3%89lan%20vital&id=7");
  EXPECT_EQ(call.headers.at("X-Session"), "s1");
  EXPECT_EQ(call.headers.at("X-Player"), "");
}

TEST(Http, PostsFormsAndRawBytes) {
  HttpHost server;
  server.On("/post", Answers(""));

  HttpRequest form(server.Url("/post"));
  form.SetForm({{"comment", "a&b=c d+é"}, {"ids[]", "1"}, {"ids[]", "2"}});
  Finish(form);
  // Long enough for the library to ask for permission before sending.
  HttpRequest raw(server.Url("/post"));
  raw.SetBody(std::string(2 << 20, '\0'));
  Finish(raw);

  const auto calls = server.Calls();
  EXPECT_EQ(calls.at(0).headers.at("Content-Type"), "application/x-www-form-urlencoded");
  EXPECT_EQ(calls[0].body, "comment=a%26b%3Dc%20d%2B%C3%A9&ids%5B%5D=1&ids%5B%5D=2");
  EXPECT_EQ(calls.at(1).method, "POST");
  EXPECT_EQ(calls[1].headers.at("Content-Type"), "application/octet-stream");
  EXPECT_EQ(calls[1].body.size(), 2u << 20);
  EXPECT_FALSE(calls[1].headers.contains("Expect"));
  EXPECT_EQ(*raw.Body(), "");
}

TEST(Http, DistinguishesKindsOfFailure) {
  auto server = std::make_unique<HttpHost>();
  server->On("/refuses", {.status = 503, .body = "later"});
  server->On("/moved", {.status = 302, .headers = {{"Location", "/here"}}});
  server->On("/here", Answers("found"));
  server->On("/broken", {.body = "0123456789", .breaksOffAfter = 4});
  server->On("/silent", {.body = "0123456789", .fallsSilentAfter = 0});

  struct {
    std::string url;
    HttpResult result;
    int status;
    std::optional<std::string> body;
    std::function<void(HttpRequest&)> prepare = [](HttpRequest&) {};
  } cases[] = {
      {server->Url("/refuses"), HttpResult::ProtocolError, 503, "later"},
      {server->Url("/moved"), HttpResult::Success, 200, "found"},
      // Headers that identify the player aren't sent to the target of a redirection.
      {server->Url("/moved"), HttpResult::ProtocolError, 302, "", [](auto& r) { r.SetHeader("X-Session", "s"); }},
      {server->Url("/broken"), HttpResult::ConnectionError, 200, {}},
      {server->Url("/silent"), HttpResult::ConnectionError, 200, {}, [](auto& r) { r.SetTimeout(1s); }},
      {server->Url("/silent"), HttpResult::ConnectionError, 200, {}, [](auto& r) { r.SetStallTimeout(1s); }},
      {"http://localhost:1/", HttpResult::ConnectionError, 0, {}},
      {"file:///etc/hostname", HttpResult::ConnectionError, 0, {}},
      {"", HttpResult::ConnectionError, 0, {}},
  };
  for (const auto& c : cases) {
    HttpRequest request(c.url);
    c.prepare(request);
    Finish(request);
    EXPECT_EQ(request.Result(), c.result) << c.url;
    EXPECT_EQ(request.Status(), c.status) << c.url;
    EXPECT_EQ(request.ErrorText().empty(), c.result == HttpResult::Success) << c.url;
    EXPECT_EQ(request.Progress() == -1, c.status == 0) << "there was no way to " << c.url;
    EXPECT_EQ(request.Body() ? std::optional(*request.Body()) : std::nullopt, c.body) << c.url;
  }
}

// The server processes the POST, but closes the connection before it answers. On a reused connection, HTTP libraries
// often repeat the request automatically.
TEST(Http, PostIsNeverRepeated) {
  HttpHost server;
  server.On("/warm", Answers(""));
  server.On("/buy", {.hangsUp = true});
  for (const std::string body : {"id=7", ""}) {
    server.ForgetCalls();
    HttpRequest warm(server.Url("/warm")), buy(server.Url("/buy"));
    Finish(warm);
    buy.SetBody(body);
    Finish(buy);
    EXPECT_EQ(buy.Result(), HttpResult::ConnectionError);
    EXPECT_NE(buy.ErrorText(), "");
    EXPECT_EQ(server.Calls().size(), 2u) << "body: " << body;
  }
}

// A proxy may close an idle connection.
TEST(Http, PostReplacesAClosedConnection) {
  HttpHost server;
  server.On("/warm", {.body = "0123456789", .breaksOffAfter = 10});
  server.On("/buy", Answers("bought"));
  HttpRequest warm(server.Url("/warm")), buy(server.Url("/buy"));
  Finish(warm);
  std::this_thread::sleep_for(100ms);  // gives the operating system time to notice
  buy.SetBody("id=7");
  Finish(buy);
  EXPECT_EQ(buy.Result(), HttpResult::Success) << buy.ErrorText();
}

// Returns that many megabytes of zeros, compressed.
std::string Packed(int megabytes) {
  const std::string zeros(1 << 20, '\0');
  std::string packed;
  z_stream stream{};
  deflateInit(&stream, Z_DEFAULT_COMPRESSION);
  for (int i = 0; i < megabytes; ++i) {
    std::string part(1 << 16, '\0');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(zeros.data()));
    stream.avail_in = zeros.size();
    stream.next_out = reinterpret_cast<Bytef*>(part.data());
    stream.avail_out = part.size();
    deflate(&stream, i + 1 == megabytes ? Z_FINISH : Z_FULL_FLUSH);
    packed.append(part, 0, part.size() - stream.avail_out);
  }
  deflateEnd(&stream);
  return packed;
}

TEST(Http, CompressedResponsesHaveAMaximumSize) {
  HttpHost server;
  server.On("/list", {.body = Packed(3), .headers = {{"Content-Encoding", "deflate"}}});
  server.On("/endless", {.body = Packed(257), .headers = {{"Content-Encoding", "deflate"}}});

  HttpRequest list(server.Url("/list")), endless(server.Url("/endless"));
  Finish(list);
  EXPECT_THAT(server.Calls().at(0).headers.at("Accept-Encoding"), testing::HasSubstr("deflate"));
  ASSERT_EQ(list.Result(), HttpResult::Success) << list.ErrorText();
  EXPECT_EQ(list.Body()->size(), 3u << 20);

  Finish(endless);
  EXPECT_EQ(endless.Result(), HttpResult::DataError);
  EXPECT_EQ(endless.Body(), nullptr);
}

TEST(Http, HeadersWithLineBreaksThrow) {
  HttpRequest request("http://localhost/");
  const std::pair<std::string, std::string> cases[] = {
      {"X-Name", "a\r\nX-Admin: 1"},
      {"X-Name", "a\nb"},
      {"X-Name", std::string("a\0b", 3)},
      {"X-Na me", "a"},
      {"X-Name:", "a"},
      {"", "a"},
  };
  for (const auto& [name, value] : cases) EXPECT_THROW(request.SetHeader(name, value), ArgumentError) << name;
}

TEST(Http, AbortEndsARequestAtOnce) {
  HttpHost server;
  server.On("/silent", {.body = "0123456789", .fallsSilentAfter = 4});
  const auto handler = std::make_shared<Recorder>();

  HttpRequest request(server.Url("/silent"));
  request.SetDownloadHandler(handler);
  request.Send();
  while (handler->body.empty()) HttpClient::Poll(100ms);
  EXPECT_FLOAT_EQ(request.Progress(), 0.4f);
  request.Dispose();

  EXPECT_EQ(request.Result(), HttpResult::ConnectionError);
  EXPECT_EQ(handler.use_count(), 1);
  EXPECT_EQ(handler->completions, 0);
}

TEST(Http, DownloadsUseTheirHandler) {
  HttpHost server;
  std::string content(5 << 20, '\0');
  for (std::size_t i = 0; i < content.size(); ++i) content[i] = static_cast<char>(i * 7 / 3);
  server.On("/file", Answers(content));
  server.On("/missing", {.status = 404, .body = "no such file"});

  const auto handler = std::make_shared<Recorder>();
  HttpRequest whole(server.Url("/file"));
  whole.SetDownloadHandler(handler);
  Finish(whole);
  EXPECT_EQ(whole.Result(), HttpResult::Success) << whole.ErrorText();
  EXPECT_TRUE(handler->body == content);
  EXPECT_EQ(handler->expected, content.size());
  EXPECT_EQ(handler->completions, 1);
  EXPECT_LT(handler->largest, 2u << 20) << "the body piled up in memory";
  EXPECT_EQ(whole.Body(), nullptr);

  // The handler doesn't receive the body of an error response.
  const auto untouched = std::make_shared<Recorder>();
  HttpRequest missing(server.Url("/missing"));
  missing.SetDownloadHandler(untouched);
  Finish(missing);
  EXPECT_EQ(missing.Result(), HttpResult::ProtocolError);
  EXPECT_EQ(untouched->body, "");
  EXPECT_EQ(*missing.Body(), "no such file");
}

TEST(Http, FailingHandlerCancelsTheDownload) {
  HttpHost server;
  server.On("/file", Answers(std::string(3 << 20, 'x')));

  const auto refusing = std::make_shared<Recorder>();
  refusing->accepts = false;
  const auto throwing = std::make_shared<Recorder>();
  throwing->onData = [] { throw std::runtime_error("disk full"); };
  for (const auto& handler : {refusing, throwing}) {
    HttpRequest request(server.Url("/file"));
    request.SetDownloadHandler(handler);
    Finish(request);
    EXPECT_EQ(request.Result(), HttpResult::DataError);
    EXPECT_EQ(request.Status(), 200);
    EXPECT_EQ(handler->completions, 0);
  }

  // A handler may destroy its own request.
  auto request = std::make_unique<HttpRequest>(server.Url("/file"));
  const auto ending = std::make_shared<Recorder>();
  ending->onData = [&] { request.reset(); };
  request->SetDownloadHandler(ending);
  request->Send();
  while (request) HttpClient::Poll(100ms);
  HttpClient::Poll(10ms);
  EXPECT_EQ(ending->completions, 0);
}

TEST(Http, RejectsUnverifiedServers) {
  const support::TemporaryFolder folder;
  const auto file = folder / "authorities.pem";
  const auto trust = [&](const loopback::Certificate& certificate) {
    std::ofstream(file) << certificate.certificate;
    TrustAuthorities(file);
  };
  const auto own = loopback::MakeCertificate();
  const auto foreign = loopback::MakeCertificate("example.org");
  HttpHost server(own), impostor(foreign);
  for (HttpHost* peer : {&server, &impostor}) peer->On("/", Answers("hello"));

  HttpRequest unknown(server.Url("/"));
  Finish(unknown);
  EXPECT_EQ(unknown.Result(), HttpResult::ConnectionError);

  trust(own);
  HttpRequest trusted(server.Url("/"));
  Finish(trusted);
  EXPECT_EQ(trusted.Result(), HttpResult::Success) << trusted.ErrorText();

  trust(foreign);
  HttpRequest wrongName(impostor.Url("/"));
  Finish(wrongName);
  EXPECT_EQ(wrongName.Result(), HttpResult::ConnectionError);
  EXPECT_TRUE(impostor.Calls().empty());
  TrustAuthorities({});
}

TEST(Url, IsLoopback) {
  const std::pair<const char*, bool> cases[] = {{"localhost", true},
                                                {"localhost:8080", true},
                                                {"http://127.0.0.1:80/list", true},
                                                {"https://[::1]:443/", true},
                                                {"[::2]", false},
                                                {"localhost.example.org", false},
                                                {"127.example.org", false},
                                                {"http://localhost:1@example.org/", false},
                                                {"", false}};
  for (const auto& [address, isLoopback] : cases) EXPECT_EQ(IsLoopback(address), isLoopback) << address;
}

TEST(Http, FrameLoopDeliversResponses) {
  HttpHost server;
  server.On("/", Answers("hello"));
  for (int i = 0; i < 2; ++i) {
    FrameLoop loop;
    HttpRequest request(server.Url("/"));
    request.Send();
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return request.IsDone(); }));
  }
}

TEST(Http, RequestsReuseTheConnection) {
  HttpHost server;
  server.On("/tick",
            [](const auto& call) { return call.number == 3 ? Fails(500) : Answers(std::to_string(call.number)); });
  for (int i = 1; i <= 200; ++i) {
    HttpRequest request(server.Url("/tick"));
    Finish(request);
    EXPECT_EQ(request.Status(), i == 3 ? 500 : 200);
  }
  EXPECT_EQ(server.Connections(), 1);
}

}  // namespace
}  // namespace engine
