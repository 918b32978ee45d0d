/*
 * Builds the dialog that compares the stat bonuses of an enhancement rank with those of the next
 * one. Open passes the rank to the dialog view, which looks up the next rank and both bonus sets,
 * then fills one row per stat. The absence of a next rank drives the whole maximum state: the
 * dash, the neutral colour, the maximum marker and the hidden right half of each row.
 */
#include "features/items/equipment/enhancement_bonus_dialog.h"

#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "features/character/stats/rules/equipment_parameter.h"
#include "features/common/icons/parameter_icon.h"
#include "features/items/equipment/rules/enhancement_bonus.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/recycle_prefab.h"
#include "ui/styles/color_palette.h"

namespace items {

// One stat's row: icon and name, the current bonus, and a group with the next bonus and the gain.
class EnhancementBonusParameterView : public engine::Component {
 public:
  // Bonuses arrive as fractions and are multiplied by 100 for display. With 0.05 now and 0.075
  // next, the row reads "5.00%", "7.50%" and "(+2.5 %)". The plus sign is part of the format, so
  // the next bonus is expected to be no smaller than the current one.
  void Set(character::Parameter parameter, double currentBonus, double nextBonus, bool maxLevelReached) {
    iconImage->SetSprite(common::ParameterIcon(parameter));
    parameterText->SetText(character::Localize(parameter));
    currentRateText->SetText(engine::ToString(currentBonus * 100, "0.00") + "%");
    nextRateText->SetText(engine::ToString(nextBonus * 100, "0.00") + "%");
    nextAdditionalText->SetText(engine::Format("(+{0:0.0} %)", (nextBonus - currentBonus) * 100));
    // Set in both directions, so a row that was hidden at the maximum appears again when it is
    // filled for a lower rank.
    nextRoot->SetActive(!maxLevelReached);
  }

 private:
  engine::Ref<engine::Image> iconImage{this, "iconImage"};
  engine::Ref<engine::Text> parameterText{this, "parameterText"}, currentRateText{this, "currentRateText"};
  engine::Ref<engine::SceneObject> nextRoot{this, "nextRoot"};
  engine::Ref<engine::Text> nextRateText{this, "nextRateText"}, nextAdditionalText{this, "nextAdditionalText"};
};

class EnhancementBonusDialogView : public ui::InformationDialogView {
 public:
  void Show(uint32_t rank) {
    using Palette = ui::TextColorPalette;
    // Empty at the highest rank; everything below that concerns the maximum tests this one value.
    const auto nextRank = NextEnhancementBonusRank(rank);
    currentLevelText->SetText(std::to_string(rank));
    nextLevelText->SetText(nextRank ? std::to_string(*nextRank) : "-");
    // The default colour is set explicitly as well, since the text may still have the plus colour
    // from an earlier call.
    nextLevelText->SetColor(Palette::ToColor(nextRank ? Palette::ColorName::PlusValue : Palette::ColorName::Default));
    maximumDisplayRoot->SetActive(!nextRank);

    const auto current = character::EquipmentParameter::GetEnhancementBonus(rank);
    // At the highest rank this falls back to the rank itself, so both sets are equal and every
    // gain is zero instead of a drop to nothing.
    const auto next = character::EquipmentParameter::GetEnhancementBonus(nextRank.value_or(rank));
    // Below the first rank the rows show what it will bring.
    parameterViews->ForEach(current.empty() ? next : current,
                            [&](EnhancementBonusParameterView& row, const auto& stat) {
                              // Both bonuses are looked up by stat, because the list being walked
                              // may be either of the two sets.
                              row.Set(stat.first, current.Get(stat.first), next.Get(stat.first), !nextRank);
                            });
  }

 private:
  engine::Ref<engine::Text> currentLevelText{this, "currentLevelText"}, nextLevelText{this, "nextLevelText"};
  engine::Ref<engine::SceneObject> maximumDisplayRoot{this, "maximumDisplayRoot"};
  engine::Nested<ui::RecyclePrefab<EnhancementBonusParameterView>> parameterViews{this, "parameterViews"};
};

std::shared_ptr<ui::BaseDialog> EnhancementBonusDialog::Open(uint32_t enhancementRank) {
  // The rank is captured by value, so the callback does not depend on the parameter outliving this
  // call.
  const auto setup = [enhancementRank](EnhancementBonusDialogView& view) { view.Show(enhancementRank); };
  return ui::ClosableDialog<EnhancementBonusDialogView>::Builder(ui::ResidentView<EnhancementBonusDialogView>(), setup)
      .BuildOnWindow();
}

}  // namespace items
