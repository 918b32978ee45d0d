#include "net/web_config.h"

#include <algorithm>

#include "app/build_information/server_information.h"
#include "app/device/country_code.h"
#include "app/stored_data/stored_context.h"
#include "engine/device/attribution.h"
#include "engine/device/device.h"
#include "engine/device/services.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "net/user_agent.h"

namespace net {
namespace {

constexpr std::string_view kSession = "X-Kelpa-App-Session";

std::shared_ptr<WebConfig>& Current() {
  static std::shared_ptr<WebConfig> config;
  return config;
}

WebConfig& Config() {
  if (!Current()) {
    auto& servers = app::ServerInformation::Instance();
    servers.World();  // selects the last run's world
    ProtoHttpConfig::ChangeWorld(servers.CurrentApiDomain());
  }
  return *Current();
}

void Set(std::string_view name, std::string_view value) {
  engine::CheckHeader(name, value);
  Config().headers.insert_or_assign(std::string(name), std::string(value));
}

}  // namespace

std::string BaseUrl(const std::string& domain, const app::BuildInformation& build) {
  if (!build.IsProduction()) return domain;
  std::string version = build.version;
  std::ranges::replace(version, '.', '_');
  return domain + "/v" + version;
}

std::shared_ptr<WebConfig> ProtoHttpConfig::Get() {
  Set("X-Kelpa-App-Stored-Generation", std::to_string(app::StoredContext::Instance().Generation()));
  return Current();
}

void ProtoHttpConfig::ChangeWorld(const app::ApiDomain& world) { Current() = CreateWebConfig(world); }

std::shared_ptr<WebConfig> ProtoHttpConfig::CreateWebConfig(const app::ApiDomain& world) {
  const auto& build = app::BuildInformation::Instance();
  const auto& services = engine::AppServices();
  return std::make_shared<WebConfig>(WebConfig{
      .baseUrl = BaseUrl(world.domain, build),
      .headers = {{"X-Kelpa-App-Platform", engine::PlatformName},
                  {"X-Kelpa-App-Version", build.version},
                  {"X-Kelpa-App-User-Agent", UserAgent(*services.device)},
                  {std::string(kSession), ""},
                  {"X-Kelpa-App-PlayerId", ""},
                  {"X-Kelpa-App-Store", engine::StoreName},
                  {"X-Kelpa-App-Version-Master", ""},
                  {"X-Kelpa-App-Version-Resource", ""},
                  {"X-Kelpa-App-Country-Code", app::GetCountryCode()},
                  {"X-Kelpa-Adid", services.attribution->DeviceId()},
                  {"X-Kelpa-Idfv", ""},
                  {"X-Kelpa-Notice-World", "0"}},
  });
}

const std::string& ProtoHttpConfig::GetSessionId() { return Config().headers.at(std::string(kSession)); }
void ProtoHttpConfig::SetSessionId(std::string_view sessionId) { Set(kSession, sessionId); }
void ProtoHttpConfig::SetPlayerId(uint64_t playerId) { Set("X-Kelpa-App-PlayerId", std::to_string(playerId)); }
void ProtoHttpConfig::SetWorldNo(uint32_t no) { Set("X-Kelpa-Notice-World", std::to_string(no)); }
void ProtoHttpConfig::SetMasterVersion(int64_t version) { Set("X-Kelpa-App-Version-Master", std::to_string(version)); }
void ProtoHttpConfig::SetResourceVersion(int64_t version) {
  Set("X-Kelpa-App-Version-Resource", std::to_string(version));
}

}  // namespace net
