// Where requests go, and the headers by which the server knows the client. All requests to one world share one of
// these: what is set after a request was made, or before it is sent again, goes with it.

#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/net/http_headers.h"

namespace net {

struct WebConfig {
  std::string baseUrl;
  engine::HttpHeaders headers;
};

class ProtoHttpConfig {
 public:
  // For the chosen world. Tells the server from now on how far the stored user data has come.
  static std::shared_ptr<WebConfig> Get();
  // A new one, without a session, for the world that was chosen last. Requests already made keep the old one.
  static void ChangeWorld(const std::string& domain);
  static std::shared_ptr<WebConfig> CreateWebConfig(const std::string& domain);

  static const std::string& GetSessionId();
  static void SetSessionId(std::string_view sessionId);
  static void SetPlayerId(uint64_t playerId);
  static void SetWorldNo(uint32_t no);
  static void SetMasterVersion(int64_t version);
  static void SetResourceVersion(int64_t version);
};

}  // namespace net
