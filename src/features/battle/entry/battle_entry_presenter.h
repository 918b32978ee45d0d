// What the player sees of an entry: the connecting sign, then the battle scene or a dialog.

#pragma once

#include <functional>

#include "engine/rx/subject.h"
#include "features/battle/entry/room/entry_events.h"

namespace battle {

class IBattleEntryPresenter {
 public:
  virtual ~IBattleEntryPresenter() = default;

  virtual void Start() = 0;
  virtual void Succeed(const BattleArgsPtr& args) = 0;
  virtual void Fail() = 0;
  virtual void WillError() = 0;  // the realtime layer is about to show the battle server's error
  virtual void Error() {}        // and the player has seen it
};

// Hero battles take the default way.
enum class BattleSceneTransition { Default, Raid, Gvg };

class BattleEntryPresenter final : public IBattleEntryPresenter {
 public:
  struct Options {
    bool jump = true;  // the battle comes on top of this scene, not in its place
    BattleSceneTransition transition = BattleSceneTransition::Default;
    std::function<rx::Disposable()> openFailureDialog = {};  // instead of the usual alert
    std::function<void()> onServerError = {};                // no failure dialog follows it
  };

  BattleEntryPresenter() = default;
  explicit BattleEntryPresenter(Options options) : options(std::move(options)) {}

  void Start() override;
  void Succeed(const BattleArgsPtr& args) override;
  void Fail() override;
  void WillError() override;

  rx::Observable<rx::Unit> ObserveSucceeded() const { return onSucceeded; }  // the battle scene is next
  rx::Observable<rx::Unit> ObserveFaild() const { return onFailed; }

 private:
  void StopConnecting();

  Options options;
  bool isConnecting = false;
  rx::SerialDisposable connecting, dialog;
  rx::Subject<rx::Unit> onSucceeded, onFailed;
};

}  // namespace battle
