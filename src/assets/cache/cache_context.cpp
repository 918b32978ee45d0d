/*
 * Hands out shared asset requests for stage maps and story icons, and loads only what its cache
 * doesn't hold. The two caches differ in type only by their capacity: with equal capacities they
 * would be one singleton with one common space.
 */
#include "assets/cache/cache_context.h"

#include "app/asset_names/asset_names.h"
#include "assets/cache/cache_keys.h"
#include "assets/loading/async_loading_manager.h"

namespace assets {
namespace {

using StageMaps = SharedCache<const AsyncLoadingRequest, StageMapCapacity>;
using AdvIcons = SharedCache<const AsyncLoadingRequest, AdvIconCapacity>;

// The request is disposed with its last reference.
CachedRequest Request(AssetRequest wanted) {
  return {new AsyncLoadingRequest(AsyncLoadingManager::Instance().Request(std::move(wanted))),
          [](const AsyncLoadingRequest* request) {
            // Runs once the cache has dropped the entry and the last caller has let go, so a map
            // in use keeps its assets.
            request->Dispose();
            delete request;
          }};
}

}  // namespace

CachedRequest GetStageMapRequest(uint32_t mapId) {
  const auto create = [mapId] {
    const auto id = std::to_string(mapId);
    return Request(
        {.dataPath = id, .names = {id + ".prefab"}, .scope = Scope::Cache, .cacheLevel = CacheLevel::BgBattle});
  };
  // Each map counts as 1 unit, so the capacity is a number of maps.
  return StageMaps::Instance().GetOrCreate(StageMapCacheKey(mapId), 1, create);
}

CachedRequest GetAdvIconRequest(uint32_t pictureId) {
  const auto create = [pictureId] {
    const auto name = app::ToCharacterIcon(static_cast<int>(pictureId));
    return Request(
        {.dataPath = name, .names = {name}, .scope = Scope::Cache, .cacheLevel = CacheLevel::BattleADVCharacter});
  };
  return AdvIcons::Instance().GetOrCreate(AdvIconCacheKey(pictureId), 1, create);
}

}  // namespace assets
