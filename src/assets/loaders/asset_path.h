// The location of an asset: its bundle and its name in there. Loaders without bundles only use the name.

#pragma once

#include <optional>
#include <string>

namespace assets {

struct AssetPath {
  AssetPath() = default;  // an empty path means no picture
  AssetPath(std::string bundle, std::string content) : bundlePath(std::move(bundle)), contentPath(std::move(content)) {}
  // Most pictures have the same name as their bundle.
  AssetPath(const std::string& both) : AssetPath(both, both) {}

  std::optional<std::string> bundlePath, contentPath;

  bool operator==(const AssetPath&) const = default;
  std::string ToString() const { return bundlePath.value_or("") + "::" + contentPath.value_or(""); }
};

}  // namespace assets
