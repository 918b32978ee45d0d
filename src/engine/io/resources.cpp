#include "engine/io/resources.h"

#include <algorithm>

#include "engine/io/asset_bundle.h"
#include "engine/io/files.h"
#include "engine/io/folders.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

AssetPointer Load(const fs::path& file) {
  struct Loaded {
    std::string content;
    Asset asset;
  };
  auto content = ReadFile(file);
  if (!content) return nullptr;
  const auto loaded = std::make_shared<Loaded>();
  loaded->content = std::move(*content);
  const auto extension = file.extension().string();
  loaded->asset = {file.lexically_relative(AppFolders().Resources()).generic_string(),
                   extension.empty() ? "" : extension.substr(1), loaded->content, file.stem().string()};
  return {loaded, &loaded->asset};
}

bool IsInside(const fs::path& path) { return path.is_relative() && std::ranges::find(path, "..") == path.end(); }

}  // namespace

AssetPointer LoadResource(std::string_view path, std::string_view extension) {
  return IsInside(path) ? Load((AppFolders().Resources() / path) += extension) : nullptr;
}

AssetPointer LoadResource(std::string_view path) {
  if (!IsInside(path)) return nullptr;
  const auto wanted = AppFolders().Resources() / path;
  // Try the most frequent extensions first: opening a file is much faster than listing its folder.
  for (const char* const extension : {".json", ".svg"}) {
    if (auto asset = LoadResource(path, extension)) return asset;
  }
  std::error_code missing;
  for (const auto& file : fs::directory_iterator(wanted.parent_path(), missing))
    if (file.is_regular_file() && file.path().stem() == wanted.filename()) return Load(file.path());
  return nullptr;
}

std::vector<AssetPointer> LoadAllResources(std::string_view folder) {
  if (!IsInside(folder)) return {};
  std::vector<fs::path> files;
  std::error_code missing;
  for (const auto& file : fs::recursive_directory_iterator(AppFolders().Resources() / folder, missing))
    if (file.is_regular_file()) files.push_back(file.path());
  std::ranges::sort(files);
  std::vector<AssetPointer> assets;
  for (const auto& file : files) assets.push_back(Load(file));
  return assets;
}

AssetPointer LoadFromOpenBundles(std::string_view name) {
  const auto bundles = AssetBundle::AllOpen();
  for (auto bundle = bundles.rbegin(); bundle != bundles.rend(); ++bundle) {
    if (auto asset = (*bundle)->Load(name)) return asset;
  }
  return nullptr;
}

}  // namespace engine
