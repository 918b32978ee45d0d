// Icons and textures that every screen may need at any moment. They ship with the client and stay loaded. Shared views
// are ui/resident_view.h's.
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
  // Any of them, by name; none if there is none.
  template <class T>
  std::shared_ptr<const T> Get(const std::string& name) const {
    return AsyncLoadingManager::Instance().GetData<T>("commonresources", name);
  }

  // "OnlineStatus_Offline", "UpTabIcon_Friend". One that is missing is none, and an error in the log.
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
