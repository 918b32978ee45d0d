/*
 * Toggles a panel of buffs that are gathered in Setup and put into rows on opening.
 */
#include "features/character/stats/buff_list/buff_list_view.h"

#include "app/stored_data/stored_context.h"
#include "scene/back_key_event.h"

namespace character {

void BuffListViwe::Created() {
  rows.emplace(*scrollView);
  subscriptions << button->ObserveClick().Subscribe([this](auto) { panel->IsActive() ? Close() : Open(); });
}

void BuffListViwe::Setup() {
  buffs = BuffListFactroy::CreateByBoost(app::StoredContext::Instance());
  button->SetInteractable(!buffs.empty());
  // Rows are filled only in Open, so closing here keeps an open list from showing the former
  // buffs.
  Close();
}

void BuffListViwe::Open() {
  panel->SetActive(true);
  rows->SetList(buffs, [](BuffListNodeView& row, const Buff& buff) { row.Setup(buff); }, {}, /*scrollReset=*/true);
  // Back acts as the button, which closes the panel while it is active.
  backKeyEvent = scene::BackKeyEvent::RedirectTo(*button);
}

void BuffListViwe::Close() {
  panel->SetActive(false);
  backKeyEvent.Clear();
}

}  // namespace character
