#include "world/server/http_frontend.h"

#include "app/build_information/build_information.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "net/errors/proto_error.h"
#include "pcommon/common.pb.h"
#include "schema/record.h"
#include "world/server/api.h"

namespace world {

using loopback::HttpAnswer;
using loopback::HttpCall;

HttpFrontend::HttpFrontend(Contents contents, std::function<int64_t()> now, uint16_t port)
    : resources(contents.resources),
      notices(contents.notices),
      etc(std::move(contents.etc)),
      unixNow(std::move(now)),
      http({}, port) {
  http.OnOthers([this](const HttpCall& call) { return Answer(call); });
}

// Answers all waiting calls, since the server's threads must have ended before it is destroyed.
HttpFrontend::~HttpFrontend() {
  std::unique_lock lock(guard);
  isClosed = true;
  lock.unlock();
  AnswerWaiting([](const HttpCall&) { return loopback::Fails(503); });
}

HttpAnswer HttpFrontend::Answer(const HttpCall& call) {
  if (const auto changed = Changed(call)) return *changed;
  if (const auto* file = resources.Find(call.path)) return loopback::Answers(*file);
  if (call.path.starts_with("/resources/")) return loopback::Fails(404);
  if (call.path.starts_with(NoticePages::kRoot)) return notices.Answer(call.path, unixNow());
  if (isUnderMaintenance) return IsClosed("The world is closed for a few minutes.");
  if (const auto refusal = RefuseOtherVersion(call)) return *refusal;
  if (call.path == "/etc") return RecordAnswer(etc, unixNow());
  if (call.path == "/resource/list/android") return ResourceList();
  return WaitForAnswer(call);
}

std::optional<HttpAnswer> HttpFrontend::Changed(const HttpCall& call) {
  std::unique_lock lock(guard);
  auto found = changes.find(call.path);
  if (found == changes.end()) found = changes.find("");
  if (found == changes.end()) return std::nullopt;
  const GameWorld::Change change = found->second;
  lock.unlock();
  return change(call);
}

// Every release of the client shows this message.
HttpAnswer HttpFrontend::IsClosed(const std::string& message) const {
  pcommon::Error error;
  error.set_level(static_cast<int64_t>(net::ProtoError::Level::Maintenance));
  error.set_msg(message);
  return RecordAnswer(schema::Encode(error), unixNow(), 400);
}

// Releases with different versions don't understand each other, which would show only later, as a lost connection.
std::optional<HttpAnswer> HttpFrontend::RefuseOtherVersion(const HttpCall& call) const {
  const auto& own = app::BuildInformation::Instance().version;
  const auto clients = call.headers.find("X-Kelpa-App-Version");
  if (clients == call.headers.end() || clients->second == own) return std::nullopt;
  engine::LogWarning(
      engine::Format("A client of version {0} can't enter this world of version {1}.", clients->second, own));
  return IsClosed(
      engine::Format("This world has version {0} of the game, and you have version {1}. The older one must be updated.",
                     own, clients->second));
}

// Lists all resources, also to a client that has most of them: there are few.
HttpAnswer HttpFrontend::ResourceList() const {
  HttpAnswer answer = RecordAnswer(schema::Encode(resources.List()), unixNow());
  answer.headers["X-Kelpa-App-Resource-Cnt"] = std::to_string(resources.List().resource().size());
  return answer;
}

HttpAnswer HttpFrontend::WaitForAnswer(const HttpCall& call) {
  std::unique_lock lock(guard);
  if (isClosed) return loopback::Fails(503);
  auto answer = waiting.emplace_back(call, std::promise<HttpAnswer>()).second.get_future();
  lock.unlock();
  return answer.get();
}

void HttpFrontend::AnswerWaiting(const std::function<std::optional<HttpAnswer>(const HttpCall&)>& answer) {
  std::unique_lock lock(guard);
  auto calls = std::exchange(waiting, {});
  lock.unlock();
  decltype(waiting) later;
  for (auto& [call, promise] : calls) {
    if (auto reply = answer(call)) {
      promise.set_value(std::move(*reply));
    } else {
      later.emplace_back(std::move(call), std::move(promise));
    }
  }
  lock.lock();
  waiting.insert(waiting.begin(), std::move_iterator(later.begin()), std::move_iterator(later.end()));
}

void HttpFrontend::ChangeAnswers(const std::string& path, GameWorld::Change change) {
  const std::lock_guard lock(guard);
  changes[path] = std::move(change);
}

}  // namespace world
