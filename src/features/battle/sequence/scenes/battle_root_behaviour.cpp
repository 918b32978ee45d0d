/*
 * Takes a battle from its setup to a running state: it loads the stage, effects and screen, builds
 * the controller that suits the battle, starts it and then ticks it on the frame loop.
 * PrepareAsync drives this order, because the controller needs the loaded stage and screen, and
 * the clock needs a started battle. The controller is the state that the methods share. Whatever
 * has to be undone at the end, such as the room, the badge polling and the clock, is put into the
 * subscriptions of the scene.
 */
#include "features/battle/sequence/scenes/battle_root_behaviour.h"

#include "app/clock/app_date_time.h"
#include "app/settings/game_graphics.h"
#include "audio/bgm_helper.h"
#include "audio/sound.h"
#include "engine/device/cloud_services.h"
#include "engine/device/services.h"
#include "engine/log.h"
#include "engine/scene/build.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "features/battle/entry/room/battle_room.h"
#include "features/battle/sequence/battle_controller.h"
#include "features/battle/sequence/gvg_battle_controller.h"
#include "features/battle/sequence/presenters/direction_controller.h"
#include "features/battle/sequence/rules/battle_clock.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/social/party/rules/party_size.h"
#include "figures/effects/effect.h"
#include "figures/presets/battle_settings.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "proto/enum_battle.pb.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/realtime_client.h"

