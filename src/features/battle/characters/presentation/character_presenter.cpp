#include "features/battle/characters/presentation/character_presenter.h"

#include <algorithm>

#include "engine/loop/callback_list.h"
#include "engine/loop/frame_loop.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/stage/camera/battle_camera.h"
#include "features/battle/stage/drops/drop_item_presenter.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "figures/presets/battle_settings.h"

namespace battle {
namespace {

void DisableCommands(BattleDeckData& deck, BattleCharacterData& dead) {
  dead.reserveCommandList.Clear();
  for (CommandDataSkill& skill : dead.commandDataSkills) skill.Reset();
  dead.switchCommand.Reset();
  if (!deck.IsAllDead()) return;
  for (CommandDataPotion& potion : deck.commandDataPotions) potion.Reset();
}

}  // namespace

CharacterPresenter::CharacterPresenter(CharacterSupplier& supplier, BattleFieldData& field, BattleCamera& camera,
                                       DropItemPresenter& drops, IBattleVariationPresenter& variation,
                                       BattleVariationOption option, CharacterReactions reactions)
    : supplier(supplier),
      field(field),
      camera(camera),
      drops(drops),
      variation(variation),
      option(option),
      reactions(std::move(reactions)) {
  subscriptions << supplier.ObserveCharacterAdd().Subscribe([this](const ControllerPtr& one) { OnAdded(one); });
  subscriptions << supplier.ObserveCharacterRemove().Subscribe([this](const ControllerPtr& one) { OnRemoved(*one); });
}

CharacterPresenter::~CharacterPresenter() { supplier.ReleaseAll(); }

void CharacterPresenter::OnAdded(const ControllerPtr& controller) {
  BindViews(controller);
  for (const CharacterPtr& data : controller->Deck()->characters) WatchLife(*controller, *data);
  if (auto* const forms = controller->ComponentReference().GetFormChangeView()) {
    const int form = controller->Data().form;
    forms->SetForm(form >= 0 && form < forms->GetFormCount() ? form : 0);
  }
  for (const auto& core : controller->Characters()) core->EnableClothAnimation(true);
}

void CharacterPresenter::BindViews(const ControllerPtr& controller) {
  if (variation.SetCharacterStatusView(controller)) return;
  BattleCharacterController& character = *controller;
  if (character.Deck()->types.isGimick) {
    variation.BindGimickCharacter(controller);
    character.GetModelDisposer() << engine::FrameLoop::Current().Every(
        engine::Phase::Update, [&character] { character.Data().hp.DisplaySync(); });
    return;
  }
  // An enemy without a panel can still be fought: the screen has only a few panels for bosses.
  if (reactions.bindStatusViews) engine::RunContained([&] { reactions.bindStatusViews(controller); });
  character.GetModelDisposer() << character.events.dropItems.Observe().Subscribe([this, &character](const auto& boxes) {
    drops.Request(character.GetLocation(figures::LocationType::EffectRoot).Transform(), boxes);
  });
}

void CharacterPresenter::WatchLife(BattleCharacterController& controller, BattleCharacterData& data) {
  rx::CompositeDisposable& owner = controller.GetModelDisposer();
  owner << data.hp.ObserveDeath().Subscribe([this, &controller, &data](auto) { OnDeath(controller, data); });
  owner << data.hp.ObserveNotEmpty().Subscribe([this, &controller, &data](auto) { OnRevival(controller, data); });
  if (!data.IsDead()) return;
  DisableCommands(*controller.Deck(), data);
  controller.OnDead(data.deckIndex);
}

void CharacterPresenter::OnRemoved(const BattleCharacterController& controller) {
  if (!camera) return;
  if (controller.Deck()->types.isAllyMember)
    camera->RemoveAllyTarget(controller.GetId());
  else
    camera->RemoveEnemyTarget(controller.GetId(), true);
}

void CharacterPresenter::OnDeath(BattleCharacterController& controller, BattleCharacterData& data) {
  BattleDeckData& deck = *controller.Deck();
  DisableCommands(deck, data);

  const bool isWaveWon = WinsWave(deck);
  if (isWaveWon && !data.IsVanishCamera() && option.isEnabledSlowCharacter && field.IsLastWave()) SlowEverybody();
  if (deck.IsAllDeadOrStone()) ReleaseTargetsOn(deck.id);
  if (data.IsBoss() && reactions.bossDead) reactions.bossDead(data);
  if (deck.IsAllDead() && IsOnPlayersTeam(deck.id)) camera->RemoveAllyTarget(deck.id);
  if (deck.IsAllDead() && !IsOnPlayersTeam(deck.id)) camera->RemoveEnemyTarget(deck.id, false);
  if (data.IsVanishCamera()) ShowVanishCamera(controller.shared_from_this());
  if (isWaveWon) {
    if (reactions.stanbyBattleEnd) reactions.stanbyBattleEnd(field.CurrentWave().stageSequenceId);
    variation.AnnihilationEnemy();
  }
  if (deck.IsAllDead() && deck.IsPlayer() && reactions.playerDead) reactions.playerDead();

  controller.OnDeadStart(data.deckIndex);
  if (controller.IsActiveIndex(data.deckIndex)) controller.ContactArea().ReleaseMeleePositon();
}

void CharacterPresenter::OnRevival(BattleCharacterController& controller, BattleCharacterData& data) {
  BattleDeckData& deck = *controller.Deck();
  for (CommandDataSkill& skill : data.commandDataSkills) skill.state = CommandState::Ready;
  data.switchCommand.state = CommandState::Ready;

  const bool wasAllDead = deck.GetAliveCount() == 1;
  if (wasAllDead) {
    for (CommandDataPotion& potion : deck.commandDataPotions) potion.state = CommandState::Ready;
    if (IsOnPlayersTeam(deck.id))
      camera->AddTargetAlly(controller.shared_from_this());
    else
      camera->AddTargetEnemy(controller.shared_from_this());
  }
  controller.OnRevive(data.deckIndex);
}

void CharacterPresenter::SlowEverybody() {
  const float seconds = figures::BattleSettings::Settings().slowTime;
  for (const ControllerPtr& controller : supplier.CharacterControllers()) {
    if (!controller->IsShowingCutin()) controller->SlowCharacter(seconds);
  }
  drops.SetSlow(seconds);
}

void CharacterPresenter::ReleaseTargetsOn(int16_t id) const {
  for (const ControllerPtr& controller : supplier.CharacterControllers()) {
    auto& enemyId = controller->Deck()->target.enemyId;
    if (enemyId.Value() == id) enemyId = int16_t{0};
  }
}

void CharacterPresenter::ShowVanishCamera(const ControllerPtr& controller) {
  const std::weak_ptr<const void> self = alive;
  const auto onStart = [this, self] {
    if (self.expired()) return;
    if (reactions.playMenuAnimation) reactions.playMenuAnimation(false);
    SetInformationVisible(false);
  };
  const auto onStop = [this, self] {
    if (self.expired()) return;
    if (reactions.playMenuAnimation && !AreAllEnemiesDead()) reactions.playMenuAnimation(true);
    SetInformationVisible(true);
  };
  camera->StartVanishCamera(controller, onStart, onStop);
}

void CharacterPresenter::SetInformationVisible(bool visible) const {
  for (const ControllerPtr& controller : supplier.CharacterControllers()) controller->SetInformationUiVisible(visible);
}

// True once for each wave. Several enemies may die at the same time, and an ally may die after the last enemy.
bool CharacterPresenter::WinsWave(const BattleDeckData& dead) {
  const int wave = field.CurrentWaveNumber();
  const bool isEnemy = TeamData::IdToTeamNo(dead.id) == field.EnemyTeam().teamNr;
  return isEnemy && AreAllEnemiesDead() && std::exchange(lastWonWave, wave) != wave;
}

bool CharacterPresenter::IsOnPlayersTeam(int16_t id) const {
  return TeamData::IsSameTeam(supplier.PlayerCharacterId(), id);
}

bool CharacterPresenter::AreAllEnemiesDead() const {
  return std::ranges::all_of(field.EnemyTeam().Decks(), &BattleDeckData::IsAllDead);
}

}  // namespace battle
