#include "features/gvg/practice/gvg_training_root_behaviour.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "engine/rx/time.h"
#include "engine/ui/theme.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/gvg/bidding/war_entry.h"
#include "features/gvg/practice/dialogs/create_room_dialog.h"
#include "features/gvg/practice/dialogs/search_room_dialog.h"
#include "features/gvg/practice/dialogs/small_dialogs.h"
#include "features/gvg/practice/rules/practice_rewards.h"
#include "net/api/gvg_api.h"
#include "net/errors/api_error_code.h"
#include "proto/guild.pb.h"
#include "scene/tutorials/tutorial_context.h"
#include "schema/enumeration.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/notify_listener.h"
#include "ui/texts/time_utils.h"

namespace gvg {

using app::AppDateTime;
using app::Term;
using engine::Task;
using guild::GuildUtils;
using Status = TrainingStatus;

Task<> GvGTrainingRootBehaviour::StartAsync(scene::Scene& scene) {
  arg = scene.GetOrMakeArg<GvGTrainingArg>();
  audio::BgmHelper::PlayGuild();
  constexpr auto kTutorial = proto::FunctionalTutorialID::GvgPractice;
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = Term("GvGTraining/SceneName"), .help = kTutorial});
  co_await guild::LoadOwnGuild();
  training = std::make_shared<GvGTraining>();
  co_await training->UpdateInformation();
  ShowSchedule();
  ShowRewards();
  informationView->Setup(training);
  Connect();
  if (arg->restoreSearchDialog) scene.Run(GvGTrainingSearchRoomDialogView::Open(training, arg));
  scene.Run(scene::TutorialContext::LaunchIfNotDone(kTutorial));
}

void GvGTrainingRootBehaviour::ShowSchedule() {
  const auto& windows = training->Schedule().MergeScheduleList();
  if (windows.empty()) return;
  const auto nameOf = [](uint32_t day) { return Term(engine::Format("DayOfWeek{0}", day)); };
  constexpr uint32_t kHour = 60, kDay = 24 * kHour;  // in minutes; a time window may end on the next day
  const auto timeOf = [](uint32_t minutes) {
    return engine::Format("{0:00}:{1:00}", minutes % kDay / kHour, minutes % kHour);
  };
  const auto [start, end] = training->Schedule().FirstWindow();
  textWeeks->SetText(Term("GvGTraining/RangeFormat", nameOf(windows.begin()->first), nameOf(windows.rbegin()->first)));
  textHours->SetText(end - start >= kDay ? Term("GvGTraining/AllDay")
                                         : Term("GvGTraining/RangeFormat", timeOf(start), timeOf(end)));
}

void GvGTrainingRootBehaviour::ShowRewards() {
  const auto rewards = PracticeRewards();
  rootRewards->SetActive(!rewards.empty());
  rewardList->SetBonuses(rewards);
  rewardList->OpenDetailsOnTap();
  const uint32_t left = PracticeRewardsLeft(app::StoredContext::Instance(), AppDateTime::Now());
  textEnableRecieveInfo->SetText(Term("Dungeon/LimitRewardInfo", left));
  textEnableRecieveInfo->SetColor(engine::ThemeColor(left > 0 ? "text" : "muted"));
}

void GvGTrainingRootBehaviour::Connect() {
  RunOn(buttonMain->ObserveClick(), [this] { return Enter(); });
  RunOn(buttonCreateRoom->ObserveClick(), [this] { return GvGTrainingCreateRoomDialogView::Open(training); });
  RunOn(buttonSearchRoom->ObserveClick(), [this] { return GvGTrainingSearchRoomDialogView::Open(training, arg); });
  RunOn(buttonRamdomMatch->ObserveClick(), [this] { return RequestRandomMatch(); });
  RunOn(buttonHistory->ObserveClick(), [this] { return OpenHistory(); });
  subscriptions << training->ObserveChange().Subscribe([this](auto) {
    history = nullptr;
    UpdateButtons();
  });
  subscriptions << guild::ObserveOwnGuild().Subscribe([this](const auto&) { UpdateButtons(); });
  constexpr double kSecond = 1, kPollSeconds = 15;
  const auto notices = ui::NotifyListener::Instance().NotifyAsObservable().AsUnit();
  RunOn(notices.Merge(rx::Interval(kPollSeconds).AsUnit()), [this] { return training->FollowOthers(); });
  subscriptions << rx::Interval(kSecond).Subscribe([this](auto) {
    training->UpdateStatus();
    informationView->UpdateTimer();
    UpdateEntry();
  });
}

