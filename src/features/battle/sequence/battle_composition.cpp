#include "features/battle/sequence/battle_composition.h"

#include <algorithm>

#include "app/settings/configurations.h"
#include "engine/errors.h"
#include "engine/rx/time.h"
#include "engine/task/waits.h"
#include "features/battle/commands/buttons/player_command_view_controller.h"
#include "features/battle/commands/possession/possession_view.h"
#include "features/battle/commands/potion/potion_menu_view.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/battle/flow/endings/battle_party.h"
#include "features/battle/hud/failure/battle_failure_view.h"
#include "features/battle/hud/notices/battle_adv_view.h"
#include "features/battle/hud/notices/intrude_message_view.h"
#include "features/battle/hud/notices/party_bonus_view.h"
#include "features/battle/hud/options/battle_option_view.h"
#include "features/battle/hud/status/player_status_view.h"
#include "features/battle/sequence/rules/random_creator.h"
#include "features/battle/stage/camera/camera_manager.h"
#include "features/battle/stage/labels/damage_label_list_view.h"
#include "features/battle/stage/map/battle_stage_effect_view.h"
#include "features/battle/stage/screen/screen_flash_view.h"
#include "features/social/lobby/rules/party_chat_repository.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "features/social/party/rules/party_size.h"
#include "features/social/party_menu/rules/party_members.h"
#include "master/master_util.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "schema/enumeration.h"
#include "ui/messages/general_message_view.h"

