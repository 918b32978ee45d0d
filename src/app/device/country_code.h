#pragma once

#include <string>

namespace app {

// The country of the device's locale, such as "JP"; "undefined" if it has none.
std::string GetCountryCode();

}  // namespace app