void GvGTrainingRootBehaviour::UpdateButtons() {
  const Status status = training->Status();
  const auto role = schema::Known<net::GuildMemberType>(GuildUtils::OwnGuild()->role());
  const bool isAdmin = HasRight(role, guild::GuildRight::ArrangePractice);
  const bool isFree = status == Status::EnableApply, isInterval = status == Status::Interval;
  const bool isWaiting = status == Status::WaitMatchingRandom || status == Status::WaitMatchingRoom;
  buttonCreateRoom->SetInteractable(isAdmin && isFree);
  buttonSearchRoom->SetInteractable(isFree || isInterval || isWaiting);
  buttonRamdomMatch->SetInteractable(isAdmin && (isFree || isInterval));
  informationView->UpdateWindow();
  UpdateEntry();
}

void GvGTrainingRootBehaviour::UpdateEntry() {
  const GvgPracticeInfo& info = training->Info();
  const auto leftUntil = [](engine::DateTime end) {
    const double seconds = std::max(0.0, (end - AppDateTime::Now()).TotalSeconds());
    return ui::TimeUtils::RemainingTimeToText(static_cast<uint32_t>(seconds));
  };
  const Status status = training->Status();
  buttonMain->SetInteractable(status == Status::BattleEnterOpen || status == Status::InBattle);
  std::string text;
  if (status == Status::InBattle) text = Term("GvGTraining/UntilBattleEnd", leftUntil(info.battleEnd));
  if (status == Status::BattleEnterOpen) text = Term("GvGTraining/UntilBattleStart", leftUntil(info.battleStart));
  if (status == Status::BattleReady && AppDateTime::Now() <= info.battleOpen)
    text = Term("GvGTraining/UntilOpen", leftUntil(info.battleOpen));
  textBottom->SetText(text);
}

Task<> GvGTrainingRootBehaviour::Enter() {
  const auto& battle = training->Info().reply.gvg_practice_battle();
  constexpr uint32_t kPowerUnit = 10'000;
  if (WarEntry::IsTooStrong(battle.power()))
    co_return co_await ui::Inform(Term("GvGTraining/EntryErrorOverCP", battle.power() / kPowerUnit));
  const uint32_t field = battle.battle_field_id();
  if (co_await WarEntry::LeaveParty(Term("GvGTraining/EntryErrorJoinParty"),
                                    Term("GvGTraining/EntryErrorAutoMatching")))
    WarEntry::Enter(field);
}

Task<> GvGTrainingRootBehaviour::RequestRandomMatch() {
  if (!co_await ui::Confirm(Term("GvGTraining/ConfirmMessageEntryRandomMatch"))) co_return;
  if (co_await training->RequestRandomMatch()) co_await ui::Inform(Term("GvGTraining/CompleteMessageEntryRandomMatch"));
}

Task<> GvGTrainingRootBehaviour::OpenHistory() {
  if (!history) {
    const auto reply = co_await net::GvGTrainingApi::HistoryListAsync(GuildUtils::OwnGuildId());
    if (net::ApiErrorCode::Get(reply->error()) != net::ApiErrorCode::None) co_return;
    history = reply;
  }
  co_await GvGTrainingHistoryDialogView::Open(history);
}

}  // namespace gvg
