// Feeds packed and hand-written asset bundles to their reader.

#include "engine/io/asset_bundle.h"
#include "support/fuzzer.h"

std::vector<std::string> fuzz::Seeds() {
  engine::Asset notes;
  notes.path = "ui/notes.txt";
  notes.content = "Hello";
  return {engine::PackAssetBundle("bundle", {notes, notes}),
          R"({ "ui/frame.texture": { "size": [8, 4] }, "icons.sprite": [{ "name": "coin" }], "notes.txt": "Hello" })"};
}

void fuzz::Feed(std::string_view input) {
  const Limits limits;
  const auto bundle = engine::AssetBundle::Open(std::string(input));
  if (!bundle) return;
  for (const auto& path : bundle->AssetPaths()) bundle->LoadWithParts(path);
  bundle->Unload();
}
