/*
 * Drives the information window from the schedules that the caller passes in. UpdateTimer stores
 * the response, changes the header if the schedule calls for another one, and then refreshes the
 * boosts, the assault order and the points. Two fields decide which header is visible: header
 * comes from the schedule, and isScheduleChecked from the player's taps. ShowHeader turns both
 * into active states, so it has to run after either changes. The message board has its own input
 * and is updated apart from the rest.
 */
#include "features/guild/gve/info_window/gve_top_info_window_view.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/character/stats/rules/buff_list.h"
#include "features/common/rewards/popups/buff_detail_popup.h"
#include "features/guild/gve/dialogs/gve_top_result_reward_dialog.h"
#include "features/guild/hall/dialogs/guild_board_dialog.h"
#include "master/master_util.h"
#include "pmaster/passive_skill.pb.h"
#include "proto/guild.pb.h"
#include "proto/gvg.pb.h"
#include "ui/sounds/in_build_se.h"

namespace guild {

using app::AppDateTime;
using app::Term;
using master::MasterUtil;

namespace {

assets::AssetPath PictureOf(const pmaster::Boost& boost) {
  return assets::AssetPath(std::to_string(boost.resource_id()));
}

std::string Points(uint64_t points) { return app::ToCommaString(static_cast<int64_t>(points)); }

}  // namespace

// ---- A boost

void GvETopPtBoostIconView::Created() {
  // The handler reads boost at the time of the tap, so an icon that is given another boost
  // describes the latest one. SetData has to come before the first tap, since boost is null until
  // then.
  subscriptions << button->ObserveClick().Subscribe([this](auto) {
    ui::Play(ui::InBuildSe::SubMenuOpen);
    popup = common::BuffDetailPopup::Create(button->Rectangle(), MasterUtil::GetText(boost->text_name()),
                                            MasterUtil::GetText(boost->text_description()), 0, PictureOf(*boost));
  });
}

void GvETopPtBoostIconView::SetData(const GvEPtBoost& value) {
  // This comparison has to precede the assignment below. It sets the picture's path only when the
  // icon gets another boost, while the remaining time is rewritten at every call.
  if (boost != value.boost) image->SetAssetPath(PictureOf(*value.boost));
  boost = value.boost;
  boostName->SetText(MasterUtil::GetText(boost->text_name()));
  remainingTime->SetText(
      character::BuffRemainingDateTime::CalcRemainingDateTimeString(AppDateTime::Now(), value.expiredAt, false));
}

// ---- The points of the player or of the guild

void GvETopContributionStatusView::Set(uint64_t rank, uint64_t pointToday, uint64_t pointTotal) {
  // Rank 0 stands for no rank and is shown as a dash; rank 1234 is shown as 1,234.
  textRank->SetText(Term("GvE/Rank", rank == 0 ? "-" : Points(rank)));
  textPointToday->SetText(Points(pointToday));
  textPointTotal->SetText(Points(pointTotal));
}

// ---- The window

void GvETopInfoWindowView::Created() {
  subscriptions << headerBattle->ObserveTapCheckSchedule().Subscribe([this](auto) {
    // The header stays at Battle while the dates are open; only this flag covers it, so closing
    // the dates needs no schedule.
    isScheduleChecked = true;
    ShowHeader();
  });
  subscriptions << headerPreparation->ObserveClose().Subscribe([this](auto) {
    isScheduleChecked = false;
    ShowHeader();
  });
  // One subscription serves the reward buttons of both headers. The dialog gets the response
  // stored by the latest UpdateTimer.
  subscriptions
      << headerBattle->ObserveTapRewardList().Merge(headerResult->ObserveTapRewardList()).Subscribe([this](auto) {
           rewardDialog = GvETopResultRewardDialogView::Open(response);
         });
  RunOn(buttonOpenGuildBoard->ObserveClick(), &GuildBoardDialogView::Open);
  // As long as no schedule has arrived, header is None and this hides all three headers.
  ShowHeader();
}

void GvETopInfoWindowView::UpdateHeader(const GvESchedule& schedule) {
  header = GvEHeaderOf(schedule);
  // A change of header or status closes the dates that the player had opened.
  isScheduleChecked = false;
  // The dates are filled whatever the header is, because the player can open them from the
  // battle's header too.
  headerPreparation->SetSchedule(schedule);
  if (header == GvEHeader::Battle) headerBattle->UpdateSchedule(schedule);
  if (header == GvEHeader::EndResult) headerResult->UpdateSchedule(schedule);
  ShowHeader();
}

void GvETopInfoWindowView::ShowHeader() {
  headerPreparation->Object().SetActive(header == GvEHeader::Preparation || isScheduleChecked);
  headerPreparation->SetShowForce(isScheduleChecked);
  headerBattle->Object().SetActive(header == GvEHeader::Battle && !isScheduleChecked);
  headerResult->Object().SetActive(header == GvEHeader::EndResult);
}

void GvETopInfoWindowView::UpdateTimer(const GvESchedule& schedule) {
  // Has to come first, as the steps below read the response back from this property.
  response = schedule.GetGvETopResponse();
  if (GvEHeaderOf(schedule) != header) UpdateHeader(schedule);  // the guild has entered meanwhile
  if (header == GvEHeader::Battle) headerBattle->UpdateTimer(schedule);
  ShowBoosts();
  ShowAssaultOrder(*response.Value());
  UpdateContributionStatus(*response.Value());
}

void GvETopInfoWindowView::ShowBoosts() {
  const auto running = RunningGvEPtBoosts();
  boostEmpty->SetActive(running.empty());
  boosts->ForEach(running, [](GvETopPtBoostIconView& icon, const GvEPtBoost& boost) { icon.SetData(boost); });
}

void GvETopInfoWindowView::ShowAssaultOrder(const proto::GveTopResponse& latest) {
  const auto own = GvEGuildInfo::GetSelf(latest);
  rootAssultOrder->SetActive(own.isAssultOrder);
  if (!own.isAssultOrder) return;
  // Only an order whose expiry could be read and hadn't passed gets here, so the text can be
  // parsed. With 90 seconds left the result is 00:01:30.
  const auto left = AppDateTime::ParseDateTime(own.assultOrderExpirdAt) - AppDateTime::Now();
  rootAssultOrderRemainingTime->SetText(left.ToString("hh\\:mm\\:ss"));
}

void GvETopInfoWindowView::UpdateContributionStatus(const proto::GveTopResponse& latest) {
  const auto& member = latest.gve_member();
  // If the response has no member, protobuf returns a default one whose points are 0. The rank is
  // then set to 0 as well, so the player sees a dash.
  contributionStatusPersonal->Set(latest.has_gve_member() ? latest.personal_rank() : 0, member.ep(), member.total_ep());
  contributionStatusGuild->Set(latest.guild_rank(), GvEGuildInfo::GetSelf(latest).ep, latest.gve().total_ep());
}

void GvETopInfoWindowView::UpdateOperationBoard(const proto::GuildDetail& detail) {
  // The first board flagged for the top screen wins. The iterator is read below only if one was
  // found; otherwise the title is empty and a placeholder stands for the message.
  const auto board =
      std::ranges::find_if(detail.guild_boards(), [](const auto& each) { return each.is_gve_top() != 0; });
  const bool hasBoard = board != detail.guild_boards().end();
  textOperationBoardTitle->SetText(hasBoard ? board->title() : "");
  textOperationBoard->SetText(hasBoard ? board->message() : Term("GvE/NothingOnTheBoard").ToString());
}

}  // namespace guild
