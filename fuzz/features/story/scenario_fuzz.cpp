// Reads scenario scripts.

#include "engine/io/files.h"
#include "features/story/scenarios/rules/adventure_asset_loader.h"
#include "support/fuzzer.h"

// Parses an input as a script and then the resources that it names. Seed scripts that can't be
// read are left out, so the list may be shorter than four or empty.
std::vector<std::string> fuzz::Seeds() {
  std::vector<std::string> seeds;
  for (const char* const name : {"111001", "350000001", "360000001", "5161002"}) {
    const auto script = engine::ReadFile(std::string("data/package/android/") + name + ".txt");
    if (script) seeds.push_back(*script);
  }
  return seeds;
}

void fuzz::Feed(std::string_view input) {
  const Limits limits;
  story::ParseResources(story::ParseScenario("scenario", input));
}
