// A file with many named assets. PackAssetBundle() creates it. A small one may be written by hand; a list contains
// several assets with the same path:
//
//   { "ui/frame.texture": { "size": [64, 64] }, "notes.txt": "Hello", "icons.sprite": [{ "name": "coin", … }, …] }

#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/io/asset.h"

namespace engine {

class AssetBundle;
using AssetBundlePointer = std::shared_ptr<AssetBundle>;

class AssetBundle {
 public:
  // Opens a bundle; null if the file is missing, incomplete or damaged. It stays open until Unload(), even without
  // references. May be called on any thread.
  static AssetBundlePointer Open(const std::filesystem::path& file);
  static AssetBundlePointer Open(std::string bytes);
  // In the order in which they were opened.
  static std::vector<AssetBundlePointer> AllOpen();

  const std::string& Name() const { return name; }
  // The full paths of all assets, in the order of packing.
  std::vector<std::string> AssetPaths() const;

  // Finds an asset by its path, by its file name, or by the file name without extension, ignoring case. The first match
  // counts.
  bool Contains(std::string_view name) const { return Load(name) != nullptr; }
  // Null if there is no such asset, or none of the given type.
  AssetPointer Load(std::string_view name, std::string_view type = {}) const;
  // Returns all assets with the same path, such as a picture and its sprites.
  std::vector<AssetPointer> LoadWithParts(std::string_view name) const;
  const std::vector<AssetPointer>& LoadAll() const { return assets; }

  // Closes the bundle. Loaded assets stay valid as long as there are references to them.
  void Unload();

 private:
  std::string name;
  std::vector<AssetPointer> assets;
};

// Returns the content of a bundle file. Missing types and names follow from the assets' paths.
std::string PackAssetBundle(std::string_view name, const std::vector<Asset>& assets);

}  // namespace engine
