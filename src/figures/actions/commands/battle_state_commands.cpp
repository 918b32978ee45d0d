// Commands that notify the battle of an action's progress, and that change the battle's speed.

#include "figures/actions/commands/command.h"

namespace figures {
namespace {

// Reports one hit for each start of the clip, whatever the clip's length.
struct HitBehaviour : Command {
  void Begin(Provider& character) override { character.Hit(); }
};

// The setter is a template argument, so one struct can slow either the character or its targets.
template <void (Provider::*setTimeScale)(float)>
struct SlowBehaviour : Command {
  float timeScale = 0.3f;
  DATA_FIELDS(timeScale)

  void Begin(Provider& character) override { (character.*setTimeScale)(timeScale); }
  // Sets normal speed and not the earlier one, so overlapping slow clips don't nest: the first to
  // end sets the speed to 1.
  void End(Provider& character) override { (character.*setTimeScale)(1); }
};

struct SuperArmorBehaviour : Command {
  bool isEndless = false;  // lasts until the state changes
  DATA_FIELDS(isEndless)

  void Begin(Provider& character) override { character.ExecuteSuperArmorCommand(true); }
  void End(Provider& character) override {
    // An endless clip sends no switch-off from here, so ending the armour is left to the
    // character.
    if (!isEndless) character.ExecuteSuperArmorCommand(false);
  }
};

// Has no End: the status stays after the clip until something sets another, so a sequence such as
// Jump, Dash, Brake needs a clip for each step.
struct WaveAirDashMoveStatusBehaviour : Command {
  WaveAirDashMoveStatus status = WaveAirDashMoveStatus::None;
  DATA_FIELDS(status)

  void Begin(Provider& character) override { character.SetWaveAirMoveStatus(status); }
};

// The forced state isn't undone when the clip ends.
struct ChangeEquipmentMonsterStateBehaviour : Command {
  int index = 0;
  std::string stateName;
  DATA_FIELDS(index, stateName)

  void Begin(Provider& character) override { character.ChangeMonsterEquipmentState(index, stateName); }
};

}  // namespace

std::vector<CommandFamily> BattleStateCommands() {
  return {
      Family<ChangeEquipmentMonsterStateBehaviour>("ChangeEquipmentMonsterState"),
      Family<HitBehaviour>("Hit"),
      Family<SlowBehaviour<&Provider::SetTimeScale>>("SlowCharacter"),
      Family<SlowBehaviour<&Provider::SetTargetTimeScale>>("SlowTargetCharacter"),
      Family<SuperArmorBehaviour>("SuperArmor"),
      Family<Command>("SwitchCancel"),  // only a mark for authors, without effect
      Family<WaveAirDashMoveStatusBehaviour>("WaveAirDashMoveStatus"),
  };
}

}  // namespace figures
