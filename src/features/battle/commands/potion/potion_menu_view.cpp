#include "features/battle/commands/potion/potion_menu_view.h"

#include "audio/se_helper.h"
#include "engine/errors.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/battle/commands/buttons/command_messages.h"
#include "features/battle/commands/potion/potion_view.h"
#include "scene/back_key_event.h"

namespace battle {

PotionMenuItemDisplay::PotionMenuItemDisplay() = default;
PotionMenuItemDisplay::~PotionMenuItemDisplay() = default;

void PotionMenuItemDisplay::Setup(const PotionMenuItemModel& model, rx::CompositeDisposable& bindings) {
  icon->SetRank(model.Rank());
  nameLabel->SetText(model.Data().name);
  bindings << model.ObservableSelectChanged().Subscribe([this](bool isChosen) { glow->SetActive(isChosen); });
  bindings << model.ObservableCountChanged().Subscribe([this](int32_t count) {
    countLabel->SetText(PotionCountText(count));
    icon->SetEnable(count > 0);
  });
}

rx::Observable<rx::Unit> PotionMenuItemDisplay::ObservableClicked() const { return button->ObserveClick(); }

PotionMenuView::PotionMenuView() = default;
PotionMenuView::~PotionMenuView() = default;

void PotionMenuView::Setup(const PotionMenuModel& model, rx::CompositeDisposable& bindings) {
  const PotionPackage& package = model.Package();
  bindings << model.ObservableOpen().Subscribe([this](rx::Unit) { SetOpen(true); });
  bindings << model.ObservableClose().Subscribe([this](rx::Unit) { SetOpen(false); });
  bindings << package.ObservableAutoChanged().Subscribe([this](bool isAuto) { autoMark->SetActive(isAuto); });

  const auto& potions = package.EnumerableFromRank();
  for (size_t index = 0; index < itemDisplays.size(); ++index) {
    PotionMenuItemDisplay& display = *itemDisplays[index];
    display.Object().SetActive(index < potions.size());
    if (index >= potions.size()) continue;
    const PotionMenuItemModel item(package, *potions[index]);
    display.Setup(item, bindings);
    bindings << display.ObservableClicked().Subscribe([this, &package, rank = item.Rank()](rx::Unit) {
      if (rank != package.Rank()) rankTapped.OnNext(rank);
    });
  }
}

rx::Observable<rx::Unit> PotionMenuView::ObservableAutoClicked() const { return autoButton->ObserveClick(); }
rx::Observable<rx::Unit> PotionMenuView::ObservableCloseClicked() const { return closeButton->ObserveClick(); }

void PotionMenuView::SetOpen(bool open) {
  closeButton->Object().SetActive(open);
  backKey = open ? scene::BackKeyEvent::RedirectTo(*closeButton) : rx::Disposable();
  if (open) {
    audio::SeHelper::SubMenuOpen();
    return menu->Show();
  }
  audio::SeHelper::SubMenuClose();
  menu->Hide();
}

PotionMenuView& PotionMenuViewController::GetPotionMenuView(PotionType type) const {
  if (type == PotionType::Hp) return *hpPotionMenuView;
  throw engine::InvalidOperation(engine::Format("Invalid potion type : {0}.", engine::EnumName(type)));
}

}  // namespace battle
