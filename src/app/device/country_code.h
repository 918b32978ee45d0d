#pragma once

#include <string>

namespace app {

// The country in the device's locale, such as "JP"; "undefined" if it has none.
std::string GetCountryCode();

}  // namespace app
