#include "features/economy/passes/season/step_view.h"

#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "engine/ui/text.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "pmaster/mission.pb.h"

namespace economy {

// ---- a reward

RewardView::RewardView() = default;
RewardView::~RewardView() = default;

void RewardView::Show(const std::optional<common::Bonus>& reward, bool isLocked, bool isReceived) {
  icon->Active(reward.has_value());
  if (reward) {
    icon->SetBonus(*reward);
    icon->OpenDetailsOnTap();
  }
  lockIcon->SetActive(isLocked);
  clearIcon->SetActive(reward && isReceived);
}

engine::Task<> RewardView::PlayClearAnimation() {
  const auto setScale = [mark = engine::Weak<engine::SceneObject>(clearIcon)](float scale) {
    if (mark) mark->Transform().SetLocalScale(glm::vec3(scale));
  };
  co_await engine::Tween::FromTo(3.f, 1.f, 0.45, setScale).SetEase(engine::Ease::OutBounce).Play();
}

// ---- a level

StepView::StepView() = default;
StepView::~StepView() = default;

void StepView::Show(const SeasonStep& step, const SeasonPassState& state) {
  const bool isReached = state.level >= step.Level();
  levelText->SetText(std::to_string(step.Level()));
  reachedFrame->SetActive(isReached);
  pickUpFrame->SetActive(step.row->pickup() != 0);
  normalReward->Show(step.normalReward, !isReached, state.receivedNormalLevel >= step.Level());
  premiumReward->Show(step.premiumReward, !isReached || !state.hasPremiumPass,
                      state.receivedPremiumLevel >= step.Level());
}

}  // namespace economy
