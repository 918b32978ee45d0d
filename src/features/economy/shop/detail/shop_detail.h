// Opens the detail of a shop item: a dialog of its own for each kind.

#pragma once

#include "features/economy/shop/detail/shop_detail_base_view.h"

namespace economy {

// `shown` gets the view as soon as there is one. Disposing the result closes the dialog. Throws ArgumentError for an
// item whose kind has no detail.
rx::Disposable OpenShopDetail(ShopItemPtr item, std::function<void(ShopDetailBaseView&)> shown);

}  // namespace economy
