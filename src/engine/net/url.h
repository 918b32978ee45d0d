// Percent-escaping of texts that become part of a web address.

#pragma once

#include <string>
#include <string_view>

namespace engine {

// One value, to be put into a query or a form: everything but letters, digits and "-_.~" is escaped.
std::string EscapeUrl(std::string_view value);
// The value again. What is no escape stays as it is.
std::string UnescapeUrl(std::string_view value);

// A whole address: only what no address may hold (blanks, control characters, quotes, non-ASCII…) is escaped.
std::string EscapeAddress(std::string_view address);

// "https://host:443/list" is "https" and "host:443/list". The scheme is empty where the address has none.
struct SplitAddress {
  std::string_view scheme, rest;
  explicit SplitAddress(std::string_view address);
};

// Whether the address, with or without a scheme, is "localhost" or 127.….
bool IsLoopback(std::string_view address);

}  // namespace engine
