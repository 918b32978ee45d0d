#include "engine/scene/settings.h"

#include <map>
#include <utility>

#include "engine/scene/part_builder.h"

namespace engine {

Shared<Block> LoadSettings(const std::string& path, std::unique_ptr<Block> (*make)()) {
  static std::map<std::pair<std::string, void*>, std::weak_ptr<const Block>> known;
  auto& entry = known[{path, reinterpret_cast<void*>(make)}];
  if (Shared<Block> held = entry.lock()) return held;
  const Layout layout = LoadLayout(path);
  if (!layout) return nullptr;
  Shared<Block> loaded = make();
  PartBuilder::ReadBlock(*loaded, layout);
  entry = loaded;
  return loaded;
}

}  // namespace engine
