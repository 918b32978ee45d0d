// Base64 for headers and tokens.

#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string EncodeBase64(std::string_view bytes);
// None if the text is invalid. Also accepts the URL-safe alphabet and missing padding.
std::optional<std::string> DecodeBase64(std::string_view text);

}  // namespace engine
