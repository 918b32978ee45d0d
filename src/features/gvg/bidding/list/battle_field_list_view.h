// The list of the war's battle fields. The field that concerns the player's guild stands above the others.

#pragma once

#include "engine/ui/toggle.h"
#include "features/common/icons/rarity_mark_view.h"
#include "features/gvg/bidding/list/battle_field_list_node_view.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/lists/scroll_view.h"

namespace gvg {

class GvGBiddingRarityFilterButtonView : public engine::Component {
 public:
  void SetRarity(uint32_t rarity) { mark->SetRarity(rarity); }
  bool IsActive() const { return toggle->IsOn(); }
  rx::Observable<bool> ObserveChangeValue() const { return toggle->ObserveOn(); }

 private:
  engine::Ref<engine::Toggle> toggle{this, "toggle"};
  engine::Ref<common::RarityMarkViewLight> mark{this, "mark"};
};

class GvGBiddingBattleFieldListView : public engine::Component {
 public:
  void Setup(std::shared_ptr<const GvGBidding> bidding);
  void ResetList();
  void UpdateTimer();
  // Emits the id of a tapped field, unless it is already selected.
  rx::Observable<uint32_t> ObserveTap() const { return taps; }

 private:
  using Field = GvGBiddingBattleFieldData;

  const Field* PickedUp() const;
  bool IsShown(const Field& field) const;
  void Tap(const Field* field);

  engine::RefList<GvGBiddingRarityFilterButtonView> filters{this, "filters", 6};  // the rarities from N to UR
  engine::Ref<engine::SceneObject> pickupBlock{this, "pickupBlock"};
  engine::Ref<engine::Text> pickupLabel{this, "pickupLabel"};
  engine::Ref<GvGBiddingBattleFieldListNodeView> pickupNode{this, "pickupNode"};
  engine::Ref<ui::VerticalScrollView> scrollList{this, "scrollList"};

  std::shared_ptr<const GvGBidding> bidding;
  std::optional<ui::ScrollListController<GvGBiddingBattleFieldListNodeView, const Field*>> rows;
  std::vector<const Field*> nodes;           // the fields in the list
  rx::CompositeDisposable rowSubscriptions;  // disposed with the shown list
  rx::Subject<uint32_t> taps;
};

}  // namespace gvg
