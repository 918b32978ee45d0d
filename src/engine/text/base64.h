// Bytes as letters, for headers and tokens.

#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string EncodeBase64(std::string_view bytes);
// None for a text that is no base64. Takes the alphabet of web tokens too, and a text without its padding.
std::optional<std::string> DecodeBase64(std::string_view text);

}  // namespace engine
