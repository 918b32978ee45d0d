// All parts of a battle and their connections. Members are built in this order and destroyed in reverse, so each may
// refer to those above it. See docs/battle.md.

#pragma once

#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/creation/character_arrangement.h"
#include "features/battle/characters/creation/character_create_flow.h"
#include "features/battle/characters/creation/special_monster_presenter.h"
#include "features/battle/characters/presentation/character_presenter.h"
#include "features/battle/characters/presentation/character_status_binder.h"
#include "features/battle/commands/player_ui_controller.h"
#include "features/battle/flow/endings/continue_interactor.h"
#include "features/battle/flow/endings/error_interactor.h"
#include "features/battle/flow/endings/retire_interactor.h"
#include "features/battle/flow/input/input_interactable.h"
#include "features/battle/flow/members/actor_interactor.h"
#include "features/battle/flow/members/resume_interactor.h"
#include "features/battle/flow/routine/auto_talk_interactor.h"
#include "features/battle/flow/routine/display_status_applyer.h"
#include "features/battle/flow/stage/stage_effect_interactor.h"
#include "features/battle/hud/battle_ui_view.h"
#include "features/battle/hud/failure/annihilation_presenter.h"
#include "features/battle/hud/options/option_interactor.h"
#include "features/battle/hud/options/option_presenter.h"
#include "features/battle/sequence/battle_setup.h"
#include "features/battle/sequence/battle_variation.h"
#include "features/battle/sequence/presenters/battle_adv_controller.h"
#include "features/battle/sequence/presenters/battle_midway_start_controller.h"
#include "features/battle/sequence/presenters/battle_result_controller.h"
#include "features/battle/sequence/presenters/intrude_presenter.h"
#include "features/battle/sequence/waves/battle_wave_transition_effect.h"
#include "features/battle/stage/camera/battle_camera.h"
#include "features/battle/stage/drops/drop_item_presenter.h"
#include "features/battle/stage/hits/battle_hit_effect_presenter.h"
#include "features/battle/stage/hits/boss_hate_target_presenter.h"
#include "features/battle/stage/map/battle_stage_map_view.h"
#include "features/battle/stage/screen/message_presenter.h"
#include "proto/enum_battle.pb.h"

namespace battle {

struct BattleComposition : private engine::TaskOwner {
  // Throws ArgumentNull if the entry has no deck of the local player.
  BattleComposition(BattleSetup setup, const BattleSceneComponents& components);
  ~BattleComposition();

  const messages::BattleEnterResponse& Entry() const { return *setup.args->response; }
  std::vector<ControllerPtr> Allies() const { return supplier.GetControllersOf(field.AllyTeam()); }
  std::vector<ControllerPtr> Enemies() const { return supplier.GetControllersOf(field.EnemyTeam()); }
  bool IsGvg() const { return contentsType == proto::ContentsType::Fortress; }
  engine::SeededRandom WaveRandom() const;  // returns a new generator for the current wave

  // ---- passed to the constructor
  const BattleSetup setup;
  const BattleSceneComponents components;
  BattleFieldData& field;
  BattleUIView& uiView;
  BattleStageMapView& mapView;
  BattleCamera& camera;
  const proto::ContentsType::Enum contentsType;
  IBattleRepository& repository;

  // ---- state
  BattleMidwayStatus midwayStatus;
  InputInteractable input;
  CharacterSupplier supplier;
  OptionModel fixedOption;

  // ---- variations, story and chat
  const BattleVariationOption variationOption;
  BossHateTargetPresenter bossHate;
  CharacterStatusBinder statusBinder;
  BattleVariation variation;
  BattleAdvController story;
  std::unique_ptr<social::IChatRepository> chat;
  AutoTalkInteractor autoTalk;

  // ---- characters
  DropItemPresenter drops;
  StageEffectInteractor stageEffect;
  CharacterArrangement arrangement;
  SpecialMonsterPresenter specialMonsters;
  BattleCharacterCreator creator;
  CharacterCreateFlow createFlow;
  CharacterPresenter characterPresenter;
  HitEffectPresenter hitEffects;
  DisplayStatusApplyer displayStatusApplyer;

  // ---- the player's commands
  MessagePresenter messagePresenter;
  AnnihilationPresenter annihilation;
  ContinueInteractor continueInteractor;
  PlayerUIController playerUI;
  OptionPresenter optionPresenter;
  OptionInteractor optionInteractor;

  // ---- camera and effects
  BattleWaveTransitionEffect waveTransition;
  BattleResultController resultController;

  // ---- joining, resuming and leaving
  ActorInteractor actors;
  RetireInteractor retireInteractor;
  IntrudePresenter intrudePresenter;
  IntrudeInteractor intrudeInteractor;
  ResumeInteractor resumeInteractor;
  ErrorInteractor errorInteractor;
  BattleMidwayStartController midwayStart;

 private:
  engine::Task<> CreateIntruder(DeckPtr deck, ComposerFactory composers, bool isAlly);
  CharacterReactions ReactionsToCharacters();
  void BindCharacter(BattleCharacterController& character);
  void OnSkillCutIn() const;
  void OnCameraActivated(const engine::CameraBrain::Activation& change) const;
};

}  // namespace battle
