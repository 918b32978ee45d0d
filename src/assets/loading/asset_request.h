// The options of a request to the loading manager.

#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace assets {

class AsyncLoadingRequest;

// How long assets stay loaded, unless they are released earlier.
enum class Scope {
  Resident,   // until a soft reset
  Cache,      // until its cache level is cleared
  Current,    // until the next scene change
  NextScene,  // requested before a scene change for the scene after it
};

// Groups of cached assets that are cleared together. The numbers have no meaning.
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
  System = INT32_MIN,  // for resident assets
};

enum class Category {
  Resource,     // built into the client, see LoadResource()
  AssetBundle,  // downloaded, or in the client's package
};

enum class Option : uint32_t {
  None = 0,
  Async = 2,                 // opens the bundle on a worker, so that frames continue
  Optional = 4,              // if the asset can't be loaded, the request completes without it
  OnlyGetServer = 8,         // only downloads the file
  FromStreamingAssets = 16,  // uses a bundle in the client's package by its file name
  ReadFromShareFolder = 32,  // a sound or a movie
  AllRead = 64,              // loads all assets of the bundle by their own names
  AllSubAssets = 128,        // loads the named asset and its parts, as "name.part"
  AddLoadIndicator = 256,    // included in the displayed progress
};
constexpr Option operator|(Option a, Option b) {
  return static_cast<Option>(static_cast<uint32_t>(a) | static_cast<uint32_t>(b));
}
constexpr bool Has(Option options, Option asked) { return (options | asked) == options; }

struct AssetRequest {
  std::string dataPath;                 // a resource number or a name, depending on `option` and `category`
  std::vector<std::string> names = {};  // assets in the bundle; if empty, the bundle is only opened and kept open
  Scope scope = Scope::Current;
  CacheLevel cacheLevel = CacheLevel::Default;
  Option option = Option::Async;
  Category category = Category::AssetBundle;
  double delaySeconds = 0;  // before the request starts
  // Called when the request is done; not if it was cancelled or failed permanently.
  std::function<void(const AsyncLoadingRequest&)> complete = {};
};

// Loaded assets are stored by path and name, or by the path alone.
inline std::string MakeKey(const std::string& dataPath, const std::string& name) { return dataPath + '/' + name; }

}  // namespace assets
