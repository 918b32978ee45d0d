#include "engine/device/operating_system.h"

#include <algorithm>

#include "engine/io/ignore_case.h"
#include "engine/log.h"
#include "engine/net/url.h"

namespace engine {

void OperatingSystem::OpenAddress(std::string_view address) {
  constexpr std::string_view kAllowed[] = {"http://", "https://", "mailto:"};
  const auto begins = [&](std::string_view with) {
    return std::ranges::equal(address.substr(0, with.size()), with, {}, LowerAscii);
  };
  if (std::ranges::any_of(kAllowed, begins))
    Open(EscapeAddress(address));
  else
    LogError("Not opened, since it is neither a web nor a mail address: " + std::string(address));
}

}  // namespace engine
