// An escort battle: the players protect a gimmick character, which casts a skill in each round of waves. If the players
// win all waves of a round early, the cast is completed at once.

#pragma once

#include "engine/scene/weak.h"
#include "features/battle/stage/variations/battle_variation_presenter.h"

namespace battle {

class BattleFieldData;
class BattleFieldGimickStatusView;

class BattleFieldMarkPresenter final : public BattleVariationUI {
 public:
  // `roundTime` is the duration of a cast in seconds of battle time.
  BattleFieldMarkPresenter(BattleFieldGimickStatusView& view, BattleFieldData& field, int roundWaveNum,
                           uint32_t roundTime);

  void BindGimickCharacter(const ControllerPtr& character) override;
  void AnnihilationEnemy() override;
  engine::Task<> WaitInterlude() override;
  void SetMidwayStartView(float elapsed);  // `elapsed` is the progress of the current cast

 private:
  int RoundOf(int wave) const { return roundWaveNum > 0 ? (wave - 1) / roundWaveNum : 0; }
  int CurrentRound() const;
  void BindStatus(BattleCharacterController& character, rx::CompositeDisposable& subscriptions);
  void BindCasting(BattleCharacterController& character, rx::CompositeDisposable& subscriptions);
  void SetSkillTimer(float elapsed);
  engine::Task<> UpdateAnnihilationRatio(int round);
  void ChangeDamageState(BattleCharacterController& character);

  engine::Weak<BattleFieldGimickStatusView> view;
  BattleFieldData& field;
  const int roundWaveNum;
  const float roundTime;

  std::weak_ptr<BattleCharacterController> gimmickCharacter;
  int timerRound = -1;  // the round whose gauge is filling, or -1
  float nextCanDamageTime = 0;
  rx::SerialDisposable timer, binding;
};

}  // namespace battle
