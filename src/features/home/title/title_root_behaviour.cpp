/*
 * Runs the title screen and the way from a tap into the game. StartAsync connects the buttons and
 * then shows the tap area. A tap leads through EnterGame: authorization and loading, the closing
 * notice, the terms, the tracking question, the notice about account resets and finally
 * TransitionScene. A refusal or a reported failure ends in ReActiveTapScreen, so the player can
 * try again. The tap area's visibility also tells the support button whether a login is running.
 */
#include "features/home/title/title_root_behaviour.h"

#include "app/accounts/owner.h"
#include "app/build_information/server_information.h"
#include "app/notifications/local_push_notification.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/player_queries.h"
#include "assets/resource_context.h"
#include "audio/sound.h"
#include "audio/voice_helper.h"
#include "engine/device/attribution.h"
#include "engine/device/cloud_services.h"
#include "engine/device/services.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/home/settings/support_dialog.h"
#include "features/home/title/app_close_dialog.h"
#include "features/home/title/background_progress_dialog.h"
#include "features/home/title/current_world_view.h"
#include "features/home/title/graphics_dialog.h"
#include "features/home/title/title_background_overwrite.h"
#include "features/home/title/title_loading.h"
#include "features/home/title/title_term_dialog.h"
#include "features/home/title/world_select_dialog.h"
#include "features/story/scenarios/rules/adventure_asset_loader.h"
#include "net/api/player_api.h"
#include "net/errors/error_handlers.h"
#include "net/web_config.h"
#include "proto/player.pb.h"
#include "puser/player.pb.h"
#include "scene/action_logs/tutorial_step_action_log.h"
#include "scene/args/start_args.h"
#include "scene/back_key_event.h"
#include "scene/surroundings.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/controls/text_button.h"
#include "ui/dialogs/until_closed.h"
#include "ui/sounds/in_build_music.h"
#include "ui/sounds/in_build_se.h"