namespace battle {
namespace {

const messages::DeckResponse& PlayerDeckOf(const BattleSetup& setup) {
  const auto& team = setup.args->response->GetTeam(static_cast<size_t>(setup.field->AllyTeam().teamNr));
  const auto deck = std::ranges::find(team, setup.args->player.actorNumber, &messages::DeckResponse::actorNr);
  if (deck == team.end()) throw engine::ArgumentNull("player");
  return *deck;
}

std::string PlayerNameOf(const BattleSetup& setup) {
  const auto& characters = PlayerDeckOf(setup).characters;
  return characters.empty() ? std::string() : characters.front().name;
}

OptionModel ConfigureOption(proto::ContentsType::Enum type, bool isTutorial) {
  return {AllowsHighSpeed(type) && !isTutorial && !BattleParty::IsInRoom() && !RepeatRun::IsActive(), type};
}

std::unique_ptr<social::IChatRepository> MakeChatRepository() {
  if (!BattleParty::IsInRoom()) return std::make_unique<social::NeverChatRepository>();
  return std::make_unique<social::ChatRepository>(social::party::GrpcManager::Instance().Party());
}

CharacterOptions CharacterOptionsOf(const scene::BattleOptionSetting& setting) {
  return {setting.isShowUI, setting.isStaggerDamage,
          app::IsSwitchedOn(app::SaveDataKey::ConfigurationsBattleSkillCutinCamera)};
}

CameraOption CameraOptionOf(BattleCamera& camera) {
  return {camera.ObserveChangeCameraType(), [&camera] { camera.ChangeCameraData(figures::CameraType::Static); },
          [&camera] { camera.ReturnWaveBattleCamera(); }};
}

bool IsSkillCamera(const engine::Weak<engine::VirtualCamera>& camera) {
  return camera && camera->Object().Name() == BattleCharacterController::TimelineCameraRigClipName;
}

}  // namespace

BattleComposition::BattleComposition(BattleSetup given, const BattleSceneComponents& components)
    : setup(std::move(given)),
      components(components),
      field(*setup.field),
      uiView(components.uiView),
      mapView(*components.stage.mapView),
      camera(*components.stage.camera),
      contentsType(schema::Known<proto::ContentsType::Enum>(master::FindContents(*field.Stage().master)->type())),
      repository(contentsType == proto::ContentsType::Demo ? DemoBattleRepository::Instance()
                                                           : BattleRepository::Instance()),
      input(field, midwayStatus),
      supplier(field, PlayerDeckOf(setup).id),
      fixedOption(ConfigureOption(contentsType, setup.tutorialEvent->isTutorial)),
      variationOption(IsGvg() ? BattleVariationOption::Gvg() : BattleVariationOption::Default()),
      bossHate(supplier),
      statusBinder(uiView, supplier, bossHate, variationOption, IsGvg()),
      variation(setup, uiView, input, statusBinder),
      story(field, *uiView.battleAdvView, *uiView.playerStatusView, PlayerNameOf(setup)),
      chat(MakeChatRepository()),
      autoTalk(*chat),
      stageEffect(field, supplier, *uiView.screenFlash, mapView),
      arrangement(mapView),
      specialMonsters(supplier),
      creator(stageEffect, CharacterOptionsOf(setup.args->optionSetting), &components.cameraBrain),
      createFlow(creator, arrangement, supplier, field, specialMonsters),
      characterPresenter(supplier, field, camera, drops, variation.Presenter(), variationOption,
                         ReactionsToCharacters()),
      hitEffects(supplier, variation.Presenter()),
      displayStatusApplyer(hitEffects),
      messagePresenter(*uiView.waitForOtherPlayers),
      annihilation(*uiView.battleFailureView, contentsType, field),
      continueInteractor(field, master::MasterUtil::GetConstantValue<uint32_t>("battle_continue_price", 100), input,
                         uiView.battleFailureView->OnClickContinue(), annihilation),
      playerUI(field, input,
               supplier.ObservePlayer().Select([](const ControllerPtr& player) { return player->Deck(); }),
               [this](int16_t id) { return supplier.GetCharacterController(id).get(); }, continueInteractor,
               {*uiView.playerCommandViewController, *uiView.potionMenuViewController, *uiView.possessionView}),
      optionPresenter(input, *uiView.optionView, CameraOptionOf(camera), contentsType),
      optionInteractor(optionPresenter, fixedOption),
      waveTransition({field, supplier, mapView, camera, uiView, story, contentsType}),
      resultController{components.directedCamera, components.cameraBrain},
      actors(Entry(), field, *chat,
             [this](int16_t id, const std::string& text) {
               supplier.GetCharacterController(id, true)->SetBalloonMessage(text);
             }),
      retireInteractor(input, {&optionPresenter, &annihilation}, field, repository, *setup.brokerHolder),
      intrudePresenter(supplier, waveTransition, camera, *uiView.intrudeMessageView),
      intrudeInteractor(
          supplier.PlayerCharacterId(),
          [this](DeckPtr deck, const messages::DeckResponse& response, bool isAlly) {
            return CreateIntruder(std::move(deck), BattleCharacterCreator::ComposersOf(response), isAlly);
          },
          *setup.brokerHolder, intrudePresenter, actors),
      resumeInteractor(repository),
      errorInteractor(repository),
      midwayStart(field, midwayStatus, messagePresenter, autoTalk, uiView) {
  mapView.Initalize(social::party::IsForEight(contentsType));
  field.KeepWavesWithin(mapView.GetModelPositionsCount());
  mapView.SetPlayerIdx(BattleDeckData::IdToIndex(supplier.PlayerCharacterId()));
  if (components.stage.effectView)
    subscriptions << components.stage.effectView->Initalize(components.cameraBrain.Object());

  const bool isScripted = contentsType == proto::ContentsType::Demo || setup.tutorialEvent->isTutorial;
  if (isScripted) fixedOption.SetAutoMode(AutoMode::Manual);
  uiView.battleFailureView->SetActiveRetire(!isScripted);
  if (!setup.tutorialEvent->isTutorial) {
    uiView.ShowChat();
    uiView.ShowDeviceStatus();
  }

  if (BattleParty::IsInRoom()) {
    // Counts neither members who wait outside the battle nor NPCs, as the bonus is paid for those who fight.
    const auto members = [this] {
      const int all = BattleParty::IsInRoom() ? social::party::GrpcManager::Instance().Party().PlayerCount() : 1;
      return std::min(all, static_cast<int>(field.AllyTeam().Decks().size()));
    };
    subscriptions << rx::EveryValueChanged<int>(members).Subscribe(
        [this](int count) { uiView.partyBonusView->ChangeBonus(count, social::PartyBonusData::GetPercentOf(count)); });
  }

  subscriptions << supplier.ObserveCharacterAdd().Subscribe([this](const auto& added) { BindCharacter(*added); });
  subscriptions << components.cameraBrain.ObserveActivated().Subscribe(
      [this](const auto& change) { OnCameraActivated(change); });
  setup.tutorialEvent->battle = this;
}

BattleComposition::~BattleComposition() {
  setup.tutorialEvent->battle = nullptr;
  subscriptions.Dispose();
  supplier.ReleaseAll();
}

engine::SeededRandom BattleComposition::WaveRandom() const {
  return RandomCreator{Entry().seed}.CreateAddition(field.CurrentWaveNumber());
}

// The broker replays earlier requests in the constructor, before the allies have their places. So wait for the player's
// character.
engine::Task<> BattleComposition::CreateIntruder(DeckPtr deck, ComposerFactory composers, bool isAlly) {
  co_await engine::Until([this] { return supplier.PlayerController() != nullptr; });
  co_await createFlow.CreateAsync(std::move(deck), std::move(composers), isAlly, false);
}

CharacterReactions BattleComposition::ReactionsToCharacters() {
  return {.bindStatusViews = [this](const ControllerPtr& character) { statusBinder.Bind(character); },
          .bossDead = [this](const BattleCharacterData& boss) { bossHate.Dead(boss); },
          .playMenuAnimation = [this](bool enter) { Run(uiView.PlayMenuObjectsAnimation(enter)); },
          .stanbyBattleEnd = [this](uint32_t stageSequenceId) { story.StanbyBattleEnd(stageSequenceId); },
          .playerDead = [this] { autoTalk.Dead(); }};
}

void BattleComposition::BindCharacter(BattleCharacterController& character) {
  character.GetModelDisposer() << playerUI.SubscribeTargetTapped(character.CharacterTappedAsObservable());
  character.GetModelDisposer() << character.ObserveSkillCutIn().Subscribe([this](auto) { OnSkillCutIn(); });
}

// During a cut-in, the battle camera doesn't shake, and slow motion ends.
void BattleComposition::OnSkillCutIn() const {
  CameraManager::StopShake();
  for (const auto& character : supplier.CharacterControllers()) {
    if (character->ShouldPlaySkillCutinDirection()) character->CancelSlowCharacter();
  }
}

void BattleComposition::OnCameraActivated(const engine::CameraBrain::Activation& change) const {
  const bool isCutIn = IsSkillCamera(change.now);
  if (isCutIn) uiView.damageLabelList->Clear();
  for (const auto& character : supplier.CharacterControllers()) character->SetPlayingSkillCutIn(isCutIn);
}

}  // namespace battle
