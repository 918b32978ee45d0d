// The states of the command buttons. Each model reads its command, so call Update in each frame.

#pragma once

#include <optional>

#include "engine/rx/property.h"
#include "features/battle/state/rules/commands/command_data.h"

namespace battle {

// The streams don't emit the initial state, so bind the view before the first Update.
class SkillModel {
 public:
  // Keeps a reference, so the command must outlive the model and must not move in memory.
  explicit SkillModel(const CommandDataSkill& command) : command(command) {}
  void Update();

  rx::Observable<rx::Unit> ObserveReady() const { return ObserveAction(CommandState::Ready); }
  rx::Observable<rx::Unit> ObserveCast() const { return ObserveAction(CommandState::Cast); }
  // Emits on leaving Cast for any other state, whether or not the skill goes on to Execute.
  rx::Observable<rx::Unit> ObserveCastExit() const { return ObserveActionExit(CommandState::Cast); }
  rx::Observable<rx::Unit> ObserveExecute() const { return ObserveAction(CommandState::Execute); }
  rx::Observable<rx::Unit> ObserveDisabled() const { return ObserveAction(CommandState::Disabled); }
  // Means leaving Disabled for any state, not only for Ready.
  rx::Observable<rx::Unit> ObserveEnabled() const { return ObserveActionExit(CommandState::Disabled); }
  rx::Observable<rx::Unit> ObserveCoolTimeStarted() const;
  rx::Observable<rx::Unit> ObserveCoolTimeExit() const;
  // Emits false as well as true, and may repeat a value, since each input triggers it.
  rx::Observable<bool> ObserveCanReserve() const;
  rx::Observable<float> ObserveCoolTimeProgress() const { return coolTimeProgress; }
  rx::Observable<int> ObserveReserveNumber() const { return reserveNumber; }
  rx::Observable<bool> ObserveSeal() const { return seal; }

 private:
  rx::Observable<rx::Unit> ObserveAction(CommandState wanted) const;
  rx::Observable<rx::Unit> ObserveActionExit(CommandState left) const;
  void Refresh();

  const CommandDataSkill& command;
  // The state published last. It is empty before the first Update, so that call publishes even if
  // the command is Ready.
  std::optional<CommandState> shown;
  rx::ReactiveProperty<CommandState> action{CommandState::Ready};
  rx::ReactiveProperty<int> reserveNumber;
  // 1 means that the cooldown is complete, so a first Update in the middle of a cooldown shows up
  // as a drop from 1.
  rx::ReactiveProperty<float> coolTimeProgress{1.0f};
  rx::ReactiveProperty<bool> seal;
};

// Tells whether a switch is reserved for any character of a deck. The switch models of a deck share it.
class SwitchReserveShare {
 public:
  rx::Observable<bool> ObserveReserve() const { return isReserved; }

 private:
  // Count is private so that only the switch models change the number, each in matching steps of 1
  // and -1.
  friend class SwitchModel;
  void Count(int change);

  // The number of sharing models whose shown state is Execute.
  int reserves = 0;
  rx::ReactiveProperty<bool> isReserved;
};

// Reports the state changes of one switch command, where Execute stands for a reservation, and
// adds its own reservation to the share.
class SwitchModel {
 public:
  // The command and the share must both outlive the model.
  SwitchModel(const CommandDataSwitch& command, SwitchReserveShare& share) : command(command), share(share) {}
  void Update();

  rx::Observable<rx::Unit> ObserveEnable() const { return ObserveAction(CommandState::Ready); }
  rx::Observable<rx::Unit> ObserveReserve() const { return ObserveAction(CommandState::Execute); }
  rx::Observable<rx::Unit> ObserveDisable() const { return ObserveAction(CommandState::Disabled); }
  // Covers all models with the same share, whereas ObserveReserve reports only this one.
  rx::Observable<bool> ObserveWhoReserve() const { return share.ObserveReserve(); }

 private:
  rx::Observable<rx::Unit> ObserveAction(CommandState wanted) const;

  const CommandDataSwitch& command;
  SwitchReserveShare& share;
  std::optional<CommandState> shown;
  // A Subject doesn't replay, so a late subscriber gets nothing until the next change. This is why
  // ObserveAction needs no Skip here.
  rx::Subject<CommandState> action;
};

// Reduces the command's state to enabled or not: every state except Disabled counts as enabled.
class PotionModel {
 public:
  explicit PotionModel(const CommandDataPotion& command);
  void Update();

  // Both streams emit whether the button can be used.
  rx::Observable<bool> ObserveEnable() const;
  // The end of a cooldown alone doesn't make the button usable. The value is false if the count is
  // 0 or the command is shown as disabled.
  rx::Observable<bool> ObserveCoolTimeExit() const;
  rx::Observable<rx::Unit> ObserveDisable() const;
  rx::Observable<rx::Unit> ObserveCoolTimeStarted() const;
  rx::Observable<int> ObserveCount() const { return count; }
  rx::Observable<float> ObserveCoolTimeProgress() const { return coolTimeProgress; }
  rx::Observable<const Potion*> ObserveCurrent() const { return current; }
  // Comes straight from the command's package and doesn't depend on Update.
  rx::Observable<bool> ObserveAuto() const { return command.package.ObservableAutoChanged(); }

 private:
  const CommandDataPotion& command;
  // Separate from `enabled`, which can't be asked for its last value.
  std::optional<bool> shownEnabled;
  rx::Subject<bool> enabled;
  rx::ReactiveProperty<int> count;
  rx::ReactiveProperty<float> coolTimeProgress{1.0f};
  // Compared by address, so it tells of a change to another potion, not of new figures in the same
  // one.
  rx::ReactiveProperty<const Potion*> current;
};

}  // namespace battle