namespace battle {
namespace {

using engine::Task;
using realtime::MultiplayManager;

// Writes 0 for the contents and the area if the area isn't in the master data, so the keys of an
// earlier battle don't remain.
void SetCrashReportKeys(const StageData& stage, const std::string& partyId) {
  const auto area = master::Find<pmaster::Area>(stage.areaId);
  engine::CrashReporter& crashes = *engine::AppServices().crashes;
  crashes.SetKey("last_battle_contents_id", std::to_string(area ? area->contents_id() : 0));
  crashes.SetKey("last_battle_area_id", std::to_string(area ? area->id() : 0));
  crashes.SetKey("last_battle_stage_id", std::to_string(stage.id));
  crashes.SetKey("last_battle_party_id", partyId);
}

// Logs that the initialisation takes long. Destroy the task to stop it.
Task<> WatchInitialization() {
  // The wait comes before the log, so an initialisation of under 20 seconds logs nothing. One of
  // 50 seconds logs twice, with count 0 after 20 seconds and count 1 after 40.
  constexpr double kPeriod = 20;
  const auto start = app::AppDateTime::Now();
  for (int64_t count = 0;; ++count) {
    co_await engine::Seconds(kPeriod);
    engine::LogError(engine::Format(
        "Initialization time limit exceeded. count:{0}, now:{1:yyyy-MM-dd HH:mm:ss}, start:{2:yyyy-MM-dd HH:mm:ss}.",
        count, app::AppDateTime::Now(), start));
  }
}

// Leaves the room if the battle fails without an ending, because the player could enter no other room.
rx::Disposable LeavingItsRoom() {
  using realtime::RealtimeClient;
  // Outside a party there is no room to leave, so the result does nothing when it is disposed.
  if (!MultiplayManager::InParty()) return {};
  // The name is taken now and compared at disposal. If the player has moved to another room by
  // then, that room is kept.
  return rx::Disposable([name = RealtimeClient::Current().CurrentRoom()->name] {
    if (!RealtimeClient::Exists() || !MultiplayManager::InParty()) return;
    if (RealtimeClient::Current().CurrentRoom()->name == name) LeaveRoom(true).Forget();
  });
}

// Removes panels that this kind of battle never shows.
engine::Layout LayoutFor(uint32_t contentsType) {
  using proto::ContentsType;
  const engine::Layout none(nullptr);
  // The screen is built inactive. MakeScreen activates it a frame later, which spreads the cost
  // over two frames.
  auto layout = engine::Layout::Parse(R"({ "@active": false })");
  // The conditions are independent of each other and add up. Arena, for example, keeps
  // battleArenaUIView but loses subStatusEnemyDeckViews, and Fortress the other way round.
  if (contentsType != ContentsType::Arena) layout = layout.With("battleArenaUIView", none);
  if (contentsType != ContentsType::Fortress) layout = layout.With("subStatusEnemyDeckViews", none);
  // The second column is for parties of eight, and for defenders in a war, where the building's monsters are allies
  // too.
  if (!social::party::IsForEight(contentsType) && contentsType != ContentsType::Fortress)
    layout = layout.With("playerOthersStatusViews", engine::Layout::Parse(R"({ "@count": 4 })"));
  return layout;
}

// Creating the stage, the screen and the battle takes long, so each gets a frame of its own and the loading animation
// continues.
Task<engine::Weak<BattleUIView>> MakeScreen(const pmaster::Stage& stage) {
  co_await engine::NextFrame();
  const engine::Weak<BattleUIView> view =
      engine::Build<BattleUIView>({.layout = LayoutFor(master::FindContents(stage)->type())});
  co_await engine::NextFrame();
  view->Object().SetActive(true);
  co_await engine::NextFrame();
  co_return view;
}

// The kind is read from the composition, so the composition is built first and then moved into the
// controller that owns it.
std::unique_ptr<BattleControllerBase> CreateController(BattleSetup setup, const BattleSceneComponents& components) {
  auto composition = std::make_unique<BattleComposition>(std::move(setup), components);
  if (composition->IsGvg()) return std::make_unique<GvGBattleController>(std::move(composition));
  return std::make_unique<BattleController>(std::move(composition));
}

}  // namespace

BattleRootBehaviour::BattleRootBehaviour() = default;

BattleRootBehaviour::~BattleRootBehaviour() = default;

// The steps depend on their order. The scene's clean-up is registered before the first wait, so it
// also covers a failure during the loading, and the clock comes last.
Task<> BattleRootBehaviour::PrepareAsync(scene::Scene& scene, BattleSetup setup,
                                         std::shared_ptr<realtime::IAutoReconnect> autoReconnect) {
  scene.Subscriptions() << common::BadgePolling::Instance().SuspendScope();
  scene.Subscriptions() << LeavingItsRoom();
  // A copy of the pointer, because setup is moved into the controller below while StartBattle
  // still needs the arguments.
  const auto args = setup.args;
  SetCrashReportKeys(setup.field->Stage(), args->response->partyId);
  auto& brain = mainCamera->Object().GetOrAdd<engine::CameraBrain>();
  const BattleStage stage = co_await LoadStage(setup.field->Stage());
  const engine::Weak<BattleUIView> uiView = co_await MakeScreen(*setup.field->Stage().master);
  // The two waits above can last many frames, in which the battle may end. Checking here avoids
  // building a controller for it.
  if (setup.brokerHolder->HasEnded()) throw engine::Cancelled("The battle ended while it loaded.");

  // Covers the initialisation and the start. As a local it also stops if an exception leaves this
  // method before the Dispose below.
  const Task<> watchdog = WatchInitialization();
  controller = CreateController(std::move(setup), {*uiView, *directedCamera, *mainCamera, brain, stage});
  // The battle refers to objects of the scene, so it is destroyed with the scene or with this object, whichever comes
  // first.
  const rx::Disposable destroyBattle([this] { controller.reset(); });
  // Registered in both places, because either owner may go first. A second reset finds a null
  // pointer and does nothing.
  subscriptions << destroyBattle;
  scene.Subscriptions() << destroyBattle;

  co_await controller->InitializeAsync();
  co_await StartBattle(args, std::move(autoReconnect));
  watchdog.Dispose();
  // After a midway start the battle may still be waiting to become ready. The method doesn't
  // return, and the clock doesn't run, until that wait is over.
  co_await engine::Until([this] { return !controller->IsMidwayReadyWaiting(); });
  scene.Subscriptions() << RunClock();
}

// Finishes when both the stage and the common battle effects are loaded. The graphics are
// configured after that, since they need the background of the loaded stage.
Task<BattleStage> BattleRootBehaviour::LoadStage(const StageData& data) {
  const BattleStage stage = co_await BattleStage::Load(data.mapId);
  // This call only requests the effects. The wait on the next line makes them available to the
  // battle.
  figures::Effect::Instance().LoadRequestBattleCommon();
  co_await figures::Effect::Instance().WaitLoad();
  graphics->Configure(*stage.background, figures::BattleEffectSettingData::Instance().enableSelfShadow,
                      mainCamera.Get());
  audio::BgmHelper::PlayById(data.bgmId);
  co_return stage;
}

// Starts the battle in one of two ways, depending on whether the client is still in its party's
// room after the loading. In both, the controller takes over the reconnection through StartResume.
Task<> BattleRootBehaviour::StartBattle(std::shared_ptr<const scene::BattleSceneArgs> args,
                                        std::shared_ptr<realtime::IAutoReconnect> autoReconnect) {
  if (MultiplayManager::InParty()) {
    // A player who joins a running battle takes the midway start, although the entry response is
    // the same object in both cases.
    const Task<> start = args->player.isMidwayJoin ? controller->MidwayStartAsync(args->response)
                                                   : controller->StartAsync(args->response);
    co_await start;
    // In the room, the resume handling begins after the start has completed. Without the room the
    // order is reversed, because the start needs the entry that the resume delivers.
    controller->StartResume(std::move(autoReconnect));
    co_return;
  }
  // The client has lost the room during the loading, and waits for the resume.
  const engine::TaskSource<EnterResponsePtr> resumed;
  // The callback captures the task source by value, and the wait below ends when it delivers an
  // entry. The battle then starts midway from that entry, not from the response in the arguments.
  controller->StartResume(std::move(autoReconnect), [resumed](EnterResponsePtr entry) { resumed.SetResult(entry); });
  const EnterResponsePtr entry = co_await resumed.GetTask();
  co_await controller->MidwayStartAsync(entry);
}

// The clock begins at the server's timestamp at the moment of this call, so calling it before the
// battle has started would count the waiting time.
rx::Disposable BattleRootBehaviour::RunClock() {
  const auto timestamp = [] { return realtime::RealtimeClient::Current().ServerTimestamp(); };
  auto& loop = engine::FrameLoop::Current();
  // The clock lives inside the lambda and keeps its state between frames, which is why the lambda
  // is mutable.
  return loop.Every(engine::Phase::Update, [this, &loop, timestamp, clock = BattleClock(timestamp())]() mutable {
    // The controller may already have been reset through the subscriptions of this object while
    // the scene still runs the loop, hence the check.
    if (controller) controller->Tick(clock.Tick(timestamp(), MultiplayManager::InParty(), loop.Time()));
  });
}

Task<> BattleRootBehaviour::StartAsync(scene::Scene& scene) {
  constexpr int32_t kDisconnectTimeout = 5000;
  MultiplayManager::SetDisconnectTimeoutDefault(kDisconnectTimeout);
  // The timeout is a setting of the multiplay manager and not of this scene, so it is put back
  // when the scene ends.
  scene.Subscriptions() << [] { MultiplayManager::ResetDisconnectTimeout(); };
  return engine::Finished();
}

}  // namespace battle
