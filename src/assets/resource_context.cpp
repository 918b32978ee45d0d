#include "assets/resource_context.h"

#include <algorithm>

#include "app/currency.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "proto/enum_item.pb.h"

namespace assets {

using engine::Format;
using engine::SpritePtr;

ResourceContext::ResourceContext()
    : request(AsyncLoadingManager::Instance().Request({.dataPath = "commonresources",
                                                       .scope = Scope::Resident,
                                                       .option = Option::FromStreamingAssets | Option::AllRead})) {
  AsyncLoadingManager::Instance().Request(
      {.dataPath = "shaders", .scope = Scope::Resident, .option = Option::FromStreamingAssets});
}

SpritePtr ResourceContext::Icon(const std::string& name) const {
  const auto icon = Get<engine::Sprite>(name);
  if (!icon) engine::LogError("The common resources have no icon " + name + ".");
  return icon;
}

SpritePtr ResourceContext::JobIcon(uint32_t job) const { return Icon(Format("ClassIcon_{0:00}", job)); }
SpritePtr ResourceContext::JobIconL(uint32_t job) const { return Icon(Format("ClassIconM_{0:00}", job)); }
SpritePtr ResourceContext::JobPointIcon(uint32_t job) const { return Icon(Format("ClassPointIcon_{0:00}", job)); }

SpritePtr ResourceContext::RarityIcon(uint32_t rarity) const {
  std::string name = engine::EnumName(static_cast<proto::Rarity::Enum>(rarity));
  std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::toupper(letter); });
  return Icon("Rare_" + name);
}

SpritePtr ResourceContext::AchievementRankIcon(uint32_t rank) const { return Icon(Format("Rank_{0:00}", rank)); }

SpritePtr ResourceContext::CurrencyIcon(app::Currency currency) const {
  return Icon(engine::EnumName(currency) + "Icon");
}

}  // namespace assets
