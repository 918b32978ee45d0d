// The dialog of one facility, with its effects and the cost of the next level.

#pragma once

#include "features/guild/castle/rules/guild_castle.h"
#include "ui/dialogs/closable_dialog.h"

namespace engine {
class CanvasGroup;
class Slider;
class Text;
}  // namespace engine
namespace ui {
class CommonButtonCurrencyView;
}

namespace guild {

class GuildCastleFacilityStatusNodeView;
class GuildCastleMaterialView;

// The reason why a facility's dialog has closed.
enum class FacilityResult { Closed, Changed, Rush };

class GuildCastleFacilityDetailDialogView : public ui::ClosableDialogView<FacilityResult> {
 public:
  using Castle = std::shared_ptr<const GuildCastle>;
  static engine::Task<FacilityResult> Ask(Castle castle, Facility facility);

  GuildCastleFacilityDetailDialogView();
  ~GuildCastleFacilityDetailDialogView() override;

 private:
  void Created() override;
  void Setup(Castle castle, Facility facility);
  void Refresh();
  void ShowCosts();
  void HideCosts();
  void ShowRemainingTime();
  engine::Task<> TapButtonLvup();
  engine::Task<> TapButtonShortcut();

  engine::Ref<GuildCastleFacilityStatusNodeView> status{this, "status"};
  engine::Ref<engine::Text> maxLv{this, "maxLv"};
  engine::Ref<engine::CanvasGroup> control{this, "control"};
  engine::Ref<GuildCastleMaterialView> materialWood{this, "materialWood"};
  engine::Ref<GuildCastleMaterialView> materialStone{this, "materialStone"};
  engine::Ref<GuildCastleMaterialView> materialMetal{this, "materialMetal"};
  engine::Ref<GuildCastleMaterialView> materialCrystal{this, "materialCrystal"};
  engine::Ref<engine::SceneObject> rootTimeRequired{this, "rootTimeRequired"}, rootBuilding{this, "rootBuilding"};
  engine::Ref<engine::Text> textTimeRequired{this, "textTimeRequired"};
  engine::Ref<engine::Text> textLockLvInfomation{this, "textLockLvInfomation"};
  engine::Ref<engine::Text> textRemainingTime{this, "textRemainingTime"};
  engine::Ref<engine::Slider> sliderRemainingTime{this, "sliderRemainingTime"};
  engine::Ref<ui::CommonButtonCurrencyView> buttonLvUp{this, "buttonLvUp"};
  engine::Ref<engine::Button> buttonLvUpShortcut{this, "buttonLvUpShortcut"};

  Castle castle;
  Facility facility{};
  uint32_t level = 0;
};

}  // namespace guild
