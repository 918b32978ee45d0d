#include "features/battle/hud/gauges/skill_cast_view.h"

#include <algorithm>

#include "app/settings/configurations.h"
#include "engine/ui/theme.h"

namespace battle {

void SkillCastView::Initialize() {
  effectFrame->Object().SetActive(app::IsSwitchedOn(app::SaveDataKey::ConfigurationsBattleBossCastGaugeEffect));
  Cancel();
}

void SkillCastView::Cast(std::string name, float seconds, bool isSubDamage, figures::CastEffectType type) {
  skillName->SetText(std::move(name));
  maxTime = seconds;
  castTime = seconds;
  subDamageGauge->SetActive(isSubDamage);
  gauge->SetRatio(0, true);
  ShowFrame(type);
  SetActive(true);
}

void SkillCastView::ShowFrame(figures::CastEffectType type) {
  using Type = figures::CastEffectType;
  const char* const name = type == Type::None ? "control" : type < Type::AllyMagic ? "danger" : "attributeDarkness";
  effectFrame->SetColor(engine::ThemeColor(name));
}

void SkillCastView::UpdateCast(float dt) {
  if (castTime <= 0) return SetActive(false);
  castTime -= dt;
  gauge->SetRatio(std::clamp((maxTime - castTime) / maxTime, 0.f, 1.f), false);
}

void SkillCastView::Cancel() {
  maxTime = 0;
  castTime = 0;
  SetActive(false);
}

}  // namespace battle
