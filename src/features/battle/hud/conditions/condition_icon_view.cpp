/*
 * Draws condition icons in slots that are reused, so SetIcon has to undo what the slot showed
 * before. The row turns to its next page when its clock reaches SwitchingInterval. Pop-ups take
 * turns in a pool, where a new one takes over the entry used longest ago.
 */
#include "features/battle/hud/conditions/condition_icon_view.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/tween/tween.h"
#include "engine/ui/theme.h"

namespace battle {

using engine::ThemeColor;

void ConditionIconDisplay::SetIcon(const ConditionIconData& data) {
  constexpr int32_t kLowCount = 3;
  background->SetColor(ThemeColor(data.dichotomy == ConditionDichotomy::Good ? "buff" : "debuff"));
  icon->SetSprite(data.sprite);

  // An accumulated count hides the remaining one. Treating the latter as 0 also rules out the
  // warning colour and the blinking.
  const bool isAccumulated = data.accumCount > 0;
  const int32_t remaining = isAccumulated ? 0 : data.remainingCount;
  count->Object().SetActive(isAccumulated || remaining > 0);
  count->SetText(isAccumulated ? engine::Format("×{0}", data.accumCount) : std::to_string(remaining));
  count->SetColor(ThemeColor(remaining > 0 && remaining <= kLowCount ? "warning" : "white"));

  // The old blink must stop before the tint is reset, or it would go on changing the alpha of the
  // new count.
  blinking.Clear();
  count->SetTint(engine::kWhite);
  if (remaining == 1) {
    auto blink = engine::Tween::FromTo(1.f, 0.2f, 0.4, [this](float alpha) { count->SetTint({1, 1, 1, alpha}); });
    blinking = blink.SetLoops(engine::Tween::kEndless, engine::LoopKind::Yoyo).SetTarget(this).Play().Owned();
  }
  SetActive(true);
}

void ConditionIconView::Setup() {
  pageTime = 0;
  SetCondition({});
}

void ConditionIconView::SetCondition(std::vector<ConditionIconData> list) {
  conditions = std::move(list);
  UpdateDisplay();
}

void ConditionIconView::Update() {
  pageTime += FrameSeconds();
  if (pageTime < SwitchingInterval) return;
  // Keeps the excess: a page that turns at 2.1 seconds leaves 0.1 on the clock for the next.
  pageTime -= SwitchingInterval;
  if (conditions.size() <= conditionIcons.size() && offsetIndex == 0) return;
  offsetIndex += conditionIcons.size();
  UpdateDisplay();
}

void ConditionIconView::UpdateDisplay() {
  // With 6 icons and 4 slots, the offset goes from 0 to 4 and then to 8, which wraps to 0. A list
  // that shrinks to the offset or below also starts over.
  if (offsetIndex >= conditions.size()) offsetIndex = 0;
  size_t index = offsetIndex;
  for (const auto slot : conditionIcons) {
    slot->SetActive(index < conditions.size());
    if (index < conditions.size()) slot->SetIcon(conditions[index]);
    ++index;
  }
}

void ConditionPopupIconDisplay::Pop(const ConditionIconData& data, bool withName) {
  display->SetIcon(data);
  name->Object().SetActive(withName);
  name->SetText(data.name);
  name->SetColor(ThemeColor(data.dichotomy == ConditionDichotomy::Good ? "good" : "bad"));
  Restart();
}

void ConditionPopupIconView::Setup(bool enableIconName) {
  showsNames = enableIconName;
  for (const auto icon : icons) icon->SetActive(false);
}

void ConditionPopupIconView::Pop(const ConditionIconData& data) {
  // 0 is the id of default-constructed data, so it points to an icon that was never filled in.
  if (data.id == 0) throw engine::InvalidOperation("data id is 0.");
  NextInPool(icons, iconIndex).Pop(data, showsNames);
}

}  // namespace battle
