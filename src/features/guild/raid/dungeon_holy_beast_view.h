// The areas and stages of the holy beasts, with the cost of summoning one, its remaining time, and its rewards.

#pragma once

#include "engine/ui/button.h"
#include "features/dungeons/menu/area_detail/dungeon_stage_button_view.h"
#include "features/dungeons/menu/area_list/dungeon_area_list_item_view.h"
#include "features/dungeons/menu/dungeon_menu.h"
#include "features/guild/raid/raid_battle_time_remaining_view.h"
#include "features/guild/raid/rules/dungeon_holy_beast.h"
#include "ui/lists/recycle_prefab.h"

namespace guild {

// An area in the list, with a mark while a beast is alive there.
class DungeonHolyBeastAreaListItemView : public dungeons::DungeonAreaListItemView {
 public:
  void SetDungeonArea(dungeons::AreaPtr value) override;

 private:
  engine::Ref<engine::SceneObject> markOnHolyBeastLiving{this, "markOnHolyBeastLiving"};
  rx::SerialDisposable ticks;
};

// The button of a stage, with the same mark.
class DungeonHolyBeastStageButtonView : public dungeons::DungeonStageButtonView {
 public:
  void SetDungeonStage(dungeons::StagePtr value) override;

 private:
  engine::Ref<engine::SceneObject> markOnHolyBeastLiving{this, "markOnHolyBeastLiving"};
  rx::SerialDisposable states;
};

// The button that summons the beast, or leads to the battle if it is alive.
class ButtonToStartHolyBeastBattle : public dungeons::ButtonToStartStage {
 public:
  void SetStage(const dungeons::StagePtr& stage) override;

 private:
  void Refresh(const dungeons::StagePtr& stage);
  rx::SerialDisposable states;
};

// One kind of ticket, with the guild's quantity and the needed one.
class DungeonHolyBeastTicketStatusView : public engine::Component {
 public:
  void SetCost(const CostElement& value);

 private:
  void Created() override;

  engine::Ref<engine::Button> buttonIcon{this, "buttonIcon"};
  engine::Ref<ui::AssetBundleImage> icon{this, "icon"};
  engine::Ref<engine::Text> nameText{this, "nameText"}, countText{this, "countText"};

  std::optional<CostElement> cost;
  rx::SerialDisposable quantities, popup;
};

class DungeonHolyBeastView : public dungeons::DungeonMenu {
 public:
  rx::Observable<rx::Unit> ObserveSearchParty() const { return buttonToSearchParty->ObserveClick(); }
  const dungeons::StagePtr& SelectedStage() const { return AreaView().SelectedStage(); }

 private:
  void Created() override;
  void ShowArea(const dungeons::AreaPtr& area) override;
  void ShowStage(const dungeons::StagePtr& stage);

  engine::Ref<engine::SceneObject> footer{this, "footer"};  // contains the details of the selected stage
  engine::Ref<engine::SceneObject> ticketsView{this, "ticketsView"};
  engine::Nested<ui::RecyclePrefab<DungeonHolyBeastTicketStatusView>> tickets{this, "tickets"};
  engine::Ref<RaidBattleTimeRemainingView> timeRemainingView{this, "timeRemainingView"};
  engine::Ref<engine::Button> buttonToDisplayRewardsDetails{this, "buttonToDisplayRewardsDetails"};
  engine::Ref<engine::Button> buttonToSearchParty{this, "buttonToSearchParty"};

  rx::SerialDisposable states, rewardsDetails;
};

}  // namespace guild
