/*
 * Shows the chosen base in its slot, or a prompt to choose one. SetFilled swaps the icon and the
 * remove button for the empty picture and back, and both forms of Load call it before they fill
 * the icon.
 */
#include "features/items/blacksmith/parts/display_item.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "features/items/equipment/rules/rune_extensions.h"
#include "features/items/equipment/rules/user_equipment.h"

namespace items {

void DisplayItem::Load(const puser::Equipment& equipment, EquipmentState state) {
  SetFilled(true);
  icon->Setup(equipment);
  icon->SetEquipmentState(state);
  nameText->SetText(EquipmentName(equipment));
}

void DisplayItem::Load(const pmaster::Rune& rune) {
  SetFilled(true);
  icon->Setup(rune);
  nameText->SetText(RuneExtensions::GetName(rune));
}

// The icon keeps its old content, hidden until the next Load replaces it.
void DisplayItem::Unload() {
  SetFilled(false);
  nameText->SetText(app::Term("Blacksmith/PleaseSelectTargetLabel"));
}

void DisplayItem::SetFilled(bool isFilled) {
  icon->Object().SetActive(isFilled);
  removeButton->Object().SetActive(isFilled);
  unselectedRoot->SetActive(!isFilled);
}

}  // namespace items
