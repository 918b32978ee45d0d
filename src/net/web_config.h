// The server address and the headers that identify the client. All requests to a world share one configuration: changes
// also apply to requests that were created before, but not sent yet.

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

// Builds the API's address from `domain` in the build information. Release builds have a separate server for each
// version.
std::string BaseUrl(const std::string& domain, const app::BuildInformation& build);

class ProtoHttpConfig {
 public:
  // The configuration of the selected world. It also sends the generation of the stored player data.
  static std::shared_ptr<WebConfig> Get();
  // Starts a new configuration without a session, after another world was selected. Existing requests keep the old one.
  static void ChangeWorld(const app::ApiDomain& world);
  // For requests to a world that isn't selected.
  static std::shared_ptr<WebConfig> CreateWebConfig(const app::ApiDomain& world);

  static const std::string& GetSessionId();
  static void SetSessionId(std::string_view sessionId);
  static void SetPlayerId(uint64_t playerId);
  static void SetWorldNo(uint32_t no);
  static void SetMasterVersion(int64_t version);
  static void SetResourceVersion(int64_t version);
};

}  // namespace net
