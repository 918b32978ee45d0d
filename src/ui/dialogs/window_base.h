// Screens that open above the current one until the player closes them:
//
//   class RankListWindow : public ui::WindowBase { … void ShowRanks(const Ranks& ranks); … };
//
//   co_await ui::RunWindow<RankListWindow>(*rankList, [ranks](RankListWindow& window) { window.ShowRanks(ranks); });
//
// If the function captures something, store the task in a variable before awaiting it (docs/engine.md explains why).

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

  // Plays the closing animation once. Completes at its end, or when the window is destroyed.
  engine::Task<> Exit();
  // Also removes the window's root. Completes when the window is destroyed.
  engine::Task<> Close();
  rx::Observable<rx::Unit> ObserveExited() const { return exited; }

  // ---- For its dialog.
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
