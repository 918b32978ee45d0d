// Open asset bundles, shared by all requests.

#pragma once

#include <filesystem>
#include <string>
#include <unordered_map>

#include "engine/io/asset_bundle.h"
#include "engine/task/task.h"

namespace assets {

// A bundle that closes with its last reference.
struct OpenBundle {
  OpenBundle(engine::AssetBundlePointer content, std::filesystem::path file)
      : content(std::move(content)), file(std::move(file)) {}
  ~OpenBundle() { content->Unload(); }
  OpenBundle(const OpenBundle&) = delete;
  OpenBundle& operator=(const OpenBundle&) = delete;

  const engine::AssetBundlePointer content;
  const std::filesystem::path file;
};
using BundlePtr = std::shared_ptr<const OpenBundle>;

class OpenBundles {
 public:
  // Null if it isn't open.
  BundlePtr Find(const std::string& name) const;
  // Returns null if the file is missing or damaged.
  engine::Task<BundlePtr> Open(std::string name, std::filesystem::path file, bool isAsync);
  // Closes bundles without references; they stay open until this is called.
  void CloseUnused();

 private:
  engine::Task<BundlePtr> Read(std::string name, std::filesystem::path file, bool isAsync);

  std::unordered_map<std::string, BundlePtr> open;
  std::unordered_map<std::string, engine::Task<BundlePtr>> opening;
};

}  // namespace assets