namespace home {
namespace {

using app::SaveData;
using app::SaveDataKey;
using app::ServerInformation;
using app::Term;
using engine::Task;
using scene::TutorialStepActionLog;
using Step = proto::ActionlogTutorialStep;

constexpr uint32_t kVoiceOfTitle = 1117;

bool HasAgreedToTerms() {
  const auto& terms = ServerInformation::Instance().TermsRevision();
  const auto& saved = SaveData::Instance();
  // A revision that was never saved reads as -1 and doesn't match. Both must be equal, so a new
  // revision of either text asks the player again.
  return saved.GetData(SaveDataKey::UsePolicyRevKey, -1) == static_cast<int>(terms.privacypolicy()) &&
         saved.GetData(SaveDataKey::UseTermRevKey, -1) == static_cast<int>(terms.terms());
}

void SaveAgreement() {
  const auto& terms = ServerInformation::Instance().TermsRevision();
  auto& saved = SaveData::Instance();
  saved.SetData(SaveDataKey::UsePolicyRevKey, static_cast<int>(terms.privacypolicy()));
  saved.SetData(SaveDataKey::UseTermRevKey, static_cast<int>(terms.terms()));
  saved.SaveSync();
}

}  // namespace

TitleRootBehaviour::TitleRootBehaviour() = default;
TitleRootBehaviour::~TitleRootBehaviour() = default;

// ---- the screen

void TitleRootBehaviour::Created() {
  versionText->SetText(Term("Title/Version", app::BuildInformation::Instance().version));
  uidText->SetText(Term("Title/Uid", app::Owner::GetDigest()));
  ui::Play(ui::InBuildBgm::Title);
  // Registered as a cleanup, so the music stops when the subscriptions are released.
  subscriptions << [] { ui::StopBgm(); };
}

Task<> TitleRootBehaviour::StartAsync(scene::Scene& scene) {
  // Connects the buttons before the wait for the permission, so they work meanwhile. The tap area
  // follows only after it.
  Setup(scene);
  co_await app::LocalPushNotification::Instance().RequestPushPermission();
  tapScreen->Object().SetActive(true);
  audio::VoiceHelper::Play(kVoiceOfTitle);
  BlinkTapScreenText();
  // The listener refers to the scene, so it belongs to the scene's subscriptions and not to this
  // view's.
  scene.Subscriptions() << scene::BackKeyEvent::PushEventListenerOnBackKeyClicked([&scene] { scene.Done(); });
}

void TitleRootBehaviour::Setup(scene::Scene& scene) {
  app::LocalPushNotification::Instance().RegisterChannel();
  assets::ResourceContext::Instance();  // starts to load the common resources
  const auto openSupport = [this](auto) {
    // Read at each click, because the same button serves before and during a login.
    const bool isLoggingIn = !tapScreen->Object().IsActive();
    SupportDialog::Open(*supportDialog, !isLoggingIn);
  };
  subscriptions << supportButton->ObserveClick().Subscribe(openSupport)
                << graphicsButton->ObserveClick().Subscribe([this](auto) { graphicsDialog->Show(); })
                << currentWorldView->ObserveClicked().Subscribe([this](auto) { OpenWorldSelectDialog(); });
  // The login uses the scene until its end, so its task is held by the scene's subscriptions too.
  scene.Subscriptions() << tapScreen->ObserveClick().Subscribe(
      [this, &scene](auto) { scene.Subscriptions() << OnTapScreen(scene).Owned(); });
  // Goes back to 0 for the time before the login; WaitForAuthAndLoad sets the real number after
  // the loading.
  net::ProtoHttpConfig::SetWorldNo(0);
  SetupWorld();
}

void TitleRootBehaviour::SetupWorld() {
  auto& servers = ServerInformation::Instance();
  // Keeps a world that was chosen before, so a return to the title doesn't ask for it again.
  if (servers.HasWorld(servers.World())) return;
  const auto names = servers.WorldNames();
  constexpr size_t kOneAndDefault = 2;
  // The names include "default", which the list leaves out. Two names would thus offer a single
  // button, so the list appears only from three names on.
  if (app::BuildInformation::Instance().IsProduction() || names.size() <= kOneAndDefault) return SelectWorld("default");
  ShowWorldList();
}

void TitleRootBehaviour::ShowWorldList() {
  worldList->SetActive(true);
  for (const auto& name : ServerInformation::Instance().WorldNames()) {
    if (name == "default") continue;
    auto& button = engine::Instantiate(*worldButton, worldListContents.operator->());
    button.Object().SetName(name);
    button.SetText(name);
    // Captures a copy of the name, since the list of names is gone when the loop ends.
    subscriptions << button.ObserveClick().Subscribe([this, name](auto) { SelectWorld(name); });
  }
}

void TitleRootBehaviour::SelectWorld(const std::string& world) {
  auto& servers = ServerInformation::Instance();
  servers.SetWorldToDefaultNumber(world);
  // Must follow the change above, because CurrentApiDomain depends on the selected world.
  net::ProtoHttpConfig::ChangeWorld(servers.CurrentApiDomain());
  worldList->SetActive(false);
}

void TitleRootBehaviour::ChangeWorldNumber(uint32_t number) {
  auto& servers = ServerInformation::Instance();
  // Keeps the world's name and replaces only its number.
  servers.SetWorld(servers.World(), number);
  net::ProtoHttpConfig::ChangeWorld(servers.CurrentApiDomain());
  // If a login has failed halfway, the data of the other world's player is still loaded.
  if (app::StoredContext::Instance().Get<puser::Player>()) scene::SoftReset::Exec();
}

void TitleRootBehaviour::OpenWorldSelectDialog() {
  openWorldSelectDialog = ui::Owned(ui::ClosableDialog<WorldSelectDialog>::Builder(
                                        *worldSelectDialog, [](WorldSelectDialog& view) { return view.Setup(); })
                                        .SetButtonAction([this](uint32_t number) {
                                          // A 0 means that no world was selected, so the current
                                          // one stays.
                                          if (number != 0) ChangeWorldNumber(number);
                                        })
                                        .SetAnimation(ui::DontMove)
                                        .BuildOnWindow());
}

void TitleRootBehaviour::BlinkTapScreenText() {
  // Takes the color from the layout, so the blinking runs between the designed alpha and 0.
  const auto color = tapScreenText->Color();
  auto blink = engine::Tween::FromTo(color.a, 0.f, 0.8,
                                     [this, color](float alpha) { tapScreenText->SetColor(color.WithAlpha(alpha)); });
  blink.SetEase(engine::Ease::Flash).SetLoops(engine::Tween::kEndless, engine::LoopKind::Yoyo).SetTarget(*this).Play();
}

void TitleRootBehaviour::ReActiveTapScreen() {
  // Needed after a failure, since WaitForAuthAndLoad hides the indicator only if the loading
  // succeeds.
  loadIndicator->SetActive(false);
  tapScreen->Object().SetActive(true);
  currentWorldView->Show();
}

// ---- the way on, from a tap

Task<> TitleRootBehaviour::OnTapScreen(scene::Scene& scene) {
  ui::Play(ui::InBuildSe::TitleTap);
  // Goes away before the first wait, so that a second tap can't start another login.
  tapScreen->Object().SetActive(false);
  currentWorldView->Hide();  // the world can't be changed during a login
  // C++ allows no co_await inside a catch block, so the exception is kept and reported after it.
  std::exception_ptr problem;
  try {
    co_await EnterGame(scene);
    // Leaves the tap area hidden; where the player refuses a step, EnterGame has already shown it
    // again.
    co_return;
  } catch (const std::exception&) {
    problem = std::current_exception();
  }
  co_await net::ReportFailure(problem);
  ReActiveTapScreen();
}

// The part of the login that the scene "shortcut" shares. The order matters: the background needs
// the loaded master data, and the world number is set only when the loading has succeeded.
Task<> TitleRootBehaviour::WaitForAuthAndLoad(scene::Scene& scene) {
  const auto openSupport = [this] { return ui::UntilClosed(SupportDialog::Open(*supportDialog)); };
  co_await AuthorizeInstallation(openSupport);

  loadIndicator->SetActive(true);
  co_await LoadTablesAndResourceList();
  loadIndicator->SetActive(false);
  // Isn't awaited, so the fade runs beside the login instead of delaying it.
  subscriptions << backgroundOverwirte->Overwrite().Owned();
  const auto arg = scene.GetArg<scene::TitleArg>();
  if (arg && arg->brokenApk) {
    ui::OpenOk(Term("Title/FileBroken"));
    // Keeps the login from going on, even after the message is closed.
    co_await engine::Never();
  }
  SaveData::Instance().SetData(SaveDataKey::ApplicationUID, app::Owner::GetGuid().ToString());
  const uint32_t number = ServerInformation::Instance().CurrentApiDomain().number;
  net::ProtoHttpConfig::SetWorldNo(number);
  engine::AppServices().crashes->SetKey("world_no", std::to_string(number));
}

Task<> TitleRootBehaviour::EnterGame(scene::Scene& scene) {
  co_await WaitForAuthAndLoad(scene);
  // Can be asked only now, because the flag comes from the tables just loaded. The tap area stays
  // hidden behind the notice.
  if (AppCloseDialog::ShouldOpen()) {
    AppCloseDialog::Open(*appCloseDialog);
    co_return;
  }
  if (!HasAgreedToTerms()) {
    TutorialStepActionLog::Send(Step::TitleTap);
    const bool agrees = co_await AgreeToTerms();
    // Returns before SaveAgreement, so the next tap asks for the terms again.
    if (!agrees) co_return ReActiveTapScreen();
    TutorialStepActionLog::Send(Step::TermsAgree);
    SaveAgreement();
  }
  ui::Play(ui::InBuildSe::Ok);
  co_await AskForTracking();
  co_await TellAboutAccountReset();
  co_await TransitionScene();
}

Task<bool> TitleRootBehaviour::AgreeToTerms() {
  // Starts as a refusal, so closing the dialog without an answer doesn't count as consent.
  bool agrees = false;
  const auto dialog = ui::ClosableDialog<TitleTermDialog>::Builder(*titleTermDialog)
                          .SetButtonAction([&agrees](bool answer) { agrees = answer; })
                          .SetAnimation(ui::DontMove)
                          .BuildOnWindow();
  co_await ui::UntilClosed(dialog);
  co_return agrees;
}

Task<> TitleRootBehaviour::AskForTracking() {
  const auto attribution = engine::AppServices().attribution;
  // Once the player has decided, neither the notice nor the request comes again.
  if (attribution->TrackingPermission() != engine::TrackingPermission::NotDetermined) co_return;
  const auto ask = [attribution] {
    TutorialStepActionLog::Send(Step::ATTDialog);
    attribution->RequestTrackingPermission();
  };
  const auto notice = ui::OpenOk(Term("Title/ATTDialogBody"), Term("Title/ATTDialogOk"), ask);
  // Waits for the notice only, not for the player's decision on the request that its button
  // starts.
  co_await ui::UntilClosed(notice);
}

Task<> TitleRootBehaviour::TellAboutAccountReset() {
  // The entry's existence counts, not its value. It is written by the notice's button, so the
  // notice returns at later logins until it was confirmed once.
  if (SaveData::Instance().IsExistData(SaveDataKey::AboutAccountReset)) co_return;
  const auto remember = [] {
    TutorialStepActionLog::Send(Step::AccountResetDialog);
    SaveData::Instance().SetData(SaveDataKey::AboutAccountReset, 1);
  };
  const auto notice = ui::OpenOk(Term("Dialog/AboutAccountReset"), remember);
  co_await ui::UntilClosed(notice);
}

Task<> TitleRootBehaviour::TransitionScene() {
  // A failure throws and thereby skips the rest of the login, which OnTapScreen then reports.
  const auto listed = co_await net::PlayerApi::ListAsync().With(net::RequestOption::ThrowOnError);
  if (listed->players().empty()) {
    const auto made = co_await net::PlayerApi::CreateProvisionalAsync().With(net::RequestOption::ThrowOnError);
    // A new player must start the introduction from its beginning, whatever progress was kept
    // before.
    scene::AccountIntro::ResetProgress(made->player_id());
  } else if (listed->background_status().on_progress()) {
    const bool isStopped =
        co_await BackgroundProgressDialog::Open(*backgroundProgressDialog, listed->background_status());
    // While the battles go on, the player stays at the title and can look at the progress again
    // with another tap.
    if (!isStopped) co_return ReActiveTapScreen();
  }
  co_await story::AdventureAssetLoader::LoadCommonScenario();

  const auto& stored = app::StoredContext::Instance();
  // InitPlayer chooses from the stored players, so the list must be filled by now, also with a
  // player created above.
  if (stored.playerList.empty()) throw engine::InvalidOperation("Player count is zero.");
  const auto beginner = app::InitPlayer(stored);
  // Without a player who is still in the introduction, the usual loading scene follows.
  if (!beginner) co_return scene::Transition::Next("loading");
  co_await audio::Sound::Instance().Preload();  // the introduction has a battle, and comes before the download
  const auto intro = std::make_shared<scene::IntroSequenceArg>();
  // Continues the introduction where this player left it, or at the start after the reset above.
  intro->progress = scene::AccountIntro::GetProgress(*beginner);
  scene::Transition::Next("intro_sequence", intro);
}

}  // namespace home
