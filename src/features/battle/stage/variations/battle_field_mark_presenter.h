// An escort battle: a gimmick character casts one skill in each round of waves while the players protect it. Wiping out
// a round's last wave completes the cast early.

#pragma once

#include "engine/scene/weak.h"
#include "features/battle/stage/variations/battle_variation_presenter.h"

namespace battle {

class BattleFieldData;
class BattleFieldGimickStatusView;

class BattleFieldMarkPresenter final : public BattleVariationUI {
 public:
  // `roundTime` is the seconds of battle time that a cast takes.
  BattleFieldMarkPresenter(BattleFieldGimickStatusView& view, BattleFieldData& field, int roundWaveNum,
                           uint32_t roundTime);

  void BindGimickCharacter(const ControllerPtr& character) override;
  void AnnihilationEnemy() override;
  engine::Task<> WaitInterlude() override;
  void SetMidwayStartView(float elapsed);  // of the current round's cast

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
  int timerRound = -1;  // whose gauge is filling
  float nextCanDamageTime = 0;
  rx::SerialDisposable timer, binding;
};

}  // namespace battle
