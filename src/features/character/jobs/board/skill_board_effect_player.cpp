#include "features/character/jobs/board/skill_board_effect_player.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/text/localized_format_string.h"
#include "engine/task/waits.h"
#include "engine/ui/theme.h"
#include "scene/back_key_event.h"

namespace character {
namespace {

engine::Color EffectColor(SkillBoardEffect effect) {
  constexpr const char* kColors[] = {"warning", "good", "muted", "attributeWater"};
  return engine::ThemeColor(kColors[static_cast<size_t>(effect)]);
}

}  // namespace

void CommonAnimation::Play(glm::vec3 worldPosition, float scale, const engine::Color& color) {
  engine::RectTransform::Of(Object()).SetPlace({.sizeDelta = {360, 360}});
  Object().Transform().SetPosition(worldPosition);
  Object().Transform().SetLocalScale({scale, scale, 1});
  rays->SetColor(color);
}

engine::Task<> SkillBoardEffectPlayer::Play(SkillBoardEffect effect, SkillBoardView& board,
                                            std::vector<const JobSkill*> skills) {
  if (skills.empty()) co_return;
  const auto inputLock = app::LockInput();
  const auto backKeyLock = scene::BackKeyEvent::IgnoreClick();
  const auto stillBoard = board.HoldStill();
  if (effect != SkillBoardEffect::Reset) co_await board.CenterOnSkillView(*skills.front(), targetCenteringDuration);
  co_await engine::Seconds(effectDelay);

  onEventNotify.OnNext(AnimationEventNotify::AnimationStart);
  animations->ForEach(skills, [&](CommonAnimation& animation, const JobSkill* skill) {
    animation.Play(board.WorldPositionOf(*skill), IconTypeScale(skill->IconType()) * board.ZoomScale(),
                   EffectColor(effect));
  });
  ShowTelop(effect, *skills.front());
  co_await engine::Seconds(riseDuration);
  onEventNotify.OnNext(AnimationEventNotify::UnlockBlock);
  co_await engine::Seconds(holdDuration);
  Clear();
  onEventNotify.OnNext(AnimationEventNotify::AnimationComplete);
}

void SkillBoardEffectPlayer::ShowTelop(SkillBoardEffect effect, const JobSkill& skill) {
  const bool isSuccess = effect == SkillBoardEffect::LevelUpSuccess;
  if (!isSuccess && effect != SkillBoardEffect::LevelUpFailed) return;
  telop->SetText(isSuccess ? app::Term("Job/LevelUpSuccess", skill.Level())
                           : app::Term("Job/LevelUpFailed", skill.Level()));
  telop->SetColor(EffectColor(effect));
  telop->Object().SetActive(true);
}

void SkillBoardEffectPlayer::Clear() {
  animations->ForEach(std::vector<int>(), [](CommonAnimation&, int) {});
  telop->Object().SetActive(false);
}

}  // namespace character
