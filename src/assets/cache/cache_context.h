// Caches that the whole client shares, and how much they keep. The module that owns an expensive kind of content names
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
inline constexpr int ModelCapacity = 219;  // of monsters and NPCs together, in units of GetCapacitySize()

// Until the next soft reset.
template <class T, int capacity>
struct SharedCache : CacheResourceProvider<T>, app::Singleton<SharedCache<T, capacity>> {
  SharedCache() : CacheResourceProvider<T>(capacity) {}
};

// What they load is released when its room is needed.
using CachedRequest = std::shared_ptr<const AsyncLoadingRequest>;
CachedRequest GetStageMapRequest(uint32_t mapId);
CachedRequest GetAdvIconRequest(uint32_t pictureId);  // a character in a story

}  // namespace assets
