#include "features/battle/stage/labels/damage_label_view.h"

#include "app/text/localized_format_string.h"
#include "engine/animation/curve.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"

namespace battle {
namespace {

using LabelType = DamageLabel::Type;

constexpr float kLabelSeconds = 1.1f;
constexpr float kCriticalScale = 0.8f;
constexpr float kOthersScale = 0.8f, kOthersAlpha = 0.8f;  // labels that don't concern the player

struct LabelLook {
  const char* color;
  float scale;
  bool hasNumber;
  const char* deco = nullptr;
};

LabelLook LookOf(LabelType type) {
  switch (type) {
    case LabelType::DamageHp: return {"white", 0.6f, true};
    case LabelType::DamageHpResist: return {"muted", 0.4f, true, "Battle/LabelResisted"};
    case LabelType::DamageHpWeak: return {"attributeFire", 0.8f, true, "Battle/LabelWeak"};
    case LabelType::DamageMp: return {"attributeDarkness", 0.6f, true};
    case LabelType::HealHp: return {"good", 0.6f, true};
    case LabelType::HealMp: return {"attributeWater", 0.6f, true};
    case LabelType::Miss: return {"muted", 0.8f, false, "Battle/LabelMiss"};
    case LabelType::Resist: return {"attributeWater", 0.8f, false, "Battle/LabelResist"};
    case LabelType::DamageMiss: return {"white", 0.8f, false, "Battle/LabelMiss"};
  }
  return {"white", 0.6f, true};
}

// Over the share of its life.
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
  Object().Transform().SetPosition({screenPoint.x, screenPoint.y + kLabelRise.Evaluate(time / kLabelSeconds), 0});
}

}  // namespace battle
