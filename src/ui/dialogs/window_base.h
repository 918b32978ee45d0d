// Screens that open over the current one until the player has seen enough:
//
//   class RankListWindow : public ui::WindowBase { … void ShowRanks(const Ranks& ranks); … };
//
//   co_await ui::RunWindow<RankListWindow>(*rankList, [ranks](RankListWindow& window) { window.ShowRanks(ranks); });
//
// Make the task first where the function captures something (docs/engine.md says why).

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/dialogs/until_closed.h"

namespace ui {

class TweenInvokerForWindow;

class WindowBase : public engine::Component, public IClosableDialogView<rx::Unit> {
 public:
  WindowBase();
  ~WindowBase() override;

  // Plays the way out, once. Done when that is over, or when the window is gone.
  engine::Task<> Exit();
  // And then removes its root. Done when the window is gone.
  engine::Task<> Close();
  rx::Observable<rx::Unit> ObserveExited() const { return exited; }

  // ---- for its dialog
  rx::Observable<rx::Unit> ObserveClose() override { return exited; }
  rx::Disposable SetBackKey(BackKeyButton button) override;

 protected:
  void Created() override;
  void Destroyed() override;

 private:
  engine::Task<> PlayExit();
  void TellExited();

  engine::Ref<engine::SceneObject> root{this, "root", engine::OnSelf};
  engine::Ref<engine::Button> buttonToExit{this, "buttonToExit", engine::Optional};
  engine::Ref<TweenInvokerForWindow> tweenInvoker{this, "tweenInvoker", engine::OnSelf, engine::Optional};
  engine::Task<> exiting;
  rx::ReplaySubject<rx::Unit> exited;
};

template <class TWindow>
engine::Task<> RunWindow(const TWindow& original, DialogSetup<TWindow> fill) {
  typename ClosableDialog<TWindow>::Builder builder(original, std::move(fill));
  return UntilClosed(builder.SetSpawner(NoObjectPooling).SetAnimation(DontMove).BuildOnWindow());
}

}  // namespace ui
