// A named piece of content, from a bundle or from the built-in resources.

#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Asset {
  std::string path;          // "ui/common/frame.png"
  std::string type;          // who can read it; by default the extension of the path
  std::string_view content;  // lives as long as the asset
  std::string name;          // by default the file name without its extension
};

// Held by all who use it: closing the bundle it came from does not take it away from them.
using AssetPointer = std::shared_ptr<const Asset>;

}  // namespace engine
