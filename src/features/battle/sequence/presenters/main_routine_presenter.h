// Translates the server's events into actions of characters and states of commands. If the character, skill or potion
// of an event doesn't exist, it throws ArgumentError, which the main routine logs.

#pragma once

#include "features/battle/sequence/presenters/battle_controller_adapter.h"
#include "features/battle/sequence/presenters/melee_moves.h"
#include "features/battle/state/rules/server/property_resolver.h"

namespace battle {

class BattleFieldData;
class CharacterSupplier;
class OptionModel;
class SupportSkillPresenter;

// Keeps no characters between events. Each handler looks its character up again by id, so
// characters may join or leave in between.
class MainRoutinePresenter final : public IMainRoutinePresenter {
 public:
  // All references must outlive the presenter. Release the characters before destroying it.
  struct Collaborators {
    const BattleFieldData& field;
    const OptionModel& fixedOption;
    const CharacterSupplier& supplier;
    IBattleControllerAdapter& adapter;
    SupportSkillPresenter* supportSkillPresenter;  // null except in a guild war
  };
  // Copies the struct, so `collaborators` itself may be a temporary, unlike the objects it refers
  // to.
  explicit MainRoutinePresenter(const Collaborators& collaborators);

  void Start(const std::vector<messages::DeckResponse>& enemies) override { with.adapter.Start(enemies); }
  void WaveEnd(const messages::NextWaveReponse& response) override;
  void Exit(messages::BattleResultType result, const BattleClearPtr& battleClear) override;

  void ActivateSkill(const messages::SkillActivateResponse& response) override;
  void MoveSkill(const messages::SkillActivateResponse& response) override;
  void InvokeSkill(const messages::SkillInvokeResponse& response, OnHits onHits) override;
  void CoolSkill(const messages::SkillCoolResponse& response) override;
  void SealSkill(const messages::SkillSealResponse& response) override;
  void CancelSkill(const messages::SkillCancelResponse& response) override;
  // Throws for an unknown id. A dead character gives up its melee place and target but doesn't run
  // back.
  void ReturnPhase(int16_t id) override { moves.Return(*Target(id)); }
  // Emits the character's id when it reaches its target, or a little earlier for a dash. Only the
  // master client emits, and nothing comes after the end of the wave.
  rx::Observable<int16_t> ObserveMoveEnd() override { return moves.ObserveMoveEnd(); }
  // Emits under the same conditions once the character is back home. A return that is cancelled on
  // the way doesn't emit.
  rx::Observable<int16_t> ObserveReturnEnd() override { return moves.ObserveReturnEnd(); }

  void PossessionRelease(const messages::PossessionReleaseResponse& response, OnHits onHits) override;
  void SupportSkill(const messages::SkillInvokeResponse& response, OnHits onHits) override;
  void InvokePotion(const messages::PotionInvokeResponse& response) override;
  void InvokePassive(const messages::PassiveInvokeResponse& response) override;
  // Changes nothing. It only checks that the target exists, and throws ArgumentError if it
  // doesn't.
  void HitEffect(const messages::HitEffect& hit) override { Target(hit.targetId); }
  void DropReward(int16_t id, const std::vector<uint8_t>& boxColors) override;
  void Switch(const messages::SwitchResponse& response) override;

  void SyncBreakCurrentRecoveryTime(const messages::BreakRecoveryTimeResponse& response) override;
  void CharacterPropertyChanged(const realtime::ByteChanges& changes) override;
  void CharacterPropertySync(const realtime::ByteChanges& state) override;
  void CharacterAccumPropertyChanged(const realtime::ShortChanges& changes) override;
  void CharacterAccumPropertySync(const realtime::ShortChanges& state) override;

  void TurnToEnemy(int16_t id) override;
  void DecrementSlowTime(float dt) override;

 private:
  // Never returns null, so callers use the result without a check. `problem` becomes the start of
  // the error message, followed by the supplier's text about the id.
  ControllerPtr Require(int16_t id, const char* problem) const;
  ControllerPtr Owner(int16_t id) const { return Require(id, "Owner character not found. "); }
  ControllerPtr Target(int16_t id) const { return Require(id, "Target character not found. "); }
  // Returns the character that a property map is about, or null for the id 0.
  template <class Resolver, class Map>
  BattleCharacterCore* SubjectOf(const Resolver& by, const Map& map) const;

  void OnCastTarget(const SkillData& skill, const BattleCharacterController& owner,
                    BattleCharacterController& target) const;
  void OnSkillPlayed(BattleCharacterController& owner, uint8_t index, int skillId) const;
  void AimAtEnemy(BattleCharacterController& owner) const;
  void ReleaseWave() const;

  Collaborators with;
  // Handles the byte maps, and `accumResolver` the short maps. In both, Apply is for changes and
  // Sync for a state.
  PropertyResolver resolver;
  AccumPropertyResolver accumResolver;
  // Running moves hold a pointer to this member and emit through its subjects, so it must live
  // until the characters have dropped their moves.
  MeleeMoves moves;
};

}  // namespace battle
