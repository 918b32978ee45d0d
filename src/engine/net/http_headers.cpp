/*
 * Checks a header's name and value, and throws ArgumentError for the first that breaks the rules.
 */
#include "engine/net/http_headers.h"

#include "engine/errors.h"

namespace engine {

// A name needs at least one character and only listed ones: "X-Id" passes, "X Id" and "X:" throw.
// A value may be empty.
void CheckHeader(std::string_view name, std::string_view value) {
  constexpr std::string_view kNameCharacters =
      "!#$%&'*+-.^_`|~0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
  if (name.empty() || name.find_first_not_of(kNameCharacters) != std::string_view::npos)
    throw ArgumentError("'" + std::string(name) + "' is no header name.", "name");
  // The error doesn't contain the value, which may be a secret.
  if (value.find_first_of(std::string_view("\r\n\0", 3)) != std::string_view::npos)
    throw ArgumentError("The value of the header '" + std::string(name) + "' holds a line break or NUL.", "value");
}

}  // namespace engine
