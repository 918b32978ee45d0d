#include "features/battle/hud/gauges/label_effect.h"

#include "app/text/number_text.h"
#include "engine/ui/text.h"

namespace battle {

LabelEffect::LabelEffect(engine::Text& label, int64_t initial, float seconds)
    : label(&label), time(seconds), from(initial), to(initial), shown(initial) {
  Show(initial);
}

void LabelEffect::Set(int64_t value) {
  // Starts with the displayed value, so that several hits in a row don't make the number jump back.
  from = shown;
  to = value;
  timer = 0;
}

void LabelEffect::Update(float dt) {
  if (from == to) return;
  timer += dt;
  if (timer >= time) return Disable();
  Show(from + static_cast<int64_t>(static_cast<double>(to - from) * timer / time));
}

void LabelEffect::Disable() {
  from = to;
  Show(to);
}

void LabelEffect::Show(int64_t value) {
  shown = value;
  label->SetText(app::ToCommaString(value));
}

}  // namespace battle
