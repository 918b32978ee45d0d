#include "features/battle/entry/preload/preload_progress.h"

#include "engine/task/waits.h"
#include "ui/indicators/loading_progress.h"

namespace battle {

void PreloadProgress::Start(std::vector<engine::Task<>> steps) {
  counting.Clear();
  counting = Count(std::move(steps)).Owned();
}

engine::Task<> PreloadProgress::Count(std::vector<engine::Task<>> steps) {
  const int total = static_cast<int>(steps.size());
  value = ProgressValue{0, total};
  for (const auto& step : steps) {
    co_await engine::Until([&step] { return step.IsDone(); });
    value = ProgressValue{value.Value().current + 1, total};
  }
}

engine::Task<> PreloadProgress::WaitUntilCompleted() const {
  using ui::LoadingProgress;
  if (value.Value().IsCompleted()) co_return;
  LoadingProgress::Instance().ShowManual(
      {.index = value.Value().current, .count = value.Value().max, .autoClose = false});
  const rx::Guard hide([] {
    if (LoadingProgress::Exists() && LoadingProgress::Instance().IsShow()) LoadingProgress::Instance().Hide();
  });
  while (!(co_await engine::FirstOf(Observe().Skip(1))).IsCompleted()) LoadingProgress::Instance().NextStep();
}

}  // namespace battle
