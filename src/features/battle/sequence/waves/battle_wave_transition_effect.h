// Plays the transition to a new wave: the entry of the party or its way to the next area, the entry of the enemies, and
// the banner.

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

  // These functions use the current wave of the field. `random` chooses the formation of the allies if the wave doesn't
  // define it.
  void SetCurrentWave(engine::SeededRandom random);
  engine::Task<> PlayWaveTransitionEffect(engine::SeededRandom random);
  // For a player who joins or resumes: places all characters without a transition, and starts the wave for them.
  void ForceWaveChange();
  // Ends the effects of a transition whose task was cancelled.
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
