#include "world/game_world.h"

#include <google/protobuf/text_format.h>

#include <chrono>
#include <map>
#include <mutex>
#include <sstream>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/base64.h"
#include "master/text_tables.h"
#include "pcommon/common.pb.h"
#include "proto/account.pb.h"
#include "proto/nocontent.pb.h"
#include "proto/social.pb.h"
#include "realtime/server/realtime_server.h"
#include "realtime/server/relay_server.h"
#include "realtime/server/web_socket_host.h"
#include "schema/record.h"
#include "world/answers.h"
#include "world/party_services.h"
#include "world/resources.h"

namespace world {
namespace {

using loopback::HttpAnswer;
using loopback::HttpCall;

constexpr uint64_t kPlayer = 7;
constexpr int64_t kSessionSeconds = 24 * 60 * 60;

int64_t Now() {
  using namespace std::chrono;
  return floor<seconds>(system_clock::now().time_since_epoch()).count();
}

// Nobody checks the signature: the client can't, and this world lets everybody in.
std::string NewToken() {
  return engine::EncodeBase64(R"({"alg":"none"})") + "." +
         engine::EncodeBase64(R"({"exp":)" + std::to_string(Now() + kSessionSeconds) + "}") + ".local";
}

HttpAnswer Replies(std::string body) {
  return {.status = 200,
          .body = std::move(body),
          .headers = {{"X-Kelpa-Date", std::to_string(Now())}, {"Content-Type", "application/x-protobuf"}}};
}

// The player hears back what they changed.
HttpAnswer UpdateSetting(const HttpCall& call) {
  proto::Nocontent record;
  auto& setting = *record.mutable_stored_data()->mutable_setting();
  setting.set_player_id(kPlayer);
  std::istringstream form(call.body);
  for (std::string name, value; std::getline(form, name, '=') && std::getline(form, value, '&');) {
    const auto* const field = setting.GetDescriptor()->FindFieldByName(name);
    if (field) setting.GetReflection()->SetUInt32(&setting, field, value == "1");
  }
  return Replies(schema::Encode(record));
}

}  // namespace

struct GameWorld::State {
  explicit State(const Settings& settings) : State(settings, *master::ReadTextTables(settings.folder / "master")) {}
  State(const Settings& settings, const google::protobuf::Message& rows)
      : folder(settings.folder),
        tables(schema::Encode(rows)),
        resources(rows, folder / "resources"),
        http({}, settings.port) {
    http.OnOthers([this](const HttpCall& call) { return Answer(call); });
  }

  HttpAnswer Answer(const HttpCall& call) {
    if (const auto changed = Changed(call)) return *changed;
    if (const auto* file = resources.Find(call.path)) return loopback::Answers(*file);
    try {
      const auto known = answers.find(call.path);
      return known == answers.end() ? Written(call.path) : known->second();
    } catch (const std::exception& problem) {
      engine::LogError(problem.what());
      return Refuses("level: 0 code: 1 msg: \"The local world is broken, see its log.\"");
    }
  }

  std::optional<HttpAnswer> Changed(const HttpCall& call) {
    Change change;
    {
      const std::lock_guard lock(guard);
      const auto found = changes.find(call.path);
      if (found == changes.end()) return std::nullopt;
      change = found->second;
    }
    return change(call);
  }

  HttpAnswer Written(const std::string& path) const {
    const auto record = ReadAnswer(folder / "answers", path);
    if (!record) engine::LogWarning("Nobody wrote an answer for " + path + ": it gets an empty one.");
    return Replies(record ? schema::Encode(*record) : "");
  }

  HttpAnswer Etc() const {
    const auto record = ReadAnswer(folder / "answers", "/etc");
    auto& host = *dynamic_cast<proto::Etc&>(*record).mutable_host();
    host.set_multiplay("localhost:" + std::to_string(battles.Port()));
    host.set_realtime("ws://localhost:" + std::to_string(chat.Port()));
    host.set_party(party.Address());
    host.set_notify(party.Address());
    return Replies(schema::Encode(*record));
  }

  static HttpAnswer Authorize() {
    proto::AccountAuthorize record;
    record.set_token(NewToken());
    return Replies(schema::Encode(record));
  }

  HttpAnswer Certificate() const {
    proto::AccountCertificate record;
    auto& version = *record.mutable_version();
    version.set_application("0.0.0");
    version.set_master(NumberOf(tables));
    version.set_resource(resources.Version());
    return Replies(schema::Encode(record));
  }

  // Always all of them: there are few.
  HttpAnswer ResourceList() const {
    HttpAnswer answer = Replies(schema::Encode(resources.List()));
    answer.headers["X-Kelpa-App-Resource-Cnt"] = std::to_string(resources.List().resource().size());
    return answer;
  }

  const std::filesystem::path folder;
  const std::string tables;
  const Resources resources;
  std::mutex guard;
  std::map<std::string, Change> changes = {{"/setting/update", UpdateSetting}};
  const std::map<std::string, std::function<HttpAnswer()>> answers = {
      {"/etc", [this] { return Etc(); }},
      {"/account/authorize", Authorize},
      {"/account/certificate", [this] { return Certificate(); }},
      {"/master/all", [this] { return Replies(tables); }},
      {"/resource/list/android", [this] { return ResourceList(); }},
  };

  realtime::WebSocketHost battles{0}, chat{0};
  realtime::RealtimeServer battleServer{{.authenticate = [](const std::string& credential) {
    const auto login = schema::Decode<proto::MultiplayAuthenticate>(credential);
    return realtime::RealtimeServer::Login{.userId = std::to_string(login->player_id())};
  }}};
  realtime::RelayServer chatServer{{
      .findPlayer = [](const std::string&) { return kPlayer; },
      .describe = [](uint64_t) { return proto::ChatUser(); },
      .now = Now,
  }};
  PartyServices party;
  loopback::HttpHost http;  // last: it answers at once
};

GameWorld::GameWorld(const Settings& settings) : state(std::make_unique<State>(settings)) {}
GameWorld::~GameWorld() = default;

std::string GameWorld::Address() const { return state->http.Url(); }
loopback::HttpHost& GameWorld::Server() { return state->http; }

void GameWorld::ChangeAnswers(const std::string& path, Change change) {
  const std::lock_guard lock(state->guard);
  state->changes[path] = std::move(change);
}

HttpAnswer GameWorld::Refuses(const std::string& error) {
  pcommon::Error record;
  if (!google::protobuf::TextFormat::ParseFromString(error, &record)) {
    throw engine::FormatError("This is no error record: " + error);
  }
  HttpAnswer answer = Replies(schema::Encode(record));
  answer.status = 400;
  return answer;
}

void GameWorld::Step(int64_t milliseconds) {
  while (auto link = state->battles.Accept()) state->battleServer.Accept(std::move(link));
  while (auto link = state->chat.Accept()) state->chatServer.Accept(std::move(link));
  state->battleServer.Step(milliseconds);
  state->chatServer.Step();
}

}  // namespace world
