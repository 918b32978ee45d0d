// Asset bundles that are open, each for all who need it.

#pragma once

#include <filesystem>
#include <string>
#include <unordered_map>

#include "engine/io/asset_bundle.h"
#include "engine/task/task.h"

namespace assets {

// Closes with the last who holds it.
struct OpenBundle {
  explicit OpenBundle(engine::AssetBundlePointer content) : content(std::move(content)) {}
  ~OpenBundle() { content->Unload(); }
  OpenBundle(const OpenBundle&) = delete;
  OpenBundle& operator=(const OpenBundle&) = delete;

  const engine::AssetBundlePointer content;
};
using BundlePtr = std::shared_ptr<const OpenBundle>;

class OpenBundles {
 public:
  // None if it isn't open.
  BundlePtr Find(const std::string& name) const;
  // None if the file is missing or damaged.
  engine::Task<BundlePtr> Open(std::string name, std::filesystem::path file, bool isAsync);
  // They stay open until this is called.
  void CloseUnused();

 private:
  engine::Task<BundlePtr> Read(std::string name, std::filesystem::path file, bool isAsync);

  std::unordered_map<std::string, BundlePtr> open;
  std::unordered_map<std::string, engine::Task<BundlePtr>> opening;
};

}  // namespace assets
