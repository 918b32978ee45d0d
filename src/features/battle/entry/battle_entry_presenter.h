// Shows the entry into a battle: the "connecting" sign, then the battle scene or a dialog.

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
  virtual void WillError() = 0;  // called before an error of the battle server is shown
  virtual void Error() {}        // called after the player has closed it
};

// Hero battles use Default.
enum class BattleSceneTransition { Default, Raid, Gvg };

class BattleEntryPresenter final : public IBattleEntryPresenter {
 public:
  struct Options {
    bool jump = true;  // true: the player returns to this scene after the battle
    BattleSceneTransition transition = BattleSceneTransition::Default;
    std::function<rx::Disposable()> openFailureDialog = {};  // replaces the usual alert
    std::function<void()> onServerError = {};  // called for an error of the server, without a failure dialog
  };

  BattleEntryPresenter() = default;
  explicit BattleEntryPresenter(Options options) : options(std::move(options)) {}

  void Start() override;
  void Succeed(const BattleArgsPtr& args) override;
  void Fail() override;
  void WillError() override;

  // Emits before the scene changes to the battle.
  rx::Observable<rx::Unit> ObserveSucceeded() const { return onSucceeded; }
  rx::Observable<rx::Unit> ObserveFaild() const { return onFailed; }

 private:
  void StopConnecting();

  Options options;
  bool isConnecting = false;
  rx::SerialDisposable connecting, dialog;
  rx::Subject<rx::Unit> onSucceeded, onFailed;
};

}  // namespace battle
