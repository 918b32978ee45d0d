// The detail of a shop item: a view of its own for each kind, in a dialog or beside the list.

#pragma once

#include "features/economy/shop/detail/shop_detail_base_view.h"

namespace economy {

// `shown` gets the view as soon as there is one. Disposing the result closes the dialog. Throws ArgumentError for an
// item whose kind has no detail.
rx::Disposable OpenShopDetail(ShopItemPtr item, std::function<void(ShopDetailBaseView&)> shown);
// The same beside the list, for goods that players compare.
rx::Disposable PlaceShopDetail(ShopItemPtr item, engine::SceneObject& place,
                               const std::function<void(ShopDetailBaseView&)>& shown);

}  // namespace economy
