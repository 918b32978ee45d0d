// Links as the server writes them: "gacha_top#gacha=12", "shop#shop=3&shop_item=40", "https://…".

#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

namespace scene {

struct Link {
  using Parameters = std::map<std::string, std::string, std::less<>>;

  std::string name;
  std::optional<Parameters> parameters;  // none without a "#", or with several

  // Nothing when it is empty, a parameter has no "=", or one is given twice.
  static std::optional<Link> Read(const std::string& text);
  static bool IsAddress(const std::string& text);

  // None if it isn't there.
  const std::string* Find(std::string_view key) const;
};

}  // namespace scene
