// The rules for parties' names.

#pragma once

#include <string_view>

namespace social::party {

bool HasPartyNameLength(std::string_view name);
// For services: whether other players can be shown the name.
bool IsPartyName(std::string_view name);

}  // namespace social::party
