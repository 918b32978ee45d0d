// The dialog after a failed battle entry, on screens with repeat battles: during a run it counts down and tries again.

#pragma once

#include <functional>

#include "engine/rx/disposable.h"
#include "features/battle/entry/battle_entry_presenter.h"

namespace dungeons {

class DungeonBattleFailureDialog {
 public:
  explicit DungeonBattleFailureDialog(std::function<void()> onRetry) : onRetry(std::move(onRetry)) {}

  // The fifth failure during runs leads to the title. Disposing the result removes the dialog without a retry.
  rx::Disposable Open();
  // Options for the screen's entry presenter, which this object must outlive. An error of the battle server ends the
  // run without a retry.
  battle::BattleEntryPresenter::Options EntryOptions();

 private:
  std::function<void()> onRetry;
  int retryCount = 0;
};

}  // namespace dungeons
