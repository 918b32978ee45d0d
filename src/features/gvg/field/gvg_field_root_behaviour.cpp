#include "features/gvg/field/gvg_field_root_behaviour.h"

#include "audio/bgm_helper.h"
#include "engine/graphics/material.h"
#include "engine/log.h"
#include "engine/scene/build.h"
#include "engine/task/waits.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/gvg/field/states/build_state.h"
#include "features/gvg/field/states/idle_state.h"
#include "features/gvg/field/states/show_full_map_state.h"
#include "features/gvg/field/states/war_end_state.h"
#include "features/gvg/field/war_question.h"
#include "features/gvg/session/war_sgl.h"
#include "features/gvg/session/webu_socket_manager.h"
#include "features/social/chat/requests/party_chat.h"
#include "figures/effects/effect.h"
#include "master/look_up.h"
#include "pmaster/gvg.pb.h"
#include "scene/back_key_event.h"
#include "scene/navigation/scene.h"
#include "ui/alerts/alert_dialog.h"

namespace gvg {
namespace {

using app::Term;

constexpr uint32_t kTrainingGvgId = 2;

bool IsWarOver() { return WarSgl::Instance().myState == eWarState::WarIsOver; }  // the end of the war ends battles, too

engine::Task<bool> MayLeave(std::string question) {
  co_return IsWarOver() || co_await ConfirmDuringWar(std::move(question));
}

}  // namespace

void GvGFieldRootBehaviour::Created() { stage = engine::Build<WarStage>(); }

void GvGFieldRootBehaviour::Destroyed() {
  if (stage) stage->Object().Destroy();
  if (!destroySingleton || !WarSgl::Exists()) return;
  if (eventEffects) WarSgl::Instance().chat = social::GvgChat::Unsubscribe();
  GvGState::LeaveWar();
}

engine::Task<> GvGFieldRootBehaviour::StartAsync(scene::Scene& scene) {
  const auto args = scene.GetAnyArg<GvGFieldSceneArgs>();
  if (!args || args->battleFieldId == 0) {
    engine::LogWarning("The war field was opened without a battle field.");
    scene::SoftReset::Exec();
    co_return;
  }
  scene.SetArg(args);
  scene.Subscriptions() << common::BadgePolling::Instance().SuspendScope();
  GvGEffectController::LoadRequest();
  ShowTexts(args->battleFieldId);
  const engine::Weak left = scene;
  RunOn(backButton->ObserveClick(), [this, left] { return Return(left); });
  RunOn(battleFinishButton->ObserveClick(), [this, left] { return Finish(left); });
  subscriptions << scene::BackKeyEvent::RedirectTo(*backButton);
  scene.RunOrLeave(EnterWarOrHangUp(args->battleFieldId, left));
}

// If the field can't be shown, leave the war, or it would go on behind the next scene.
engine::Task<> GvGFieldRootBehaviour::EnterWarOrHangUp(uint32_t battleFieldId, engine::Weak<scene::Scene> scene) {
  try {
    co_await EnterWar(battleFieldId, scene);
  } catch (...) {
    GvGState::LeaveWar();
    throw;
  }
}

void GvGFieldRootBehaviour::ShowTexts(uint32_t battleFieldId) {
  const auto field = master::Find<pmaster::GvgBattleField>(battleFieldId);
  isTraining = field->gvg_id() == kTrainingGvgId;
  sceneNameText->SetText(isTraining ? Term("GvGTraining/SceneName") : Term("Gvg/MenuBidding"));
  uiManager->SetCountDownLabel(isTraining ? Term("GvGTraining/BattleStartCountLabel")
                                          : Term("Gvg/GvGBattleStartCountLabel"));
  battleFinishButtonText->SetText(isTraining ? Term("GvGTraining/WarEnd") : Term("Gvg/WarEnd"));
  audio::BgmHelper::PlayById(field->fileld_bgm_id());
}

engine::Task<> GvGFieldRootBehaviour::EnterWar(uint32_t battleFieldId, engine::Weak<scene::Scene> scene) {
  co_await GvGState::InitAsync(battleFieldId);
  const auto& own = WarSgl::Instance();
  if (own.myState == eWarState::WarIsOver && !own.resultInfo) {  // the player joined after the result was sent
    co_await ui::Inform(Term("Gvg/WarHasEnded"));
    if (scene) Leave(*scene);
    co_return;
  }
  auto& server = WebuSocketManager::Instance();
  server.Prepare();
  co_await figures::Effect::Instance().WaitLoad();
  co_await stage->LoadAsync(own.GetWar()->mapId, own.IsTurned());
  co_await stage->Objects().LoadAsync(*plates, *infoPlate);
  // The player may come from a battle that ended during a skill, which hides the background.
  engine::GlobalShaderValues().Set("BackgroundVisibility", 1.f);
  InitializeField();
  server.ExecuteReserveCommands();
  connectionCheck->Begin();

  constexpr float kFadePerSecond = 1;
  while (blind->Alpha() > 0) {
    co_await engine::NextFrame();
    blind->SetAlpha(blind->Alpha() - kFadePerSecond * static_cast<float>(engine::FrameLoop::Current().Time().delta));
  }
  blind->Object().SetActive(false);
}

// Each part uses the ones before it, so the order matters.
void GvGFieldRootBehaviour::InitializeField() {
  const auto& own = WarSgl::Instance();
  PlayerController& figure = *stage->Objects().PlayerObj(own.playerNo);
  stage->FollowPlayer(figure.Object());
  uiManager->Initialize();
  selectRespawn->Initialize(figure);
  WarManager& manager = stage->Manager();
  manager.Initialize(stage->Objects());
  battleManager.emplace();
  eventEffects.emplace(stage->Objects());
  actionButton->Initialize(stage->Objects());
  fullMapManager->Initialize();
  subscriptions << uiManager->OnClickMiniMap().Subscribe([this](auto) { fullMapManager->ShowTranslucentMap(); });
  auto& move = figure.Object().Add<PlayerMove>();
  move.Initialize(manager, figure);
  userInputJoyStick->Initialize(*userInput, manager, move);
  gvgState.Add<IdleState>(*userInput, *userInputJoyStick, move, *actionButton, *uiManager);
  gvgState.Add<BuildState>(*stage, *userInput, *uiManager, *buildMenu);
  gvgState.Add<ShowFullMapState>(*fullMapManager, *uiManager);
  gvgState.Add<WarEndState>(*stage, *userInput, *uiManager, *fullMapManager, *gvgResult);
  gvgState.ChangeSubState<IdleState>();
  if (own.resultInfo) gvgState.ChangeSubState<WarEndState>();
  subscriptions << WebuSocketManager::Instance().On<from_server::WarEnd>().Subscribe(
      [this](const auto&) { gvgState.ChangeSubState<WarEndState>(); });
}

engine::Task<> GvGFieldRootBehaviour::Return(engine::Weak<scene::Scene> scene) {
  const auto question = isTraining ? Term("GvGTraining/ReturnEntranceScene") : Term("Gvg/ReturnGuildTop");
  if (!co_await MayLeave(question) || !scene) co_return;
  const auto player = WarSgl::Instance().GetPlayer();
  if (!player || IsWarOver() || player->battleId == kNoneBattleId) co_return Leave(*scene);
  co_await ui::Inform(isTraining ? Term("GvGTraining/ReturnEntranceFailedInBattle")
                                 : Term("Gvg/ReturnGuildTopFailedInBattle"));
}

engine::Task<> GvGFieldRootBehaviour::Finish(engine::Weak<scene::Scene> scene) {
  const auto question = isTraining ? Term("GvGTraining/LeavingLabel") : Term("Gvg/GvGLeavingLabel");
  if (co_await MayLeave(question) && scene) Leave(*scene);
}

void GvGFieldRootBehaviour::Leave(const scene::Scene& scene) {
  destroySingleton = true;
  scene.Done();
}

}  // namespace gvg
