#include "features/common/unlocks/lock_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/sounds/in_build_se.h"

namespace common {
namespace {

constexpr double kSecondsUntilLockBreaks = 0.333;
constexpr double kLockFadeSeconds = 0.4;

}  // namespace

LockView::LockView() = default;
LockView::~LockView() = default;

void LockView::Created() {
  subscriptions << lockObj->ObserveClick().Subscribe([this](auto) { Tap(); });
  subscriptions << [this] { releasing.Dispose(); };
}

void LockView::SetLock(LockPtr value) {
  const bool isClosed = value && !value->IsUnlocked();
  if (value == lock && (isReleased || isClosed == lockObj->Object().IsActive())) return;
  lock = std::move(value);
  releasing = rx::Disposable();
  isReleased = false;

  lockObj->Object().SetActive(isClosed);
  if (!isClosed) return;

  opacity->SetAlpha(1);
  mark->SetSprite(engine::Glyph("lock"));
  if (unlockableTweenObj) unlockableTweenObj->SetActive(lock->CheckUnlockable());
  if (conditionText) {
    const std::string condition = lock->GetConditionText();
    conditionText->SetText(app::Term("Lock/Release", condition));
    conditionText->Object().SetActive(!condition.empty());
  }
}

void LockView::ShowLockAnimation() { Tap(); }

void LockView::Tap() {
  if (!lock || lock->IsUnlocked()) return;
  if (!lock->CheckUnlockable()) return tappedClosed.OnNext({});
  lock->Unlock();
  isReleased = true;
  releasing = Release().Owned();
}

engine::Task<> LockView::Release() {
  ui::Play(ui::InBuildSe::Unlock);
  if (unlockableTweenObj) unlockableTweenObj->SetActive(false);
  co_await engine::Seconds(kSecondsUntilLockBreaks);

  ui::Play(ui::InBuildSe::LockBreaks);
  mark->SetSprite(engine::Glyph("unlock"));
  broken.OnNext({});
  const engine::Weak<engine::CanvasGroup> fading = opacity;
  co_await engine::Tween::FromTo(1.f, 0.f, kLockFadeSeconds, [fading](float alpha) {
    if (fading) fading->SetAlpha(alpha);
  }).Play();

  lockObj->Object().SetActive(false);
  released.OnNext({});
}

void ShowLockCondition(const std::string& name, const std::string& condition) {
  const std::string reason = condition.empty() ? app::Term("Dungeon/NotPlayableTime").ToString() : condition;
  ui::OpenOk(app::Term("Lock/ReleaseDialog", reason, name));
}

}  // namespace common
