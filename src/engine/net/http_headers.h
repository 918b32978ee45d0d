// The lines that go before a request's or a reply's body.

#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/io/ignore_case.h"

namespace engine {

using HttpHeaders = std::map<std::string, std::string, IgnoreCase>;

// Throws an ArgumentError for a name or value that would break out of its line.
void CheckHeader(std::string_view name, std::string_view value);

}  // namespace engine
