#include "features/common/rewards/experience/player_exp_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"

namespace common {

void PlayerExpView::Bind(ShowMode mode) {
  binding = rx::Disposable();
  Object().SetActive(mode != ShowMode::Hide);
  if (mode == ShowMode::Hide) return;
  const auto growth = PlayerGrowth::ObserveGrowth();
  binding = (mode == ShowMode::ShowFixed ? growth.Take(1) : growth).Subscribe([this](const Growth& value) {
    SetGrowth(value);
  });
}

void PlayerExpView::SetGrowth(const Growth& growth) {
  expSlider->SetValue(growth.Progress());
  progressText->SetText(growth.isMaxLevel ? app::Term("Max").ToString()
                                          : engine::Format("{0:0.00}", growth.Progress() * 100));
  percentLiteralObject->SetActive(!growth.isMaxLevel);
}

}  // namespace common
