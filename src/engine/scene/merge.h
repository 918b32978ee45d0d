// Laying one layout over another, for code that goes on changing the result.

#pragma once

#include <nlohmann/json_fwd.hpp>

namespace engine {

// `below` fills in what `above` leaves unset. Pass on what is no longer needed: copying is the most expensive part of
// building a screen.
nlohmann::json Merge(nlohmann::json below, nlohmann::json above);

}  // namespace engine
