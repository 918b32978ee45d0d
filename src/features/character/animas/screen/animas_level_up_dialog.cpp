#include "features/character/animas/screen/animas_level_up_dialog.h"

#include <algorithm>
#include <span>

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "ui/sounds/in_build_se.h"

namespace character {

engine::Task<> SingleAnimaLevelUpView::Play(AnimaTokenPuttingEvent event) {
  constexpr float kSecondsPerLevel = 0.5f, kLeastSeconds = 0.3f;
  const AnimaLevelTable& levels = event.anima->Levels();
  const uint32_t firstLevel = levels.GetLevel(event.previous).index;
  uint32_t shownLevel = firstLevel;
  monsterView->SetAnima(*event.anima);
  levelDifference->SetText(app::Term("Anima/Level", firstLevel));

  const float seconds =
      std::max(kLeastSeconds, kSecondsPerLevel * (levels.Position(event.current) - levels.Position(event.previous)));
  auto rise = engine::Tween::FromTo(0.f, 1.f, seconds, [&](float share) {
    const auto added = static_cast<uint32_t>(share * static_cast<float>(event.current - event.previous));
    levelStatusView->Show(levels, event.previous + added);
    maxLevelGlow->SetActive(levels.IsMaxLevel(event.previous + added));
    const uint32_t level = levels.GetLevel(event.previous + added).index;
    if (level == std::exchange(shownLevel, level)) return;
    ui::Play(ui::InBuildSe::GaugeFull);
    levelUpEffect->SetActive(false);
    levelUpEffect->SetActive(true);
    levelDifference->SetText(app::Term("Anima/LevelRise", firstLevel, level));
  });
  const rx::Guard rising(rise.SetEase(engine::Ease::Linear).SetTarget(*this).Play().Owned());
  co_await rise;
}

engine::Task<> AnimasLevelUpDialog::Play(std::vector<AnimaTokenPuttingEvent> events, items::PowerChange power) {
  for (std::span<const AnimaTokenPuttingEvent> left(events); !left.empty();) {
    const auto page = left.first(std::min(elements.size(), left.size()));
    left = left.subspan(page.size());
    const auto rising = Rise({page.begin(), page.end()}, left.empty() ? power : items::PowerChange());
    co_await Appear(app::Term("Anima/LevelUp"), /*isSuccess=*/true, nullptr);
    co_await WaitForTap();
    // A tap while they rise skips to the new power, which must be seen.
    if (!left.empty() || rising.IsDone() || power.before == power.after) continue;
    ActivateIfPowerChanged(power);
    co_await WaitForTap();
  }
}

engine::Task<> AnimasLevelUpDialog::Rise(std::vector<AnimaTokenPuttingEvent> page, items::PowerChange power) {
  std::vector<engine::Task<>> rising;
  for (size_t i = 0; i < elements.size(); ++i) {
    elements[i]->Object().SetActive(i < page.size());
    if (i < page.size()) rising.push_back(elements[i]->Play(page[i]));
  }
  ActivateIfPowerChanged({});
  co_await engine::WhenAll(std::move(rising));
  if (!ShowsPower()) ActivateIfPowerChanged(power);  // unless a tap has shown it already
}

}  // namespace character
