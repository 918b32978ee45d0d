// A named asset from a bundle or from the built-in resources.

#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Asset {
  std::string path;          // "ui/common/frame.png"
  std::string type;          // selects the reader; defaults to the path's extension
  std::string_view content;  // valid as long as the asset
  std::string name;          // defaults to the file name without its extension
};

// Assets are reference-counted and outlive their bundle.
using AssetPointer = std::shared_ptr<const Asset>;

}  // namespace engine
