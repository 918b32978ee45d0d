// What can be asked of the loading manager.

#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace assets {

class AsyncLoadingRequest;

// How long something stays loaded, unless who asked for it releases it before.
enum class Scope {
  Resident,   // for good
  Cache,      // until its cache level is cleared
  Current,    // until the next change of scenes
  NextScene,  // asked for while the scene before still stands: until the change after the next
};

// Groups that are cleared together. The numbers mean nothing.
enum class CacheLevel : int32_t {
  Default = 0,
  Effect = 1,
  EffectShader = 2,
  BgBattle = 10,
  BgField = 11,
  BgStateViewer = 12,
  BattleAlly = 100,
  BattleMonster = 101,
  BattleADVCharacter = 102,
  SkillIcon = 700,
  Temporary = INT32_MIN + 1,
  System = INT32_MIN,  // all that is resident
};

enum class Category {
  Resource,     // built into the client: LoadResource()
  AssetBundle,  // downloaded, or from the client's package
};

enum class Option : uint32_t {
  None = 0,
  Async = 2,                 // the frames go on while a bundle is opened
  Optional = 4,              // what is missing is no fault: the request ends without it
  OnlyGetServer = 8,         // brings the file to the device and opens nothing
  FromStreamingAssets = 16,  // a bundle of the client's package, by its file name
  ReadFromShareFolder = 32,  // a sound or a movie
  AllRead = 64,              // all assets of the bundle, each under its own name
  AllSubAssets = 128,        // the named one and its parts, as "name.part"
  AddLoadIndicator = 256,    // counts in the progress that is shown
};
constexpr Option operator|(Option a, Option b) {
  return static_cast<Option>(static_cast<uint32_t>(a) | static_cast<uint32_t>(b));
}
constexpr bool Has(Option options, Option asked) { return (options | asked) == options; }

struct AssetRequest {
  std::string dataPath;                 // the number of a resource, or a name: see `option` and `category`
  std::vector<std::string> names = {};  // which assets in the bundle; none: it is only opened, and kept open
  Scope scope = Scope::Current;
  CacheLevel cacheLevel = CacheLevel::Default;
  Option option = Option::Async;
  Category category = Category::AssetBundle;
  double delaySeconds = 0;  // before its turn
  // When it is done; not if it was cancelled or failed for good.
  std::function<void(const AsyncLoadingRequest&)> complete = {};
};

// What is loaded is found under the path and the name, or the path alone.
inline std::string MakeKey(const std::string& dataPath, const std::string& name) { return dataPath + '/' + name; }

}  // namespace assets
