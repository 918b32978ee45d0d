#include "world/server/kept_contents.h"

#include "engine/io/asset_bundle.h"
#include "engine/io/files.h"
#include "engine/log.h"

namespace world {

Contents KeptContents(const std::filesystem::path& file, const std::string& source,
                      const std::function<Contents()>& make) {
  if (const auto kept = engine::AssetBundle::Open(file)) {
    Contents contents;
    for (const auto& asset : kept->LoadAll()) contents.emplace(std::stoul(asset->path), asset->content);
    const bool isCurrent = kept->Name() == source;
    kept->Unload();
    if (isCurrent) return contents;
  }
  const Contents contents = make();
  std::vector<engine::Asset> assets;
  for (const auto& [id, content] : contents) assets.push_back({std::to_string(id), "", content, ""});
  try {
    engine::ReplaceFile(file, engine::PackAssetBundle(source, assets));
  } catch (const std::exception& error) {  // without the file the next start is only slower
    engine::LogInfo(error.what());
  }
  return contents;
}

}  // namespace world
