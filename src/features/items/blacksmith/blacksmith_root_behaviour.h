// The scene "blacksmith": sub-menu tabs, the list of owned things, and the operation of the selected tab.
//
// The scene's argument follows the base and the tab, so coming back reopens them.

#pragma once

#include "engine/rx/property.h"
#include "features/items/blacksmith/operations.h"
#include "scene/navigation/root_behaviour.h"

namespace common {
class HeaderMenuView;
}  // namespace common
namespace ui {
class ScreenTap;
}  // namespace ui

namespace items {

class BlacksmithMenuPresenter;
class BlacksmithMenuView;
class PossessionEquipment;

class BlacksmithRootBehaviour : public scene::RootBehaviour {
 public:
  BlacksmithRootBehaviour();
  ~BlacksmithRootBehaviour() override;

  engine::Task<> StartAsync(scene::Scene& scene) override;

  // Both setters store 0 for what the player doesn't own.
  uint64_t BaseEquipmentId() const { return baseEquipmentId.Value(); }
  void SetBaseEquipmentId(uint64_t id);
  uint64_t BaseRuneId() const { return arg->baseRuneId; }
  void SetBaseRuneId(uint64_t id);
  SubTitleType SubTitle() const { return arg->subTitle; }  // of the selected tab

  // These three destroy the current operation's presenter, so it must not touch its members afterwards.
  // Selects a tab of this visit; any other sub-menu is ignored.
  void SetSubTitle(SubTitleType menu);
  // The same with a new base: a rune for RuneRarityUp, otherwise a piece of equipment.
  void SetSubTitle(SubTitleType menu, uint64_t baseId);
  // Shows an operation that has no tab, such as a batch form. The tab, the title and the argument stay.
  void Switch(SubTitleType menu);

  PossessionEquipment& Possession() const;
  ui::ScreenTap& ScreenTap() const;  // works while the input is locked

 private:
  void ShowTab(const BlacksmithTab& tab);
  void EndOperation();

  engine::Ref<common::HeaderMenuView> headerMenuView{this, "headerMenuView"};
  engine::Ref<BlacksmithMenuView> menuView{this, "menuView"};
  engine::Ref<PossessionEquipment> possessionEquipment{this, "possessionEquipment"};
  engine::Ref<engine::SceneObject> subRoot{this, "subRoot"};
  engine::Ref<ui::ScreenTap> screenTap{this, "screenTap"};

  std::shared_ptr<scene::BlacksmithSceneParameter> arg;
  rx::ReactiveProperty<uint64_t> baseEquipmentId;
  std::unique_ptr<BlacksmithMenuPresenter> menuPresenter;
  Operation operation;
};

}  // namespace items
