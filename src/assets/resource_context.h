// Icons and textures that any screen may need. They ship with the client and stay loaded. For shared views, see
// ui/resident_view.h.
//
//   image->SetSprite(ResourceContext::Instance().JobIcon(job));

#pragma once

#include "app/currency.h"
#include "assets/loading/async_loading_manager.h"
#include "engine/graphics/sprite.h"

namespace assets {

class ResourceContext : public app::Singleton<ResourceContext> {
 public:
  ResourceContext();

  bool IsLoadedCommonResources() const { return request.IsExistData(); }
  // Finds an asset by its name; null if it is missing.
  template <class T>
  std::shared_ptr<const T> Get(const std::string& name) const {
    return AsyncLoadingManager::Instance().GetData<T>("commonresources", name);
  }

  // Finds an icon by its name, such as "OnlineStatus_Offline" or "UpTabIcon_Friend". Null, with a logged error, if it
  // is missing.
  engine::SpritePtr Icon(const std::string& name) const;
  engine::SpritePtr JobIcon(uint32_t job) const;
  engine::SpritePtr JobIconL(uint32_t job) const;
  engine::SpritePtr JobPointIcon(uint32_t job) const;
  engine::SpritePtr RarityIcon(uint32_t rarity) const;
  engine::SpritePtr AchievementRankIcon(uint32_t rank) const;
  engine::SpritePtr CurrencyIcon(app::Currency currency) const;

 private:
  AsyncLoadingRequest request;
};

}  // namespace assets
