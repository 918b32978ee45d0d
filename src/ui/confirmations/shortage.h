// What players hear who have too little of a currency, and where there is more.

#pragma once

#include <memory>

#include "app/currency.h"
#include "app/text/localized_format_string.h"
#include "scene/args/economy_args.h"

namespace ui {

struct Shortage {
  app::LocalizedFormatString body = {};
  app::LocalizedFormatString jump = {};  // on the button that leads there
  const char* scene = nullptr;
  uint32_t shelf = 0;  // of the shop: a proto::ShopSubCategory::Enum

  std::shared_ptr<scene::ShopSceneParameter> SceneArg() const;
};

// The shop itself has its own words for some. Throws ArgumentError for what this client doesn't know.
Shortage FindShortage(app::Currency currency, bool isInShop = false);

}  // namespace ui
