#include "features/economy/presents/box/present_view.h"

#include "engine/scene/scene_object.h"

namespace economy {

void PresentView::SetPresent(const Present& present, const rx::Observable<engine::DateTime>& clock,
                             std::function<void()> onReceive) {
  const auto bonus = BonusOfPresent(present.primitive);
  presentIcon->Object().SetActive(bonus.has_value());
  if (bonus) {
    presentIcon->SetBonus(*bonus);
    presentIcon->OpenDetailsOnTap();
  }
  contentLabel->SetText(bonus ? bonus->Name() : std::string());
  titleLabel->SetText(present.title);
  descriptionLabel->SetText(present.description);
  senderNameRoot->SetActive(!present.senderName.empty());
  senderNameLabel->SetText(present.senderName);

  shown.Clear();
  shown << present.ObserveCanReceive().Subscribe([this](bool can) {
    if (buttonToReceive) buttonToReceive->SetInteractable(can);
  });
  shown << buttonToReceive->ObserveClick().Subscribe([onReceive = std::move(onReceive)](auto) { onReceive(); });
  shown << clock.Subscribe([this, period = present.period](engine::DateTime now) {
    const app::Grace left = period.GetGrace(now);
    timeLimitLabel->SetText(left.IsInfinite() ? app::Term("PresentBox/LabelNoLimit") : left.ToText());
  });
}

}  // namespace economy
