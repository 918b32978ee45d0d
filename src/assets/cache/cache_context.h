// Caches that the whole client shares, with their capacities. The module that owns a kind of expensive content defines
// its cache once:
//
//   using SkillStates = assets::SharedCache<SkillStateAssets, assets::SkillStateCapacity>;
//   const auto assets = SkillStates::Instance().GetOrCreate(stateName, 1, [&] { return Load(stateName); });

#pragma once

#include "app/singleton.h"
#include "assets/cache/cache_resource_provider.h"
#include "assets/loading/async_loading_request.h"

namespace assets {

inline constexpr int AvatarCapacity = 12;  // models of players' characters
inline constexpr int BaseStateCapacity = 12;
inline constexpr int BaseStateUniqueCapacity = 18;
inline constexpr int SkillStateCapacity = 50;
inline constexpr int StageMapCapacity = 2;
inline constexpr int AdvIconCapacity = 8;
inline constexpr int AvatarIconCapacity = 12;
inline constexpr int ModelCapacity = 219;  // monsters and NPCs together, in units of GetCapacitySize()

// Exists until the next soft reset.
template <class T, int capacity>
struct SharedCache : CacheResourceProvider<T>, app::Singleton<SharedCache<T, capacity>> {
  SharedCache() : CacheResourceProvider<T>(capacity) {}
};

// A request whose assets are released when the cache needs their space.
using CachedRequest = std::shared_ptr<const AsyncLoadingRequest>;
CachedRequest GetStageMapRequest(uint32_t mapId);
CachedRequest GetAdvIconRequest(uint32_t pictureId);  // for a character in a story

}  // namespace assets
