/*
 * Lets the player pick a direction and a condition, and reports the pair on confirmation. Open
 * prepares the view by first hiding the conditions that don't apply and then marking the default
 * choice. From then on each click replaces one half of the stored choice, and the positive button
 * sends whatever is stored.
 */
#include "features/items/equipment/sort_dialog.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "ui/dialogs/confirm_dialog.h"
#include "ui/resident_view.h"

namespace items {

// One direction or one condition, as the layout says.
class SortOptionView : public engine::Component {
 public:
  SortOrder Order() const { return order; }
  SortCondition Condition() const { return condition; }
  void SetOn(bool isOn) { selected->SetActive(isOn); }
  rx::Observable<rx::Unit> ObserveClick() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::SceneObject> selected{this, "selected"};
  // The dialog reads the order only from options in its orders list, and the condition only from
  // those in its conditions list, so the other setting of an option has no effect.
  engine::Setting<SortOrder> order{this, "order"};
  engine::Setting<SortCondition> condition{this, "condition"};
};

class SortDialogView : public ui::ConfirmDialogView<SortChoice> {
 public:
  void SetValidSortConditions(const std::vector<SortCondition>& valid) {
    for (const auto option : conditions) {
      const SortCondition condition = option->Condition();
      // Standard stays visible even if the list of valid conditions is empty.
      option->Object().SetActive(condition == SortCondition::Standard || std::ranges::count(valid, condition) > 0);
    }
  }

  // The one place where the choice changes, so the stored value and the marks can't drift apart. A
  // default whose option is hidden remains the choice until the player picks another condition.
  void SetCondition(SortChoice value) {
    choice = value;
    for (const auto option : orders) option->SetOn(option->Order() == choice.order);
    for (const auto option : conditions) option->SetOn(option->Condition() == choice.condition);
  }

 private:
  void Created() override {
    // The handler keeps its option's own order but reads the condition at the time of the click,
    // so a condition picked earlier survives a change of direction. The loop over conditions does
    // the reverse.
    for (const auto option : orders)
      subscriptions << option->ObserveClick().Subscribe(
          [this, order = option->Order()](auto) { SetCondition({order, choice.condition}); });
    for (const auto option : conditions)
      subscriptions << option->ObserveClick().Subscribe(
          [this, condition = option->Condition()](auto) { SetCondition({choice.order, condition}); });
    // Confirming without touching an option sends the default back.
    subscriptions << ObservePositiveClicked().Subscribe([this](auto) { SendResult(choice); });
  }

  engine::RefList<SortOptionView> orders{this, "orders"}, conditions{this, "conditions"};
  SortChoice choice;
};

std::shared_ptr<ui::BaseDialog> SortDialog::Open(SortChoice defaultSort, std::vector<SortCondition> validSortConditions,
                                                 std::function<void(SortChoice)> onSelected,
                                                 std::function<void()> onClose) {
  // The list is moved into the setup function, which therefore owns what it reads when the view is
  // prepared.
  const auto setup = [defaultSort, valid = std::move(validSortConditions)](SortDialogView& view) {
    view.SetValidSortConditions(valid);
    view.SetCondition(defaultSort);
  };
  return ui::ConfirmDialog<SortDialogView>::Builder(ui::ResidentView<SortDialogView>(), setup)
      .SetPositiveButton(std::move(onSelected))
      .SetClosedAction(std::move(onClose))
      .BuildOnWindow();
}

}  // namespace items
