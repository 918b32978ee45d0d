#include "features/items/inventory/inventory_icon_list_view.h"

namespace items {

void InventoryIconListView::SetInformation(const std::string& text) {
  informationText->SetText(text);
  informationText->Object().SetActive(!text.empty());
}

}  // namespace items
