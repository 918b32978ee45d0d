/*
 * Lists the battle fields that pass the rarity filters, with the guild's own or open field set
 * apart on top. ResetList() picks that field, collects the others and either refreshes the
 * existing rows or builds new ones. Taps from both places go through Tap(), which emits the id and
 * leaves the selection to the listener. Setup() must run before the other methods, since it
 * creates the row controller.
 */
#include "features/gvg/bidding/list/battle_field_list_view.h"

#include "app/text/localized_format_string.h"
#include "audio/se_helper.h"

namespace gvg {

void GvGBiddingBattleFieldListView::Setup(std::shared_ptr<const GvGBidding> value) {
  bidding = std::move(value);
  rows.emplace(*scrollList);
  for (size_t i = 0; i < filters.size(); ++i) {
    // The rarities count from 1, so filter 0 stands for rarity 1. IsShown() reverses this.
    const auto rarity = static_cast<proto::GvgBattleFieldRarity::Enum>(i + 1);
    filters[i]->SetRarity(rarity);
    // A filter that matches no field of this war is hidden.
    filters[i]->Object().SetActive(std::ranges::count(bidding->BattleFields(), rarity, &Field::rarity) > 0);
    // Skips the first value of each toggle, so setup builds the list once, at its end.
    subscriptions << filters[i]->ObserveChangeValue().Skip(1).Subscribe([this](bool) { ResetList(); });
  }
  subscriptions << pickupNode->ObserveTap().Subscribe([this](auto) { Tap(PickedUp()); });
  ResetList();
  // The selected field isn't found if it stands on top or is filtered out, and the list then stays
  // where it is.
  const auto place = std::ranges::find(nodes, bidding->Selected());
  if (place != nodes.end()) rows->MoveToTargetIndex(static_cast<int>(place - nodes.begin()));
}

void GvGBiddingBattleFieldListView::Tap(const Field* field) {
  // The field is null if nothing stands on top at the moment of the tap.
  if (!field || field == bidding->Selected()) return;
  audio::SeHelper::Select();
  taps.OnNext(field->battleFieldId);
}

// Returns the field that the guild holds, or else the first one that it may enter now.
const GvGBiddingBattleFieldData* GvGBiddingBattleFieldListView::PickedUp() const {
  if (bidding->Leader()) return bidding->Leader();
  if (!bidding->Schedule().EnableEnterBattleField()) return nullptr;
  const auto& fields = bidding->BattleFields();
  const auto open =
      std::ranges::find_if(fields, [this](const Field& field) { return bidding->IsEnableEnterBattleField(field); });
  return open == fields.end() ? nullptr : &*open;
}

bool GvGBiddingBattleFieldListView::IsShown(const Field& field) const {
  // A rarity of 0 wraps around to the largest size_t, fails the range check and is not shown.
  const auto filter = static_cast<size_t>(field.rarity) - 1;
  return filter < filters.size() && filters[filter]->Object().IsActive() && filters[filter]->IsActive();
}

void GvGBiddingBattleFieldListView::ResetList() {
  // Kept for the whole method, so the field on top is also the one left out of the list.
  const Field* const pickedUp = PickedUp();
  pickupBlock->SetActive(pickedUp != nullptr);
  if (pickedUp) {
    pickupLabel->SetText(pickedUp->isLeader ? app::Term("Gvg/YourField") : app::Term("Gvg/OpenToYou"));
    pickupNode->Setup(*bidding, *pickedUp, true);
  }

  std::vector<const Field*> listed;
  for (const Field& field : bidding->BattleFields())
    if (&field != pickedUp && IsShown(field)) listed.push_back(&field);
  // The same fields in the same order need no new rows. Refreshing them in place keeps the scroll
  // position and the tap subscriptions during the regular reloads.
  if (listed == nodes) {
    for (const auto& row : rows->GetPairs())
      if (row.view) row.view->Setup(*bidding, *row.model, false);
    return;
  }
  nodes = listed;
  // Drops the taps of the old rows before SetList() subscribes to the new ones.
  rowSubscriptions.Clear();
  rows->SetList(
      nodes, [this](auto& view, const Field* field) { view.Setup(*bidding, *field, false); },
      [this](auto& view, const Field*) {
        // The model is looked up at the tap, so the id matches what the view shows then.
        rowSubscriptions << view.ObserveTap().Subscribe([this, &view](auto) { Tap(rows->GetPair(view)->model); });
      });
}

void GvGBiddingBattleFieldListView::UpdateTimer() {
  // Rows without a view at present are skipped.
  for (const auto& row : rows->GetPairs())
    if (row.view) row.view->UpdateTimer(*bidding);
}

}  // namespace gvg
