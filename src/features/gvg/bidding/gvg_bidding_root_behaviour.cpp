/*
 * Runs the bidding scene: it loads the guild and the fields, hands one shared GvGBidding to the
 * three views and keeps them up to date. Reloads write the server's replies into that object, and
 * ShowField() then redraws the views from it. A faster timer advances the schedule and the
 * countdowns without a request. StartAsync() has to finish the setup and the first reload before
 * Connect() starts the timers, because the handlers use the views' lists and the selected field.
 */
#include "features/gvg/bidding/gvg_bidding_root_behaviour.h"

#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "engine/rx/time.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/guild/hall/requests/own_guild.h"
#include "master/master_util.h"
#include "net/api/gvg_api.h"
#include "net/errors/api_error_code.h"
#include "ui/buttons/help_button.h"
#include "ui/messages/general_message.h"
#include "ui/web/web_view_request.h"

namespace gvg {

using app::Term;
using engine::Task;
using State = GvGBiddingSchedule::State;

Task<> GvGBiddingRootBehaviour::StartAsync(scene::Scene& scene) {
  arg = scene.GetOrMakeArg<GvGBiddingArg>();
  audio::BgmHelper::PlayGuild();
  common::HeaderMenuPresenter::Connect(scene, *header, {.title = Term("Gvg/MenuBidding")});
  ShowHelp();
  const bool canBid = co_await FindField();
  battleFieldList->Object().SetActive(canBid);
  battleFieldDetail->Object().SetActive(canBid);
  battleFieldBidLog->Object().SetActive(canBid);
  // Without a selected field nothing is connected, so no reload or tick can dereference a null
  // Selected().
  if (!canBid) co_return;
  // Keeps the choice in the scene's argument, since StartUp() may have picked another field than
  // the one asked for.
  arg->selectBattleFieldId = bidding->Selected()->battleFieldId;
  // The schedule must be current before the list is set up, because the list asks it which field
  // to show on top.
  bidding->Schedule().UpdateTimer();
  battleFieldList->Setup(bidding);
  battleFieldDetail->Setup(bidding, [this] { return ReloadAll(); });
  battleFieldBidLog->Setup(bidding);
  co_await ReloadField();
  Connect();
}

Task<bool> GvGBiddingRootBehaviour::FindField() {
  co_await guild::LoadOwnGuild();
  bidding = std::make_shared<GvGBidding>();
  bidding->StartUp(arg->selectBattleFieldId);
  co_return bidding->Selected() != nullptr;
}

void GvGBiddingRootBehaviour::ShowHelp() {
  // An empty page leaves the help button as it is.
  const auto page = master::MasterUtil::GetConstantValue<std::string>("gvg_bidding_help_url");
  if (page.empty()) return;
  header->HelpButton().SetShow(true);
  subscriptions << header->HelpButton().ObserveClicked().Subscribe([page](auto) { ui::WebViewRequest::Open(page); });
}

void GvGBiddingRootBehaviour::Connect() {
  subscriptions << guild::ObserveOwnGuild().Subscribe([this](const auto&) {
    // The title depends on Leader(), so the leader is updated first.
    bidding->UpdateLeader();
    header->SetSceneName(bidding->Leader() ? Term("Gvg/MenuBiddingLeader") : Term("Gvg/MenuBidding"));
  });
  RunOn(battleFieldBidLog->ObserveTapReload(), [this] { return ReloadAll(); });
  RunOn(battleFieldList->ObserveTap(), [this](uint32_t id) { return Select(id); });

  // Both are in seconds: ten ticks of the countdown pass between two polls.
  constexpr double kTick = 0.5, kPollSeconds = 5;
  RunOn(rx::Interval(kPollSeconds), [this] { return ReloadField(net::RequestOption::InBackground); });
  GvGBiddingSchedule& schedule = bidding->Schedule();
  // A change of phase alters what the guild may do, so this reload uses UntilAnswered where the
  // regular poll runs in the background. The change to Interval is left out here.
  RunOn(schedule.ObserveChangeState().Where([](State state) { return state != State::Interval; }),
        [this] { return ReloadField(net::RequestOption::UntilAnswered); });
  RunOn(schedule.ObserveCheckEndBidding(), [this] { return ReloadField(net::RequestOption::UntilAnswered); });
  subscriptions << rx::Timer(0, kTick).Subscribe([this](auto) { UpdateTimer(); });
}

void GvGBiddingRootBehaviour::UpdateTimer() {
  // Must come first, as the views below read the schedule.
  bidding->Schedule().UpdateTimer();
  battleFieldList->UpdateTimer();
  battleFieldDetail->UpdateTimer();
  battleFieldBidLog->UpdateTimer();
}

Task<> GvGBiddingRootBehaviour::ReloadAll() {
  co_await guild::LoadOwnGuild();
  co_await ReloadField();
}

Task<> GvGBiddingRootBehaviour::ReloadField(net::RequestOption option) {
  // Fixed before the requests, so the detail is stored under the field it was requested for even
  // if another one is selected meanwhile.
  const uint32_t id = bidding->Selected()->battleFieldId;
  const auto detail = co_await net::GvGApi::BidTopAsync(id).With(option);
  const auto list = co_await net::GvGApi::BidTopFieldListAsync(kBiddingGvgId).With(option);
  using net::ApiErrorCode;
  // Both replies must succeed before either is stored, so the list and the detail come from the
  // same reload.
  const bool isTold = ApiErrorCode::Get(detail->error()) == ApiErrorCode::None &&
                      ApiErrorCode::Get(list->error()) == ApiErrorCode::None;
  if (!isTold) co_return;  // keeps the known fields if the request failed
  // Taken before the update, to compare the guild's standing before and after. If the rank is now
  // 2, the guild has been overbid and the message appears; at 1 it still leads.
  const auto* const bidFor = bidding->HighestBid();
  bidding->SetFieldList(*list);
  bidding->SetFieldDetail(id, *detail);
  ShowField();
  // SetFieldList() has updated the field. Its rank is 0 if the guild has taken it.
  if (bidFor && bidFor->ownBidRank > 1)
    ui::GeneralMessage::Instance().PostFront(Term("Gvg/Overbid", bidFor->battleFieldName));
}

Task<> GvGBiddingRootBehaviour::Select(uint32_t battleFieldId) {
  bidding->Select(battleFieldId);
  arg->selectBattleFieldId = battleFieldId;
  // Moves the selection frame at once, without waiting for the server.
  battleFieldList->ResetList();
  co_await ReloadField();
  // Comes after the reload and does nothing while the history is hidden.
  co_await battleFieldDetail->ReloadHistory();
}

void GvGBiddingRootBehaviour::ShowField() {
  battleFieldList->ResetList();
  battleFieldDetail->UpdateDetail();
  battleFieldBidLog->UpdateBidLog();
}

}  // namespace gvg
