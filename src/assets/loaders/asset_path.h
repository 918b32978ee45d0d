// Where an asset lies: the bundle, and its name in there. A loader that has no bundles looks at the name alone.

#pragma once

#include <optional>
#include <string>

namespace assets {

struct AssetPath {
  AssetPath() = default;  // says nothing: no picture
  AssetPath(std::string bundle, std::string content) : bundlePath(std::move(bundle)), contentPath(std::move(content)) {}
  // Most pictures are called like their bundles.
  AssetPath(const std::string& both) : AssetPath(both, both) {}

  std::optional<std::string> bundlePath, contentPath;

  bool operator==(const AssetPath&) const = default;
  std::string ToString() const { return bundlePath.value_or("") + "::" + contentPath.value_or(""); }
};

}  // namespace assets
