/*
 * Opens the detail dialog for a single piece of equipment, either a real one or a preview at full
 * growth. Open settles the title first, then hands the dialog builder a setup callback that fills
 * the view and connects an EquipmentDetail to it. The options decide which controls appear, and
 * the rune source chosen in the constructor decides where the runes come from. OpenMaxGrowth is
 * the same path with a simulated piece and no runes.
 */
#include "features/items/equipment/equipment_detail_dialog.h"

#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "engine/text/names.h"
#include "engine/ui/text.h"
#include "features/items/equipment/detail/equipment_detail.h"
#include "features/items/equipment/detail/equipment_detail_view.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "ui/dialogs/open_closable.h"

namespace items {

// The dialog's frame around the shared detail view: a title above it and a notice for previews at
// full growth.
class EquipmentDetailDialogView : public ui::InformationDialogView {
 public:
  EquipmentDetailView& Detail() const { return *equipmentDetailView; }
  void SetTitle(const std::string& title) { titleText->SetText(title); }
  void SetShowMaxParameterAttention(bool isShown) { rootMaxParameterAttention->SetActive(isShown); }

 private:
  engine::Ref<engine::Text> titleText{this, "titleText"};
  engine::Ref<EquipmentDetailView> equipmentDetailView{this, "equipmentDetailView"};
  engine::Ref<engine::SceneObject> rootMaxParameterAttention{this, "rootMaxParameterAttention"};
};

// The piece must not be null, as its category is read immediately.
std::shared_ptr<ui::BaseDialog> EquipmentDetailDialog::Open(EquipmentPtr equipment,
                                                            EquipmentDetailOptions options) const {
  // Worked out before the dialog is built, so an invalid category throws without leaving a
  // half-opened dialog.
  std::string title = GetTitle(equipment->Category());
  if (options.showMaxParameterAttention)
    title += engine::Format(" [{0}]", std::string(app::Term("CharacterTop/AtMaximumEnhancement")));

  // The repository is copied by name instead of being reached through this, because the callback
  // may outlive the dialog object: OpenMaxGrowth calls Open on a temporary. The copy shares the
  // cache of fetched runes with the original.
  const auto setup = [=, runes = equipmentRuneRepository](EquipmentDetailDialogView& view) {
    view.SetTitle(title);
    // Stylish pieces never show the notice, though their title still gets the suffix added above.
    view.SetShowMaxParameterAttention(options.showMaxParameterAttention && !IsStylishEquipment(equipment->Category()));
    // The option that marks a preview is inverted for isShowMaxParameter, so a preview at full
    // growth does not ask for maximum values again. The button that removes the piece from decks
    // needs editable and can still be suppressed by isForceHideDeleteOrganization.
    return EquipmentDetail(view.Detail(), runes)
        .Connect(equipment, {.editable = options.editable,
                             .enableMenu = options.enableMenu,
                             .isShowMaxParameter = !options.showMaxParameterAttention,
                             .isShowDeleteOrganization = options.editable && !options.isForceHideDeleteOrganization,
                             .onDoneDeleteOrganization = options.onDoneDeleteOrganization,
                             .onProtectionChanged = options.onProtectionChanged});
  };
  return ui::ClosableDialog<EquipmentDetailDialogView>::Builder(ui::ResidentView<EquipmentDetailDialogView>(), setup)
      .SetClosedAction(options.onClose)
      .BuildOnWindow();
}

// The empty rune source answers at once with no runes, so a preview makes no request. All other
// options stay at their defaults, which leaves it read-only and without the blacksmith menu.
std::shared_ptr<ui::BaseDialog> EquipmentDetailDialog::OpenMaxGrowth(const pmaster::Equipment& master) {
  return EquipmentDetailDialog(Source::Empty)
      .Open(LightweightEquipment::SimulateMaxGrowth(master), {.showMaxParameterAttention = true});
}

std::string EquipmentDetailDialog::GetTitle(proto::EquipmentGroupCategory::Enum category) {
  using Category = proto::EquipmentGroupCategory;
  // Head and body costumes share the title of weapons and armour, while stylish weapons and
  // devices have their own.
  switch (category) {
    case Category::Weapon:
    case Category::Armor:
    case Category::StylishHead:
    case Category::StylishBody:
    case Category::None:  // a kind that only a newer server knows
      return app::Term("EquipmentCharacterDetail");
    case Category::Accessory1:
    case Category::Accessory2:
      return app::Term("EquipmentAccessoryDetail");
    case Category::StylishWeapon:
      return app::Term("EquipmentStylishWeaponDetail");
    case Category::StylishDevice:
      return app::Term("EquipmentStylishDeviceDetail");
    default:
      throw engine::ArgumentError(engine::Format("Invalid equipment category {0}.", engine::EnumName(category)),
                                  "category");
  }
}

}  // namespace items
