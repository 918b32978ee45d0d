/*
 * Fills the tile of one material from an item, a piece of equipment or a rune, or leaves just a
 * name over an empty slot. Each way goes through ShowName first, which shows the tile and switches
 * off the unknown effect and the focus frame, so these must be set afterwards.
 */
#include "features/items/blacksmith/parts/material_view.h"

#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/theme.h"
#include "features/items/blacksmith/parts/missing_item.h"
#include "features/items/equipment/rules/rune_extensions.h"
#include "master/queries/items.h"
#include "pmaster/item.pb.h"

namespace items {

void MaterialView::Show(const pmaster::Item& item) {
  ShowName(master::ItemName(item), true);
  icon->Setup(item);
  // GetOrAdd reuses the component when the tile is filled again, so one button doesn't collect
  // several of them; SetItem then replaces the id.
  icon->GetActiveIconButton()->Object().GetOrAdd<MissingItem>().SetItem(item.id());
}

void MaterialView::Show(const puser::Equipment& equipment, std::string name) {
  ShowName(std::move(name), true);
  icon->Setup(equipment);
}

void MaterialView::Show(const pmaster::Rune& rune) {
  ShowName(RuneExtensions::GetName(rune), true);
  icon->Setup(rune);
}

void MaterialView::ShowUnknown(const puser::Equipment& equipment, std::string name) {
  ShowName(std::move(name), true);
  icon->SetupWithoutPicture(equipment);
  unknownEffect->SetActive(true);
}

void MaterialView::ShowEmpty(std::string name) {
  ShowName(std::move(name), false);
  SetCountText("-");
}

void MaterialView::SetInfo(uint32_t owned, uint32_t required) {
  SetCountText(app::ToCommaString(owned) + " / " + (required == 0 ? "-" : app::ToCommaString(required)),
               owned < required);
}

void MaterialView::SetCountText(std::string text, bool isShort) {
  countText->SetText(std::move(text));
  countText->SetColor(engine::ThemeColor(isShort ? "bad" : "text"));
}

void MaterialView::SetState(State state) {
  icon->SetButtonInteractable(state != State::Unavailable);
  icon->SetChosen(state == State::Selected);
  focusFrame->SetActive(state == State::Focus);
}

void MaterialView::ShowName(std::string name, bool hasIcon) {
  Object().SetActive(true);
  nameText->SetText(std::move(name));
  icon->Object().SetActive(hasIcon);
  emptyRoot->SetActive(!hasIcon);
  unknownEffect->SetActive(false);
  focusFrame->SetActive(false);
}

}  // namespace items
