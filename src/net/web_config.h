// Where requests go, and the headers by which the server knows the client. All requests to one world share one of
// these: what is set after a request was made, or before it is sent again, goes with it.

#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/net/http_headers.h"

namespace app {
struct ApiDomain;
struct BuildInformation;
}  // namespace app

namespace net {

struct WebConfig {
  std::string baseUrl;
  engine::HttpHeaders headers;
};

// `domain` as the build information has it; builds for players have a server of their own for each version.
std::string BaseUrl(const std::string& domain, const app::BuildInformation& build);

class ProtoHttpConfig {
 public:
  // For the chosen world. Tells the server how far the stored user data has come.
  static std::shared_ptr<WebConfig> Get();
  // After another world was chosen: a new one, without a session. Requests already made keep the old one.
  static void ChangeWorld(const app::ApiDomain& world);
  // For a question to a world that isn't the chosen one.
  static std::shared_ptr<WebConfig> CreateWebConfig(const app::ApiDomain& world);

  static const std::string& GetSessionId();
  static void SetSessionId(std::string_view sessionId);
  static void SetPlayerId(uint64_t playerId);
  static void SetWorldNo(uint32_t no);
  static void SetMasterVersion(int64_t version);
  static void SetResourceVersion(int64_t version);
};

}  // namespace net
