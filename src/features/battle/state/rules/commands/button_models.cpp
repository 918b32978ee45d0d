/*
 * Turns the polled state of commands into event streams for the buttons. Each Update compares the
 * command with the state shown last, publishes a difference and then copies the remaining values
 * into properties. Cooldown starts and ends are derived from consecutive progress values. The
 * order inside Update matters, because observers run during the publishing and read the other
 * values.
 */
#include "features/battle/state/rules/commands/button_models.h"

namespace battle {
namespace {

rx::Observable<rx::Unit> ProgressChanges(const rx::Observable<float>& progress, bool (*accept)(float, float)) {
  // Pairwise passes the previous and the new value, so a subscriber's first value alone emits
  // nothing.
  return progress.Pairwise().Where([accept](const auto& step) { return accept(step.first, step.second); }).AsUnit();
}

}  // namespace

void SkillModel::Update() {
  if (shown != command.state) {
    shown = command.state;
    // Update the seal first, because observers of Disabled read it.
    if (command.state == CommandState::Disabled) Refresh();
    action.Publish(command.state);
  }
  Refresh();
}

void SkillModel::Refresh() {
  reserveNumber = command.reserveNumber;
  coolTimeProgress = command.coolTime.Progress();
  seal = command.sealFlag.IsSeal();
}

rx::Observable<rx::Unit> SkillModel::ObserveAction(CommandState wanted) const {
  // Skip(1) drops the current value that the property emits on subscription.
  return action.Observe().Skip(1).Where([wanted](CommandState state) { return state == wanted; }).AsUnit();
}

rx::Observable<rx::Unit> SkillModel::ObserveActionExit(CommandState left) const {
  return action.Observe()
      .Pairwise()
      .Where([left](const auto& step) { return step.first == left && step.second != left; })
      .AsUnit();
}

rx::Observable<rx::Unit> SkillModel::ObserveCoolTimeStarted() const {
  return ProgressChanges(coolTimeProgress, &CoolTime::ProgressStarted);
}

rx::Observable<rx::Unit> SkillModel::ObserveCoolTimeExit() const {
  return ProgressChanges(coolTimeProgress, &CoolTime::ProgressExit);
}

rx::Observable<bool> SkillModel::ObserveCanReserve() const {
  return action.Observe()
      .Skip(1)
      .AsUnit()
      .Merge(ObserveCoolTimeProgress().AsUnit())
      .Merge(ObserveReserveNumber().AsUnit())
      .Select([this](rx::Unit) {
        return action.Value() == CommandState::Ready && coolTimeProgress.Value() >= 1 && reserveNumber.Value() == 0;
      });
}

void SwitchReserveShare::Count(int change) {
  reserves += change;
  // With two reservations, cancelling one leaves 1, and the flag stays true.
  isReserved = reserves > 0;
}

void SwitchModel::Update() {
  if (shown == command.state) return;
  // Takes the old state while storing the new one. Leaving Execute gives back exactly the one
  // count that entering it added.
  const bool wasReserved = std::exchange(shown, command.state) == CommandState::Execute;
  action.OnNext(command.state);
  if (wasReserved) share.Count(-1);
  if (shown == CommandState::Execute) share.Count(1);
}

rx::Observable<rx::Unit> SwitchModel::ObserveAction(CommandState wanted) const {
  return action.Observe().Where([wanted](CommandState state) { return state == wanted; }).AsUnit();
}

PotionModel::PotionModel(const CommandDataPotion& command)
    : command(command), count(command.RelatedNumber()), current(&command.Current()) {}

void PotionModel::Update() {
  count = command.RelatedNumber();
  const bool isEnabled = command.state != CommandState::Disabled;
  if (shownEnabled != isEnabled) {
    // On disabling, the progress is updated before the event, so its observers see the new value.
    // On enabling, it follows the event.
    if (!isEnabled) coolTimeProgress = command.coolTime.Progress();
    shownEnabled = isEnabled;
    enabled.OnNext(isEnabled);
  }
  coolTimeProgress = command.coolTime.Progress();
  current = &command.Current();
}

rx::Observable<bool> PotionModel::ObserveEnable() const {
  return enabled.Observe().Where([](bool on) { return on; }).Select([this](bool) {
    // Reads the cooldown from the command, because coolTimeProgress isn't updated yet when the
    // enable event is sent.
    return count.Value() > 0 && command.coolTime.IsCompleted();
  });
}

rx::Observable<rx::Unit> PotionModel::ObserveDisable() const {
  return enabled.Observe().Where([](bool on) { return !on; }).AsUnit();
}

rx::Observable<rx::Unit> PotionModel::ObserveCoolTimeStarted() const {
  return ProgressChanges(coolTimeProgress, &CoolTime::ProgressStarted);
}

rx::Observable<bool> PotionModel::ObserveCoolTimeExit() const {
  return ProgressChanges(coolTimeProgress, &CoolTime::ProgressExit).Select([this](rx::Unit) {
    // Before the first Update there is no shown state, and the button counts as enabled.
    return count.Value() > 0 && shownEnabled.value_or(true);
  });
}

}  // namespace battle
