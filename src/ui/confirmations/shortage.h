// For each currency, the message if the player has too little, and the screen where more is available.

#pragma once

#include <memory>

#include "app/currency.h"
#include "app/text/localized_format_string.h"
#include "scene/args/economy_args.h"

namespace ui {

struct Shortage {
  app::LocalizedFormatString body = {};
  app::LocalizedFormatString jump = {};  // text of the button that opens the screen
  const char* scene = nullptr;
  uint32_t shelf = 0;  // the shop's section: a proto::ShopSubCategory::Enum

  std::shared_ptr<scene::ShopSceneParameter> SceneArg() const;
};

// Some messages differ within the shop. Throws ArgumentError for an unknown currency.
Shortage FindShortage(app::Currency currency, bool isInShop = false);

}  // namespace ui
