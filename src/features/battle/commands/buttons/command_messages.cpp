/*
 * Fades messages in and out, with one `transition` task per popup. `Show` and `Hide` both assign
 * to it, so the latest call replaces whatever was running or waiting.
 */
#include "features/battle/commands/buttons/command_messages.h"

#include "engine/task/waits.h"
#include "engine/ui/text.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace battle {

CommandPopup::CommandPopup() = default;
CommandPopup::~CommandPopup() = default;

void CommandPopup::Show() {
  Object().SetActive(true);
  // Clears what an interrupted fade left behind before the enter animation starts.
  invoker->ClearAnimations();
  transition = invoker->PlayAnimationForEnter();
}

void CommandPopup::Hide(double afterSeconds) { transition = FadeOut(afterSeconds); }

engine::Task<> CommandPopup::FadeOut(double afterSeconds) {
  co_await engine::Seconds(afterSeconds);
  co_await invoker->PlayAnimationForExit();
  // Deactivated only after the exit animation, which would otherwise not be seen.
  Object().SetActive(false);
}

SkillDescriptionView::SkillDescriptionView() = default;
SkillDescriptionView::~SkillDescriptionView() = default;

void SkillDescriptionView::SetDescription(const std::string& name, const std::string& detail) {
  skillName->SetText(name);
  skillDetail->SetRichText(detail);
}

CancelMessageDisplay::CancelMessageDisplay() = default;
CancelMessageDisplay::~CancelMessageDisplay() = default;

void CancelMessageDisplay::ShowBriefly(const std::string& text) {
  constexpr double kStaySeconds = 2;
  label->SetText(text);
  Show();
  Hide(kStaySeconds);
}

void CancelMessageView::Show(const std::string& text) {
  const auto display = displays[index];
  // With three displays the index runs 0, 1, 2, 0, so a fourth message reuses the display of the
  // first, even if that is still visible.
  index = (index + 1) % displays.size();
  display->Object().SetSiblingIndex(displays.size() - 1);
  display->ShowBriefly(text);
}

}  // namespace battle
