#include "app/team_chat/team_chat.h"

#include <nlohmann/json.hpp>

#include "engine/errors.h"
#include "engine/net/http_request.h"
#include "engine/task/waits.h"
#include "engine/values/date_time.h"

namespace app {
namespace {

// The token goes with the form: addresses end up in logs.
engine::Task<bool> Send(std::string url, engine::HttpForm form) {
  engine::HttpRequest request(std::move(url));
  request.SetForm(form);
  request.SetTimeout(std::chrono::seconds(30));
  request.Send();
  co_await engine::Until([&request] { return request.IsDone(); });
  co_return request.Result() == engine::HttpResult::Success;
}

std::string WithPlainLineEnds(std::string text) {
  for (size_t end = text.find("\r\n"); end != std::string::npos; end = text.find("\r\n", end)) text.erase(end, 1);
  return text;
}

}  // namespace

TeamChat::TeamChat(TeamChatSettings given) : settings(std::move(given)) {
  if (settings.token.empty()) throw engine::ArgumentError("The team's chat asks for a token.", "token");
}

engine::Task<bool> TeamChat::Post(std::string channel, std::string message,
                                  std::optional<ChatAttachment> attachment) const {
  if (channel.empty()) return engine::Finished(false);
  engine::HttpForm form = {{"token", settings.token}, {"channel", std::move(channel)}};
  if (!settings.userName.empty()) form.emplace_back("username", settings.userName);
  if (attachment)
    form.emplace_back("attachments", WriteAttachment(message, *attachment));
  else
    form.emplace_back("text", std::move(message));
  return Send(settings.address + "chat.postMessage", std::move(form));
}

std::string WriteAttachment(const std::string& message, const ChatAttachment& attachment) {
  nlohmann::ordered_json json = {{"fallback", message}};
  if (!attachment.hasTitle) {
    json["text"] = message;
  } else {
    const std::string lines = WithPlainLineEnds(message);
    const size_t lineEnd = lines.find('\n');
    json["title"] = lines.substr(0, lineEnd);
    if (lineEnd != std::string::npos) json["text"] = lines.substr(lineEnd + 1);
  }
  if (attachment.hasTimestamp) json["ts"] = engine::DateTime::UtcNow().ToUnixSeconds();
  if (!attachment.color.empty()) json["color"] = attachment.color;
  for (const auto& [title, value] : attachment.fields) json["fields"].push_back({{"title", title}, {"value", value}});
  return nlohmann::ordered_json::array({json}).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

}  // namespace app
