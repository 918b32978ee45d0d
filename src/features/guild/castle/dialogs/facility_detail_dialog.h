// A facility in full: what it brings, and what its next level costs.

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

// Why a facility's dialog has closed.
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
  void ShowCosts();
  void HideCosts();
  void ShowRemainingTime();
  engine::Task<> TapButtonLvup();
  engine::Task<> TapButtonShortcut();

  engine::Ref<GuildCastleFacilityStatusNodeView> status;
  engine::Ref<engine::Text> maxLv;
  engine::Ref<engine::CanvasGroup> control;
  engine::Ref<GuildCastleMaterialView> materialWood, materialStone, materialMetal, materialCrystal;
  engine::Ref<engine::SceneObject> rootTimeRequired, rootBuilding;
  engine::Ref<engine::Text> textTimeRequired, textLockLvInfomation, textRemainingTime;
  engine::Ref<engine::Slider> sliderRemainingTime;
  engine::Ref<ui::CommonButtonCurrencyView> buttonLvUp;
  engine::Ref<engine::Button> buttonLvUpShortcut;

  Castle castle;
  Facility facility{};
  uint32_t level = 0;
};

}  // namespace guild
