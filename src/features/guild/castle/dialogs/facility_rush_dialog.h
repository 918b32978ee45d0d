// The dialog in which the player chooses how many hourglasses of the guild shorten a build.

#pragma once

#include "features/guild/castle/dialogs/facility_detail_dialog.h"

namespace ui {
class SliderWithButton;
}

namespace guild {

class GuildCastleFacilityLvUpShortcutDialogView : public ui::ClosableDialogView<FacilityResult> {
 public:
  using Castle = std::shared_ptr<const GuildCastle>;
  static engine::Task<FacilityResult> Ask(Castle castle, Facility facility);

  GuildCastleFacilityLvUpShortcutDialogView();
  ~GuildCastleFacilityLvUpShortcutDialogView() override;

 private:
  void Created() override;
  void Setup(Castle castle, Facility facility);
  uint32_t RemainingSeconds() const;
  uint32_t UsedItems() const;
  void Refresh();
  void ShowResult();
  engine::Task<> TapButtonLvup();

  engine::Ref<engine::Text> textItemQuantity{this, "textItemQuantity"};
  engine::Ref<engine::Text> textRemainingTime{this, "textRemainingTime"};
  engine::Ref<engine::Text> textItemResult{this, "textItemResult"};
  engine::Ref<engine::Slider> sliderRemainingTime{this, "sliderRemainingTime"};
  engine::Ref<engine::CanvasGroup> control{this, "control"};
  engine::Ref<ui::SliderWithButton> sliderUseItemQuantity{this, "sliderUseItemQuantity"};
  engine::Ref<engine::Button> buttonOk{this, "buttonOk"};

  Castle castle;
  Facility facility{};
  uint32_t mostItems = 0;
};

}  // namespace guild
