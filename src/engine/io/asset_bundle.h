// Many assets in one file, each found by name. PackAssetBundle() makes such a file. A small one may also be written by
// hand; a list stands for several assets under one path:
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
  // None if the file is missing, cut off or damaged. The bundle stays open until Unload(), whoever holds it. Any thread
  // may open one.
  static AssetBundlePointer Open(const std::filesystem::path& file);
  static AssetBundlePointer Open(std::string bytes);
  // In the order they were opened.
  static std::vector<AssetBundlePointer> AllOpen();

  const std::string& Name() const { return name; }
  // The full path of every asset, in the order they were packed.
  std::vector<std::string> AssetPaths() const;

  // An asset answers to its path, to its file name and to that without the extension, whatever the case of the letters;
  // of several the first is meant.
  bool Contains(std::string_view name) const { return Load(name) != nullptr; }
  // None if there is none (of that type, if one is given).
  AssetPointer Load(std::string_view name, std::string_view type = {}) const;
  // The asset and what was packed under the same path: a picture and the sprites cut from it.
  std::vector<AssetPointer> LoadWithParts(std::string_view name) const;
  const std::vector<AssetPointer>& LoadAll() const { return assets; }

  // The bundle is empty from now on. Assets that were loaded live on with those who hold them.
  void Unload();

 private:
  std::string name;
  std::vector<AssetPointer> assets;
};

// The file of a bundle. Assets without a type or name get them from their path.
std::string PackAssetBundle(std::string_view name, const std::vector<Asset>& assets);

}  // namespace engine
