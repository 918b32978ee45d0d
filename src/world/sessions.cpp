#include "world/sessions.h"

#include "engine/text/base64.h"
#include "engine/values/guid.h"

namespace world {

// Returns a token in the form of a JWT, from which the client reads its expiry. The last part isn't a signature but a
// secret, so that tokens can't be guessed.
std::string Sessions::Open(uint64_t account, int64_t unixNow) {
  constexpr int64_t kSeconds = 24 * 60 * 60;
  const int64_t end = unixNow + kSeconds;
  const auto token = engine::EncodeBase64(R"({"alg":"none"})") + "." +
                     engine::EncodeBase64(R"({"exp":)" + std::to_string(end) + "}") + "." +
                     engine::Guid::New().ToString();
  const std::lock_guard lock(guard);
  std::erase_if(sessions, [unixNow](const auto& session) { return session.second.end < unixNow; });
  sessions[token] = {account, end};
  return token;
}

uint64_t Sessions::AccountOf(const std::string& token, int64_t unixNow) const {
  const std::lock_guard lock(guard);
  const auto found = sessions.find(token);
  return found == sessions.end() || found->second.end < unixNow ? 0 : found->second.account;
}

void Sessions::End(uint64_t account) {
  const std::lock_guard lock(guard);
  std::erase_if(sessions, [account](const auto& session) { return session.second.account == account; });
}

void Sessions::Move(uint64_t account, uint64_t newAccount) {
  const std::lock_guard lock(guard);
  for (auto& [token, session] : sessions)
    if (session.account == account) session.account = newAccount;
}

}  // namespace world
