#include "features/battle/commands/potion/potion_view.h"

#include "app/text/number_text.h"
#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/battle/state/rules/commands/button_models.h"
#include "ui/buttons/long_press.h"

namespace battle {

std::string PotionCountText(int count) {
  constexpr int kMaxShown = 999;
  return count > kMaxShown ? std::to_string(kMaxShown) + '+' : std::to_string(count);
}

PotionIconDisplay::PotionIconDisplay() = default;
PotionIconDisplay::~PotionIconDisplay() = default;

void PotionIconDisplay::SetRank(int value) {
  if (std::exchange(rank, value) == value) return;
  const auto& sprites = iconSprites.Get();
  if (rank < 1 || rank > std::ssize(sprites))
    return engine::LogError(engine::Format("Out of range icon rank:{0}.", rank));
  icon->SetSprite(sprites[static_cast<size_t>(rank - 1)]);
}

void PotionIconDisplay::SetEnable(bool enable) { icon->SetColor(enable ? enableColor.Get() : disableColor.Get()); }

PotionView::PotionView() = default;
PotionView::~PotionView() = default;

void PotionView::BindTo(const PotionModel& model, rx::CompositeDisposable& bindings) {
  bindings << model.ObserveEnable().Merge(model.ObserveCoolTimeExit()).Subscribe([this](bool usable) {
    SetUsable(usable);
  });
  bindings << model.ObserveDisable().Merge(model.ObserveCoolTimeStarted()).Subscribe([this](rx::Unit) {
    SetUsable(false);
  });
  bindings << model.ObserveCount().Subscribe([this](int count) {
    countLabel->SetText(PotionCountText(count));
    if (count == 0) SetUsable(false);  // a resumed battle may have none left
  });
  bindings << model.ObserveCoolTimeProgress().Subscribe(
      [this](float done) { coolTimeGauge->SetFillAmount(done < 1 ? done : 0); });
  bindings << model.ObserveCurrent().Subscribe([this](const Potion* potion) {
    if (!potion->IsEmpty()) icon->SetRank(potion->data.rank);
    countLabel->SetText(PotionCountText(potion->num));
  });
  bindings << model.ObserveAuto().Subscribe([this](bool isAuto) { autoGlow->SetActive(isAuto); });
}

rx::Observable<rx::Unit> PotionView::ObserveClick() const {
  return button->ObserveClick().Where([this](rx::Unit) { return isUsable; });
}

rx::Observable<rx::Unit> PotionView::ObserveLongPress() const {
  return ui::OnLongPressAsObservable(*button).Where([](bool isHeld) { return isHeld; }).AsUnit();
}

void PotionView::SetUsable(bool usable) {
  isUsable = usable;
  icon->SetEnable(usable);
}

}  // namespace battle
