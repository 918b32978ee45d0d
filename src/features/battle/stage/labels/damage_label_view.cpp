#include "features/battle/stage/labels/damage_label_view.h"

#include <algorithm>
#include <glm/common.hpp>

#include "app/text/localized_format_string.h"
#include "engine/animation/curve.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"

namespace battle {
namespace {

using LabelType = DamageLabel::Type;

constexpr float kLabelSeconds = 1.1f;
constexpr float kCriticalScale = 0.8f;
constexpr float kRowHeight = 0.75f;  // the share of a text's height that its digits and capitals fill
constexpr float kOthersScale = 0.8f, kOthersAlpha = 0.8f;  // of labels that don't concern the player
constexpr float kGap = 40;  // beside a text, so that two numbers in a row don't read as one

struct LabelLook {
  const char* color;
  float scale;
  bool hasNumber;
  const char* deco = nullptr;
};

LabelLook LookOf(LabelType type) {
  switch (type) {
    case LabelType::DamageHp:
      return {"white", 0.6f, true};
    case LabelType::DamageHpResist:
      return {"muted", 0.4f, true, "Battle/LabelResisted"};
    case LabelType::DamageHpWeak:
      return {"attributeFire", 0.8f, true, "Battle/LabelWeak"};
    case LabelType::DamageMp:
      return {"attributeDarkness", 0.6f, true};
    case LabelType::HealHp:
      return {"good", 0.6f, true};
    case LabelType::HealMp:
      return {"attributeWater", 0.6f, true};
    case LabelType::Miss:
      return {"text", 0.8f, false, "Battle/LabelMiss"};
    case LabelType::Resist:
      return {"attributeWater", 0.8f, false, "Battle/LabelResist"};
    case LabelType::DamageMiss:
      return {"white", 0.8f, false, "Battle/LabelMiss"};
  }
  return {"white", 0.6f, true};
}

// The x axis of these curves is the share of the label's duration.
const engine::Curve kLabelPop({{0, 1.7f}, {0.1f, 0.95f}, {0.16f, 1}});
const engine::Curve kLabelRise({{0, 0, 0, 150}, {1, 60}});
const engine::Curve kLabelFade({{0.7f, 1}, {1, 0}});

}  // namespace

DamageLabelView::DamageLabelView() = default;
DamageLabelView::~DamageLabelView() = default;

void DamageLabelView::Play(const DamageLabel& label) {
  const LabelLook look = LookOf(label.type);
  const engine::Color color = engine::ThemeColor(label.isCritical ? "attributeThunder" : look.color);

  number->Object().SetActive(look.hasNumber);
  number->SetText(engine::Format("{0:#,0}", std::max(label.value, 0)));
  number->SetColor(color);
  critical->Object().SetActive(label.isCritical);
  deco->Object().SetActive(look.deco != nullptr);
  if (look.deco) deco->SetText(app::Term(look.deco).ToString());
  deco->SetColor(look.hasNumber ? engine::ThemeColor("text") : color);

  size = {0, 0};
  for (const engine::Text* const text : {&*number, &*critical, &*deco}) {
    if (!text->Object().IsActive()) continue;
    size = {std::max(size.x, text->PreferredWidth()), size.y + text->PreferredHeight() * kRowHeight};
  }
  scale = (label.isCritical ? kCriticalScale : look.scale) * (label.isEmphasize ? 1 : kOthersScale);
  alpha = label.isEmphasize ? 1 : kOthersAlpha;
  time = 0;
  UpdateTimer(0);
}

void DamageLabelView::UpdateTimer(float dt) {
  time += dt;
  Object().Transform().SetLocalScale(glm::vec3(scale * kLabelPop.Evaluate(time / kLabelSeconds)));
  canvasGroup->SetAlpha(alpha * kLabelFade.Evaluate(time / kLabelSeconds));
}

bool DamageLabelView::IsPlaying() const { return time < kLabelSeconds; }

void DamageLabelView::PlaceAt(glm::vec2 screenPoint) {
  const glm::vec2 risen = screenPoint + glm::vec2(0, Rise());
  // Keeps the label within the screen.
  const glm::vec2 margin = size * (Object().Transform().LocalScale().x / 2);
  const engine::Rect screen = engine::ScreenRect();
  Object().Transform().SetPosition({glm::clamp(risen, margin, glm::vec2(screen.width, screen.height) - margin), 0});
}

engine::Rect DamageLabelView::AreaFrom(glm::vec2 screenPoint) const {
  const glm::vec2 half = (size + glm::vec2(kGap, 0)) * scale / 2.f;
  return engine::Rect::Between(screenPoint - half, screenPoint + half + glm::vec2(0, Rise()));
}

float DamageLabelView::Rise() const { return kLabelRise.Evaluate(time / kLabelSeconds); }

}  // namespace battle
