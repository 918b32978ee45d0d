/*
 * Shows a rarity as a tag with a short label or as a row of stars, both coloured by a theme key
 * made from the rarity's enum name.
 */
#include "features/common/icons/rarity_mark_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "proto/enum_item.pb.h"
#include "schema/enumeration.h"

namespace common {

engine::Color RarityColor(uint32_t rarity) {
  // A number outside the enum falls back to None, which gives the key "rarityNone".
  const auto known = schema::Member<proto::Rarity::Enum>(rarity).value_or(proto::Rarity::None);
  return engine::ThemeColor("rarity" + proto::Rarity::Enum_Name(known));
}

void RarityMarkViewLight::SetRarity(uint32_t rarity) {
  // None is a member of the enum as well, so it needs its own test.
  const bool isKnown = rarity != proto::Rarity::None && schema::IsMember<proto::Rarity::Enum>(rarity);
  Object().SetActive(isKnown);
  if (!isKnown) return;
  SetColor(RarityColor(rarity));
  label->SetText(app::Term(engine::Format("RarityShort{0}", rarity)));
}

void RarityMarkView::SetRarity(uint32_t rarity) {
  Object().SetActive(rarity != 0);
  for (size_t index = 0; index < images.size(); ++index) {
    images[index]->SetColor(RarityColor(rarity));
    // Rarity 3 shows images 0 to 2 and hides the rest.
    images[index]->Object().SetActive(index < rarity);
  }
}

}  // namespace common
