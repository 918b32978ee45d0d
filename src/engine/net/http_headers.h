// HTTP headers of requests and responses.

#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/io/ignore_case.h"

namespace engine {

using HttpHeaders = std::map<std::string, std::string, IgnoreCase>;

// Throws ArgumentError for a name or value that contains a line break, as it could inject other headers.
void CheckHeader(std::string_view name, std::string_view value);

}  // namespace engine
