// Percent-encoding of text in URLs.

#pragma once

#include <string>
#include <string_view>

namespace engine {

// Escapes a single value for a query or a form: everything except letters, digits and "-_.~".
std::string EscapeUrl(std::string_view value);
// Reverses EscapeUrl. Invalid escapes stay unchanged.
std::string UnescapeUrl(std::string_view value);

// Escapes a complete URL: only characters that are invalid in it, such as blanks, control characters, quotes and
// non-ASCII ones.
std::string EscapeAddress(std::string_view address);

// Splits "https://host:443/list" into "https" and "host:443/list". The scheme is empty if the address has none.
struct SplitAddress {
  std::string_view scheme, rest;
  explicit SplitAddress(std::string_view address);
};

// Tells whether the address, with or without a scheme, is this machine: "localhost", 127.… or [::1].
bool IsLoopback(std::string_view address);

}  // namespace engine
