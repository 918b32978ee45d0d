#include "ui/messages/notices.h"

#include "app/busy/shared_interactable_mask.h"
#include "engine/loop/callback_list.h"
#include "engine/scene/scenes.h"
#include "engine/task/waits.h"
#include "scene/navigation/scene_helper.h"
#include "ui/marquee/general_marquee.h"
#include "ui/messages/general_message.h"
#include "ui/messages/shown_view.h"

namespace ui {
namespace {

using engine::Task;

// Notifications are above dialogs, as a question's time is limited, but below tutorials. The news ticker is suspended
// meanwhile.
template <class TView>
struct Notice : ShownView<TView> {
  explicit Notice(engine::SceneObject& layer) : ShownView<TView>(layer) { (*this)->Object().SetSiblingIndex(0); }
  const rx::Guard quiet = GeneralMarquee::Instance().Suspend();
};

engine::SceneObject* FindNoticeLayer() { return FindLayer(scene::Window::Hierarchy::Tutorial); }

template <class TView, class TValue>
Task<> ShowWithButtons(TValue value) {
  auto* const layer = FindNoticeLayer();
  if (!layer) co_await engine::Never();
  const Notice<TView> view(*layer);
  view->SetValue(value);
  rx::CompositeDisposable shown;
  // Every kind of end counts as an answer.
  shown << [&view] {
    if (view) engine::RunContained([&view] { view->EndSequence(); });
  };
  if (value.timeAction) {
    shown << view->ObserveTimeChange().Subscribe([&](int left) { view->SetBodyText(value.timeAction(left)); });
  }
  view->WaitAbove();
  co_await view->ShowAsync();
  if (view) co_await view->ShouldWait();
  if (view) co_await view->HideAsync();
}

}  // namespace

Task<> ShowNotice(std::string text) {
  auto* const layer = FindNoticeLayer();
  if (!layer) co_await engine::Never();
  const Notice<NoticeDialogView> view(*layer);
  view->SetBodyText(text);
  view->WaitAbove();
  co_await view->ShowAsync();
  if (view) co_await engine::Seconds(view->GetWaitTime());
  if (view) co_await view->HideAsync();
}

Task<> UntilScreenIsFree() {
  const auto isFree = [] {
    bool hasDialog = false;
    if (scene::Window::Exists()) {
      const rx::Guard look(
          scene::Window::Instance().ObserveDialogActiveChanged().Subscribe([&](bool isOpen) { hasDialog = isOpen; }));
    }
    // Locked input means that a reply, another scene or an animation is under way, such as those of a draw.
    const bool isLocked = app::SharedInteractableMask::Instance().Mask() != app::InteractableMask::None;
    // Notices wait for each other, as the player may be in the next battle or draw before the last one is shown.
    const bool isBusy = hasDialog || isLocked || GeneralMessage::Instance().IsShowingNotice();
    return !isBusy && !scene::SceneHelper::IsInGame() && engine::Scenes::Active() != "gacha_result";
  };
  co_await engine::Until(isFree);
}

Task<> PostNoticeOnceScreenIsFree(std::string text) {
  co_await UntilScreenIsFree();
  GeneralMessage::Instance().PostNoticeDialog(std::move(text));
}

Task<> ShowNotice(OneButtonDialog value) { return ShowWithButtons<NoticeOneButtonDialogView>(std::move(value)); }
Task<> ShowNotice(TwoButtonDialog value) { return ShowWithButtons<NoticeTwoButtonDialogView>(std::move(value)); }
Task<> ShowNotice(TwoButtonCurrencyDialog value) {
  return ShowWithButtons<NoticeTwoButtonCurrencyDialogView>(std::move(value));
}

}  // namespace ui
