#include "net/auth/jwt_token.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/text/base64.h"

namespace net {

JwtToken::JwtToken(std::string text) : token(std::move(text)) {
  if (token.empty()) throw engine::ArgumentError("token is null or empty.", "token");
}

JwtToken::Payload JwtToken::DecodePayload() const {
  const auto begin = token.find('.') + 1, end = token.rfind('.');
  const auto bytes =
      std::ranges::count(token, '.') == 2 ? engine::DecodeBase64(token.substr(begin, end - begin)) : std::nullopt;
  const auto payload = nlohmann::json::parse(bytes.value_or(""), nullptr, false);
  if (payload.is_object()) {
    const auto exp = payload.find("exp");
    return {exp != payload.end() && exp->is_number_integer() ? exp->get<int64_t>() : 0};
  }
  engine::LogWarning("Invalid jwt token");
  return {};
}

bool JwtToken::Payload::IsExpired() const {
  using std::chrono::floor, std::chrono::seconds;
  return floor<seconds>(engine::FrameLoop::Current().Now().time_since_epoch()).count() >= exp;
}

}  // namespace net
