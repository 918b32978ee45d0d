#include "features/battle/results/widgets/count_up.h"

#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/rect_transform.h"
#include "features/battle/results/widgets/number_format.h"

namespace battle {

void CountUp::Setup(uint32_t from, uint32_t to) {
  before = from;
  after = to;
  value->SetText(Separated(after));
  value->SetColor(engine::kClear);
}

void CountUp::SetTextWidth() {
  value->Object().GetOrAdd<engine::LayoutElement>().SetMinWidth(value->Rectangle().Size().x);
}

void CountUp::SetText() {
  value->SetText(Separated(before));
  value->SetColor(engine::kWhite);
}

engine::Task<> CountUp::Run() {
  const auto show = [this](double ratio) {
    value->SetText(Separated(std::min(static_cast<uint32_t>(std::lerp(before, after, ratio)), after)));
  };
  if (duration > 0) co_await engine::Tween::Over(duration, show).SetTarget(this).SetEase(engine::Ease::Linear).Play();
  value->SetText(Separated(after));
}

}  // namespace battle
