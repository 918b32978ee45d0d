/*
 * Turns the stages of an entry into what the player sees. Start puts up the connecting sign, and
 * each outcome takes it down before it changes the scene, opens a dialog or calls the server error
 * callback. The options choose the target scene and replace the usual dialog.
 */
#include "features/battle/entry/battle_entry_presenter.h"

#include "engine/log.h"
#include "features/battle/entry/room/battle_room.h"
#include "scene/args/battle_args.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/show_on_window.h"

namespace battle {

void BattleEntryPresenter::Start() {
  // A second start while the sign is up is logged and otherwise ignored.
  if (std::exchange(isConnecting, true)) return engine::LogError("Already start entry.");
  connecting = ShowEntering();
}

void BattleEntryPresenter::Succeed(const BattleArgsPtr& args) {
  StopConnecting();
  onSucceeded.OnNext({});
  scene::TransitionArg next{options.jump ? scene::State::Jump : scene::State::Next, "battle", args};
  if (options.transition == BattleSceneTransition::Gvg) {
    next.nextScene = "battle_gvg";
  } else if (options.transition == BattleSceneTransition::Raid) {
    // The raid scene takes its own argument type, which wraps the battle's arguments.
    const auto raid = std::make_shared<scene::BattleRaidSceneArgs>();
    raid->battleSceneArg = args;
    next.nextScene = "battle_raid_branch";
    next.nextArg = raid;
  }
  scene::Transition::Exec(next);
}

void BattleEntryPresenter::Fail() {
  StopConnecting();
  dialog = options.openFailureDialog ? options.openFailureDialog()
                                     : ui::Owned(ui::OpenOk(app::Term("Battle/FailedToEntry")));
  onFailed.OnNext({});  // must be last, because an observer may destroy this object
}

void BattleEntryPresenter::WillError() {
  StopConnecting();
  if (options.onServerError) options.onServerError();
  // Last for the same reason as in Fail.
  onFailed.OnNext({});
}

void BattleEntryPresenter::StopConnecting() {
  isConnecting = false;
  connecting.Clear();
}

}  // namespace battle
