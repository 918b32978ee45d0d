#include "ui/messages/fighting_power_dialog_view.h"

#include <algorithm>

#include "app/text/number_text.h"
#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "engine/ui/box.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "engine/values/rounding.h"
#include "ui/resident_view.h"
#include "ui/sounds/in_build_se.h"

namespace ui {
namespace {

using engine::Color;

constexpr Color kUp{0.41f, 1, 0, 0.3f}, kDown{1, 0.37f, 0, 0.3f};
constexpr Color kGreen{0, 1, 0, 1}, kRed{1, 0, 0, 1};

double GameTime() { return engine::FrameLoop::Current().Time().game; }

}  // namespace

FightingPowerDialogView::FightingPowerDialogView() = default;
FightingPowerDialogView::~FightingPowerDialogView() = default;

void FightingPowerDialogView::SetValue(int start, int result, bool hidesIfUnchanged) {
  if (start == result && hidesIfUnchanged) return Object().SetActive(false);
  startValue = start;
  resultValue = result;
  const bool isLess = result < start;
  ShowTotal(std::max(start, result));  // the label keeps the width of the larger number while it counts
  if (changeValueLayout)
    changeValueLayout->SetMinWidth(engine::WantedSize(changeValueRect->Object(), engine::Axis::Horizontal));
  ShowTotal(start);
  diffText->SetText(app::ToCommaString(int64_t(result) - start));
  diffText->SetColor(isLess ? kRed : kGreen);
  upArrow->SetActive(!isLess);
  downArrow->SetActive(isLess);
  SetLightColor(isLess ? kDown : kUp);
}

void FightingPowerDialogView::SetLightColor(const Color& color) {
  for (const auto light : lights) light->SetColor(color);
}

void FightingPowerDialogView::ShowTotal(int64_t value) { changeText->SetText(app::ToCommaString(value)); }

void FightingPowerDialogView::ResetSequence() { sequence = Run().Owned(); }

engine::Task<> FightingPowerDialogView::Run() {
  ShowTotal(startValue);
  co_await engine::Seconds(waitStartTime);
  co_await Count();
  const double counted = GameTime();
  co_await engine::Until([&] { return GameTime() - counted >= waitFadeStartTime; });
  if (waitEndTime > 0) co_await FadeOut();
  observeEnd.OnNext({});
  observeEnd.OnCompleted();
}

engine::Task<> FightingPowerDialogView::FadeOut() {
  co_await engine::Tween::FromTo(1.f, 0.f, waitEndTime,
                                 [this](float alpha) {
                                   if (canvasGroup) canvasGroup->SetAlpha(alpha);
                                 })
      .SetTarget(this)
      .Play();
}

engine::Task<> FightingPowerDialogView::Count() {
  constexpr double kSoundInterval = 0.1;
  const double begin = GameTime();
  double heard = begin;
  for (double time = 0; time < countTimeDuration; time = GameTime() - begin) {
    ShowTotal(startValue + engine::TruncateTo<int64_t>((double(resultValue) - startValue) * time / countTimeDuration));
    if (GameTime() - heard >= kSoundInterval) {
      heard = GameTime();
      Play(InBuildSe::Count);
    }
    co_await engine::NextFrame();
  }
  ShowTotal(resultValue);
}

FightingPowerDialogView& ShowFightingPower(engine::SceneObject& parent, int start, int result) {
  auto& view = engine::Instantiate(ResidentView<FightingPowerDialogView>(), &parent);
  view.SetValue(start, result);
  view.Subscriptions() << view.ObserveEnd().Subscribe([&view](auto) { view.Object().Destroy(); });
  return view;
}

}  // namespace ui
