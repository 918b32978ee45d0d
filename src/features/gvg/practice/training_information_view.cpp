#include "features/gvg/practice/training_information_view.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/ui/theme.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "master/master_util.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/texts/time_utils.h"

namespace gvg {
namespace {

using app::AppDateTime;
using app::Term;
using Status = TrainingStatus;

struct StatusTexts {
  const char* title = nullptr;
  const char* information = nullptr;
};

StatusTexts TextsOf(Status status) {
  switch (status) {
    case Status::WaitMatchingRandom:
      return {"GvGTraining/InfomationTitleWaitMatchingRandom", "GvGTraining/WaitMatchMessageRandom"};
    case Status::Interval:
      return {"GvGTraining/InformationTitleInterval", "GvGTraining/InformationMessageInterval"};
    case Status::PenaltyInterval:
      return {"GvGTraining/InformationTitlePenaltyInterval", "GvGTraining/InformationMessagePenaltyInterval"};
    case Status::OutrangeApply:
      return {"GvGTraining/InformationTitleOutrangeApply", "GvGTraining/InformationMessageOutrangeApply"};
    case Status::DuringSuspension:
      return {"GvGTraining/InformationTitleDuringSuspension", "GvGTraining/InformationMessageDuringSuspension"};
    case Status::FullyBooked:
      return {"GvGTraining/InformationTitleFullyBooked", "GvGTraining/InformationMessageFullyBooked"};
    case Status::NotEnoughGuildLevel:
      return {"GvGTraining/InformationTitleNotEnoughGuildLevel", "GvGTraining/InformationMessageNotEnoughGuildLevel"};
    default:
      return {"GvGTraining/InformationTitleOpen", "GvGTraining/InformationMessageOpen"};
  }
}

// The title's colour tells whether the guild waits for an opponent or can't apply now.
engine::Color TitleColor(Status status) {
  const bool isWaiting = status == Status::WaitMatchingRandom || status == Status::WaitMatchingRoom;
  return engine::ThemeColor(isWaiting ? "good" : status >= Status::Interval ? "warning" : "heading");
}

}  // namespace

void GvGTrainingInformationOnGuildView::Setup(const proto::GuildSummary& guild) {
  guildSymbolIcon->Load(assets::GuildSymbolData::FromSummary(guild));
  guildSymbolIcon->EnableButton(guild.guild_id() != guild::GuildUtils::OwnGuildId());
  textGuildName->SetText(guild.name());
  textGuildLv->SetText(Term("Guild/Level", guild.lv()));
  textGuildRank->SetText(
      Term("GvGTraining/GuildRank", guild.ranking_rank() == 0 ? "-" : app::ToCommaString(guild.ranking_rank())));
}

void GvGTrainingInformationView::Setup(std::shared_ptr<GvGTraining> value) {
  training = std::move(value);
  RunOn(buttonCancel->ObserveClick(), [this] { return CancelEntry(); });
  subscriptions << rivalGuildInfo->ObserveTap().Subscribe(
      [this](auto) { guild::GuildUtils::JumpGuild(training->Info().rivalGuild->guild_id()); });
  UpdateWindow();
}

void GvGTrainingInformationView::UpdateWindow() {
  const Status status = training->Status();
  const bool isRoom = status == Status::WaitMatchingRoom, isBattle = IsBattle(status);
  rootBattle->SetActive(isBattle);
  textInformation->Object().SetActive(!isBattle);
  conditions->Object().SetActive(isBattle || isRoom);
  buttonCancel->Object().SetActive(isRoom || status == Status::WaitMatchingRandom);
  timerLabel = nullptr;
  title->SetColor(TitleColor(status));
  isBattle ? ShowBattle() : isRoom ? ShowRoom() : ShowStatus();
  UpdateTimer();
}

void GvGTrainingInformationView::ShowBattle() {
  const GvgPracticeInfo& info = training->Info();
  const bool isPlanned = training->Status() == Status::BattleReady && info.battleOpen < AppDateTime::Now();
  title->SetText(isPlanned ? Term("GvGTraining/StatusPreMatch")
                           : Term("GvGTraining/StatusBattleStartTime", info.battleStart.ToString("HH:mm")));
  conditions->SetText(ConditionsText(ConditionsOf(info.reply.gvg_practice_battle())));
  rootBattle->SetActive(info.ownGuild.has_value());  // a planned battle may have no guilds yet
  if (!info.ownGuild) return;
  myGuildInfo->Setup(*info.ownGuild);
  rivalGuildInfo->Setup(*info.rivalGuild);
}

void GvGTrainingInformationView::ShowRoom() {
  const GvgPracticeInfo& info = training->Info();
  const auto& room = info.reply.gvg_practice_matching();
  title->SetText(Term("GvGTraining/InfomationTitleWaitMatchingRoom"));
  textInformation->SetText(room.description());
  conditions->SetText(ConditionsText(ConditionsOf(room)));
  timerLabel = "GvGTraining/UntilNotCancelApply";
  timerTargetDate = info.cancelableUntil;
}

void GvGTrainingInformationView::ShowStatus() {
  const GvgPracticeInfo& info = training->Info();
  const Status status = training->Status();
  const auto [titleTerm, information] = TextsOf(status);
  title->SetText(Term(titleTerm));
  if (const auto stop = training->Schedule().FindStopRange(); status == Status::DuringSuspension && stop) {
    constexpr const char* kDate = "yyyy/MM/dd HH:mm:ss";
    textInformation->SetText(Term(information, stop->from.ToString(kDate), stop->to.ToString(kDate)));
  } else {
    textInformation->SetText(
        Term(information, master::MasterUtil::GetConstantValue<uint32_t>("gvg_practice_required_guild_lv", 1)));
  }
  if (status == Status::WaitMatchingRandom) {
    timerLabel = "GvGTraining/UntilNotCancelApply";
    timerTargetDate = info.cancelableUntil;
  } else if (status == Status::Interval || status == Status::PenaltyInterval) {
    timerLabel = "GvGTraining/UntilReleasePenalty";
    timerTargetDate = info.penaltyEnd;
  }
}

// An application can be cancelled only until its countdown ends.
void GvGTrainingInformationView::UpdateTimer() {
  textTimer->Object().SetActive(timerLabel != nullptr);
  if (!timerLabel) return;
  const double left = std::max(0.0, (timerTargetDate - AppDateTime::Now()).TotalSeconds());
  textTimer->SetText(Term(timerLabel, ui::TimeUtils::RemainingTimeToTextShort(static_cast<uint32_t>(left))));
  buttonCancel->SetInteractable(left > 0);
}

engine::Task<> GvGTrainingInformationView::CancelEntry() {
  if (!co_await ui::Confirm(Term("GvGTraining/ConfirmEntryCancel"))) co_return;
  if (co_await training->RequestCancel()) co_await ui::Inform(Term("GvGTraining/CompleteMessageRequestCancel"));
}

}  // namespace gvg
