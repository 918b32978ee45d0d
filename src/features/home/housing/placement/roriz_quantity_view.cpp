#include "features/home/housing/placement/roriz_quantity_view.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "features/home/housing/rules/roriz_item_repository.h"
#include "pmaster/item.pb.h"
#include "schema/enumeration.h"

namespace home {

HousingKind KindOf(SummonItemSize size) {
  constexpr std::array kGlyphs{"chair", "flask", "chair", "book", "crown"};
  return {kGlyphs.at(static_cast<size_t>(size)),
          app::Term(engine::Format("Field/GoodsSize{0}", proto::RorizItemType::Enum_Name(size)))};
}

HousingKind KindOf(FurnitureType type) {
  constexpr std::array kGlyphs{"home", "home", "earth", "chair", "chair", "chair", "map", "banner", "lantern"};
  return {kGlyphs.at(static_cast<size_t>(type)),
          app::Term(engine::Format("Field/Interior{0}", proto::RorizFurnitureType::Enum_Name(type)))};
}

void ShowHousingKind(engine::Image& icon, const pmaster::Item& item) {
  const uint32_t type = HousingTypeOf(item);
  std::optional<HousingKind> kind;
  if (item.type() == proto::ItemCategory::RorizFurniture) {
    if (const auto furniture = schema::Member<FurnitureType>(type)) kind = KindOf(*furniture);
  } else if (const auto size = schema::Member<SummonItemSize>(type)) {
    kind = KindOf(*size);
  }
  icon.Object().SetActive(type != 0 && kind);
  if (kind) icon.SetSprite(engine::Glyph(kind->glyph));
}

void RorizQuantityView::Show(SummonItemSize size) {
  const uint32_t placed = RorizItemRepository(app::StoredContext::Instance()).PlacedCount(size);
  const uint32_t limit = SummonItemLimit(size);
  const HousingKind kind = KindOf(size);
  icon->SetSprite(engine::Glyph(kind.glyph));
  name->SetText(kind.name);
  count->SetText(engine::Format("{0}/{1}", placed, limit));
  count->SetColor(engine::ThemeColor(placed < limit ? "heading" : "accent"));
}

}  // namespace home
