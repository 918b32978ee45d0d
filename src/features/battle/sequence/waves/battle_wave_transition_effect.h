// Stages the time between a wave's creation and its fight: the party's entry or its way to the next area, the enemies'
// entry, and the banner.

#pragma once

#include "engine/random/seeded_random.h"
#include "engine/task/task_owner.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/state/rules/stage/wave_data.h"

namespace proto {
enum ContentsType_Enum : int;
}

namespace battle {

class BattleAdvController;
class BattleCamera;
class BattleStageMapView;
class BattleUIView;

class BattleWaveTransitionEffect : private engine::TaskOwner {
 public:
  struct Collaborators {
    BattleFieldData& field;
    const CharacterSupplier& supplier;
    BattleStageMapView& mapView;
    BattleCamera& camera;
    BattleUIView& uiView;
    BattleAdvController& story;
    proto::ContentsType_Enum contentsType;
  };
  explicit BattleWaveTransitionEffect(const Collaborators& collaborators) : with(collaborators) {}

  // All act on the field's current wave. `random` draws the allies' formation if the wave names none.
  void SetCurrentWave(engine::SeededRandom random);
  engine::Task<> PlayWaveTransitionEffect(engine::SeededRandom random);
  // For a player who joins or resumes: everybody is at their place at once, and the wave has started for them.
  void ForceWaveChange();
  // Ends what still plays of a transition whose task was cancelled.
  void Stop();

  bool IsTransition() const { return isTransition; }

 private:
  const WaveData& Wave() const;
  std::vector<ControllerPtr> Allies() const;
  std::vector<ControllerPtr> Enemies() const;
  std::vector<ControllerPtr> MovableAllies() const;
  void ChooseAllyPattern(engine::SeededRandom random);
  void PlayWaveMusic() const;

  engine::Task<> PlayOpening(engine::SeededRandom random);
  engine::Task<> PlayFirstWave();
  void PlayFirstDemoWave();
  engine::Task<> PlayEnemyEntry() const;
  engine::Task<> PlayNormal(int beforePositionNo);
  engine::Task<> PlayLoop();
  void BeginWaveMove();
  engine::Task<> MoveToPlaces(std::vector<ControllerPtr> allies);
  engine::Task<> FadeScreen(bool isToBlack) const;
  engine::Task<> FollowUntilFirstArrival();
  engine::Task<> PlayBattleStartEffect();

  Collaborators with;
  bool isTransition = false;
};

}  // namespace battle
