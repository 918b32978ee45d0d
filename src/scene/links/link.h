// Parses links from the server: "gacha_top#gacha=12", "shop#shop=3&shop_item=40", "https://…".

#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

namespace scene {

struct Link {
  using Parameters = std::map<std::string, std::string, std::less<>>;

  std::string name;
  std::optional<Parameters> parameters;  // none unless the link contains exactly one "#"

  // None if the text is empty, a parameter lacks "=", or a parameter is repeated.
  static std::optional<Link> Read(const std::string& text);
  static bool IsAddress(const std::string& text);

  // Null if the parameter is missing.
  const std::string* Find(std::string_view key) const;
};

}  // namespace scene
