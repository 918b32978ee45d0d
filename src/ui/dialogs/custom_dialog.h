// Dialogs with their own view, and their builders. A feature's dialog consists of two small classes:
//
//   struct RankOptions : ui::ViewOptions<RankView> { Ranks ranks; };
//
//   class RankDialog : public ui::CustomDialog<RankView, RankOptions> {
//    public:
//     class Builder;
//    private:
//     void ViewCreated(RankView& view) override {
//       view.Show(options.ranks);
//       subscriptions << view.ObserveClose().Subscribe([this](auto) { Close(); });
//     }
//   };
//   class RankDialog::Builder : public ui::DialogBuilder<Builder, RankDialog> { … };
//
// Most dialogs need no class of their own: see closable_dialog.h and alerts/.

#pragma once

#include <type_traits>

#include "engine/scene/scene_object.h"
#include "ui/dialogs/base_dialog.h"
#include "ui/dialogs/show_on_window.h"

namespace ui {

// Fills a new view. If it returns a handle, that is disposed with the dialog.
template <class TView>
class DialogSetup {
 public:
  DialogSetup() = default;
  template <class F>
    requires std::is_invocable_v<F&, TView&>
  DialogSetup(F fill) {
    if constexpr (std::is_void_v<std::invoke_result_t<F&, TView&>>) {
      run = [fill = std::move(fill)](TView& view) mutable {
        fill(view);
        return rx::Disposable();
      };
    } else {
      run = std::move(fill);
    }
  }
  rx::Disposable operator()(TView& view) const { return run ? run(view) : rx::Disposable(); }

 private:
  std::function<rx::Disposable(TView&)> run;
};

template <class TView>
struct ViewOptions : DialogOptions {
  engine::Weak<const TView> original;
  DialogSetup<TView> setup;
};

template <class TView, class TOptions = ViewOptions<TView>>
class CustomDialog : public BaseDialog {
 public:
  using View = TView;
  using Options = TOptions;
  explicit CustomDialog(const std::shared_ptr<const Options>& options)
      : BaseDialog(options, *options->original), options(*options) {}

 protected:
  virtual void ViewCreated(TView& view) = 0;

  const Options& options;

 private:
  void Created(engine::SceneObject& object) final {
    TView& view = *object.Get<TView>();
    subscriptions << AssignBackKey(view, options.backKeyButton);
    ViewCreated(view);
    subscriptions << options.setup(view);
  }
};

// Creates dialogs. Later changes of the builder's settings also apply to them.
template <class TSelf, class TDialog>
class DialogBuilder {
 public:
  using View = typename TDialog::View;
  using Options = typename TDialog::Options;

  // The view is a copy of `original`.
  explicit DialogBuilder(const View& original, DialogSetup<View> setup = {}) {
    options->original = original;
    options->setup = std::move(setup);
  }

  TSelf& SetShowedAction(std::function<void()> action) { return Set(options->showed, std::move(action)); }
  TSelf& SetClosedAction(std::function<void()> action) { return Set(options->closed, std::move(action)); }
  TSelf& SetBackKeyButton(BackKeyButton button) { return Set(options->backKeyButton, button); }
  TSelf& SetSpawner(const DialogSpawner& spawner) { return Set(options->spawner, &spawner); }
  TSelf& SetAnimation(const DialogAnimation& animation) { return Set(options->animation, &animation); }
  // Keeps the dialog open when the scene changes. It gets its own view, which may outlive the original.
  TSelf& KeepAcrossScenes() {
    options->isKeptAcrossScenes = true;
    return SetSpawner(NoObjectPooling);
  }

  std::shared_ptr<TDialog> Create() const { return std::make_shared<TDialog>(options); }
  // Creates a dialog and shows it above all screens. It needs no other owner, and is removed with the scene.
  std::shared_ptr<TDialog> BuildOnWindow() const { return ShowOnWindow(Create()); }

 protected:
  template <class T>
  TSelf& Set(T& setting, std::type_identity_t<T> value) {
    setting = std::move(value);
    return static_cast<TSelf&>(*this);
  }

  std::shared_ptr<Options> options = std::make_shared<Options>();
};

}  // namespace ui
