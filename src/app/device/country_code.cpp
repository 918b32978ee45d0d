#include "app/device/country_code.h"

#include <mutex>

#include "engine/device/device.h"
#include "engine/device/services.h"
#include "engine/log.h"

namespace app {

std::string GetCountryCode() {
  auto code = engine::AppServices().device->CountryCode();
  if (!code.empty()) return code;
  static std::once_flag told;
  std::call_once(told, [] { engine::LogWarning("Failed to get country code"); });
  return "undefined";
}

}  // namespace app
