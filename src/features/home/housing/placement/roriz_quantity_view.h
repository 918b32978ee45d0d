// Shows how many summon items of one size are placed, and the limit.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/home/housing/rules/roriz_areas.h"

namespace pmaster {
class Item;
}  // namespace pmaster

namespace home {

// The icon and the name for a kind of housing item.
struct HousingKind {
  const char* glyph;
  std::string name;
};
HousingKind KindOf(SummonItemSize size);
HousingKind KindOf(FurnitureType type);
// Hides the icon for unknown kinds and other items.
void ShowHousingKind(engine::Image& icon, const pmaster::Item& item);

class RorizQuantityView : public engine::Component {
 public:
  void Show(SummonItemSize size);

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> name{this, "name"}, count{this, "count"};
};

}  // namespace home
