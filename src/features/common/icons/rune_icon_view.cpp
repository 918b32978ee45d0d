/*
 * Turns master runes, single runes and stacks of runes into plain icon data, and draws that data.
 * The sources build on each other: a single rune adds its own flags to the data of its master, and
 * a stack adds a quantity and flags drawn from all its runes. Both setters end in
 * SetStackedIconData, where a single rune is a stack of quantity 0, so its quantity text stays
 * hidden.
 */
#include "features/common/icons/rune_icon_view.h"

#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "features/common/icons/rarity_mark_view.h"
#include "features/items/equipment/rules/rune_extensions.h"
#include "features/items/inventory/rules/stacked_rune.h"
#include "pmaster/rune.pb.h"
#include "schema/enumeration.h"
#include "ui/buttons/badge_view.h"

namespace common {

RuneIconData RuneIconData::From(const pmaster::Rune& rune) {
  return {.runeType = schema::Known<proto::RuneType::Enum>(rune.type()),
          .rarityType = schema::Known<proto::Rarity::Enum>(rune.rarity()),
          .iconAssetPath = std::to_string(rune.icon_resource_id()),
          .labelText = items::RuneExtensions::GetLabelText(rune)};
}

RuneIconData RuneIconData::From(const items::LightweightRune& rune) {
  RuneIconData data = From(rune.Master());
  data.isProtected = rune.IsProtected();
  data.isEquipped = rune.IsEquipped();
  return data;
}

StackedRuneIconData StackedRuneIconData::From(const items::StackedRune& stack) {
  StackedRuneIconData data{RuneIconData::From(stack.Master()), stack.Quantity()};
  // One unprotected rune among five is enough to clear the flag. For an empty stack all_of is
  // true, so it would count as both protected and equipped.
  data.isProtected = std::ranges::all_of(stack.runes, [](const auto& rune) { return rune->IsProtected(); });
  data.isEquipped = std::ranges::all_of(stack.runes, [](const auto& rune) { return rune->IsEquipped(); });
  return data;
}

engine::Color RuneColorMapping::GetSlotColor(proto::RuneSlotType::Enum slotType) {
  // In the order of proto::RuneSlotType.
  constexpr const char* kColors[] = {
      "rarityNone",    "bad",           "attributeFire",  "good",    "attributeWater", "attributeThunder",
      "attributeWind", "raritySr",      "attributeEarth", "rarityN", "rarityLr",       "attributeDarkness",
      "rarityR",       "attributeLight"};
  const auto index = static_cast<size_t>(slotType);
  if (index < std::size(kColors)) return engine::ThemeColor(kColors[index]);
  // An unknown slot type is logged and gets a fully transparent colour instead of stopping the
  // caller.
  engine::LogError(engine::Format("slotType({0}) color not found.", index));
  return {0, 0, 0, 0};
}

RuneIconView::RuneIconView() = default;

void RuneIconView::SetIconData(const RuneIconData& data) { SetStackedIconData({data, 0}); }

// Sets the text and visibility of its parts on each call, so a reused icon keeps no quantity or
// label of its last rune. The badge is not touched and stays as it was until ActivateBadge or
// DeactivateBadge.
void RuneIconView::SetStackedIconData(const StackedRuneIconData& data) {
  ShowPicture(data.iconAssetPath, data.rarityType, engine::kBlack);
  possessionText->SetText(std::to_string(data.quantity));
  possessionText->Object().SetActive(data.quantity != 0);
  equipImage->SetActive(data.isEquipped);
  labelText->SetText(data.labelText);
  labelObject->SetActive(!data.labelText.empty());
}

void RuneIconView::ActivateBadge() { badge->Show(0); }
void RuneIconView::DeactivateBadge() { badge->Hide(); }

void RuneIconView::DeactivateRarityMark() {
  if (rarityMarkView) rarityMarkView->Object().SetActive(false);
}

}  // namespace common
