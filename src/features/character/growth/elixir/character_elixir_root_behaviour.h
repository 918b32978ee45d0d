// The scene "character_elixir": a tab for each elixir, what the selected one gives and takes, and the way to make it.

#pragma once

#include "engine/ui/scroll_area.h"
#include "features/character/growth/elixir/elixir_views.h"
#include "features/character/growth/material_slots_view.h"
#include "features/common/header/header_menu_view.h"
#include "scene/navigation/root_behaviour.h"

namespace character {

// Holds which elixir is selected and draws the scene around that id. StartAsync sets the id and
// the lasting subscriptions; Refresh runs at the start, after each change of the stored data and
// after a tap on a tab. It passes the matching model on to ShowSelected, together with the
// holdings it has read once for the whole pass.
class CharacterElixirRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void Refresh();
  void ShowSelected(const CharacterElixirModel& elixir, const Holdings& holdings);

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<engine::ScrollArea> scrollView{this, "scrollView"};
  engine::Nested<ui::RecyclePrefab<ElixirLeftTagButtonView>> tabs{this, "tabs"};
  engine::Ref<engine::Image> mainImage{this, "mainImage"};
  engine::Ref<CharacterElixirLevelView> levelView{this, "levelView"};
  engine::Ref<engine::Text> countToRankUpText{this, "countToRankUpText"};
  engine::Ref<items::BlacksmithResultStatusGroup> gains{this, "gains"};
  engine::Ref<MaterialSlotsView> materials{this, "materials"};
  engine::Ref<engine::Text> totalCombatPowerText{this, "totalCombatPowerText"};
  engine::Ref<engine::Button> combatPowerDetailButton{this, "combatPowerDetailButton"}, makeButton{this, "makeButton"};
  // An id and not a model, so each Refresh finds the current state for it. It is 0 until
  // StartAsync picks the first elixir.
  uint32_t selectedId = 0;
  // Kept apart from the lasting subscriptions, because Refresh clears and refills it each time.
  rx::CompositeDisposable tabClicks;
};

}  // namespace character
