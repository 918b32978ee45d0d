/*
 * Shows the selected battle field and runs the actions its buttons start. UpdateDetail() writes
 * everything after a reload, while UpdateTimer() is the part that depends on the time and can run
 * alone. UpdateTimer() also stores the current action, which Act() later reads to choose between
 * bidding and entering. Bidding and resigning get fresh data through the reload callback from
 * Setup(). The coroutines wait for dialogs and the server, and the selection may change meanwhile,
 * so values needed afterwards are copied first.
 */
#include "features/gvg/bidding/field/battle_field_detail_view.h"

#include "app/context/guild_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/gvg/bidding/bidding_dialog.h"
#include "features/gvg/bidding/war_entry.h"
#include "master/queries/shops.h"
#include "net/api/gvg_api.h"
#include "pmaster/shop.pb.h"
#include "proto/nocontent.pb.h"
#include "scene/args/economy_args.h"
#include "scene/navigation/transition.h"
#include "schema/enumeration.h"
#include "ui/alerts/alert_dialog.h"

namespace gvg {
namespace {

using app::Term;
using engine::Task;
using guild::GuildUtils;
using net::ApiErrorCode;
using Kind = GvGBiddingAction::Kind;

void JumpToShop() {
  const auto shop = master::ShopMaster::FindBySubCategory(proto::ShopSubCategory::GvgShop);
  const auto arg = std::make_shared<scene::GuildShopArgs>();
  // Without a matching shop the scene still opens, with the default shopId.
  if (shop) arg->shopId = shop->id();
  scene::Transition::Jump("guild_shop", arg);
}

}  // namespace

void GvGBiddingBattleFieldDetailView::Setup(std::shared_ptr<GvGBidding> value, Reload reloadScreen) {
  bidding = std::move(value);
  reload = std::move(reloadScreen);
  // Matches the initial value of showsHistory. Both must agree, or the first tap would toggle the
  // wrong way.
  battleFieldHistory->Object().SetActive(false);
  specialRewards->OpenDetailsOnTap();
  RunOn(buttonAction->ObserveClick(), [this] { return Act(); });
  RunOn(buttonAbandon->ObserveClick(), [this] { return Resign(); });
  RunOn(buttonHistory->ObserveClick(), [this] { return ToggleHistory(); });
  subscriptions << buttonGuildShop->ObserveClick().Subscribe([](auto) { JumpToShop(); })
                << guildSymbolIcon->ObserveOnTapButton().Subscribe([this](auto) {
                     // Reads the selection at the tap, so one subscription serves whichever field
                     // is shown. The check keeps a tap on a field without a holder from reading
                     // its guild.
                     const Field& field = *bidding->Selected();
                     if (field.HasLeader()) GuildUtils::JumpGuild(field.bidTop->leader_guild().id());
                   });
}

// ---- showing

void GvGBiddingBattleFieldDetailView::UpdateDetail() {
  const Field& field = *bidding->Selected();
  rarity->SetRarity(field.rarity);
  battleFieldName->SetText(field.battleFieldName);
  // A limit of 0 means no limit, so the text is hidden.
  textLimitCombatPower->Object().SetActive(field.limitCp != 0);
  textLimitCombatPower->SetText(Term("Gvg/LimitCp", app::ToCommaString(field.limitCp)));
  // bidTop may still be missing, and ShowLeader() dereferences it.
  if (field.bidTop) ShowLeader(field);
  ShowRewards(field);
  UpdateTimer();
}

void GvGBiddingBattleFieldDetailView::ShowLeader(const Field& field) {
  rootEmptyLeader->SetActive(!field.HasLeader());
  rootLeader->SetActive(field.HasLeader());
  const auto& leader = field.bidTop->leader_guild();
  guildName->SetText(leader.name());
  guildLv->SetText(Term("Guild/Level", field.bidTop->leader_guild_lv()));
  guildSymbolIcon->Load({leader.symbol(), leader.symbol_frame(), leader.symbol_frame_color()});
  // The player's own guild can't be opened from here.
  guildSymbolIcon->EnableButton(leader.id() != GuildUtils::OwnGuildId());
}

void GvGBiddingBattleFieldDetailView::ShowRewards(const Field& field) {
  // The number of views is fixed. With 3 rewards, views 0 to 2 show the numbers 1 to 3 and the
  // rest are hidden; rewards beyond the last view are not shown.
  for (size_t i = 0; i < rewards.size(); ++i) {
    const bool isShown = i < field.rewards.size();
    rewards[i]->Object().SetActive(isShown);
    if (isShown)
      rewards[i]->Show(static_cast<uint32_t>(i + 1), false, field.rewards[i], home::LoginBonusView::State::Later);
  }
  specialRewards->SetBonuses(field.specialRewards);
}

void GvGBiddingBattleFieldDetailView::UpdateTimer() {
  const Field& field = *bidding->Selected();
  const GvGBiddingSchedule& schedule = bidding->Schedule();
  // Computed again on each call because it depends on the time. The label, the button's state and
  // Act() all use this one value, so a tap does what the label last said.
  action = GvGBiddingAction::Of(*bidding, field);
  buttonAction->SetText(Term(action.Label(), GvGBiddingUtils::GetStringRemainingTime(action.end)));
  // Other kinds of action just show their label. Act() treats whatever is not an entry as a bid,
  // so the button must stay disabled for them.
  buttonAction->SetInteractable(action.IsEntry() || action.kind == Kind::Bid);

  const bool isInBattle = schedule.IsInBattle() && field.isMatching;
  const auto role = schema::Known<net::GuildMemberType>(GuildUtils::OwnGuild()->role());
  leaderInBattleIcon->SetActive(isInBattle);
  // Shown to the guild that holds the field, except during its battle. Members without the right
  // to resign see it disabled, as does everybody while IsInBiddingToBattle() is true.
  buttonAbandon->Object().SetActive(!isInBattle && field.isLeader);
  buttonAbandon->SetInteractable(HasRight(role, guild::GuildRight::ResignField) && !schedule.IsInBiddingToBattle());
}

// ---- bidding

Task<> GvGBiddingBattleFieldDetailView::Act() { return action.IsEntry() ? Enter() : Bid(); }

Task<> GvGBiddingBattleFieldDetailView::Bid() {
  // A guild that holds a field can't bid for another one.
  if (bidding->Leader()) co_return co_await ui::Inform(Term("Gvg/BiddingErrorLeader"));
  if (!HasRight(schema::Known<net::GuildMemberType>(GuildUtils::OwnGuild()->role()), guild::GuildRight::Bid))
    co_return co_await ui::Inform(Term("Gvg/ErrorPermission"));
  const Field& field = *bidding->Selected();
  const auto question = Term("Gvg/ConfirmBidOverCP", field.battleFieldName, app::ToCommaString(field.limitCp));
  // Excess combat power is just a warning here, and the player may go on. Enter() refuses it
  // outright.
  if (WarEntry::IsTooStrong(field.limitCp) && !co_await ui::Confirm(question)) co_return;
  // The dialog must start from the latest bids, since its amounts build on the lowest valid bid.
  // This waits for the reload, whereas the callback below starts one after a bid without waiting.
  co_await reload();
  co_await GvGBiddingBiddingDialogView::Open(bidding, [this] { Run(reload()); });
}

Task<> GvGBiddingBattleFieldDetailView::Resign() {
  if (!co_await ui::Confirm(Term("Gvg/ResignLeaderConfirmMessage"))) co_return;
  if (!co_await ui::Confirm(Term("Gvg/ResignLeaderConfirmMessage2"))) co_return;
  // Copied, because the selection may change before the server replies.
  const std::string name = bidding->Selected()->battleFieldName;
  const auto reply = co_await net::GvGApi::FieldLeaderResignAsync();
  const auto code = ApiErrorCode::Get(reply->error());
  // If the guild no longer holds the field, the screen is out of date, so this error reloads too.
  // The reload isn't awaited, and the message need not wait for it.
  if (code == ApiErrorCode::None || code == ApiErrorCode::GvgNoLeaderError) Run(reload());
  co_await ui::Inform(code == ApiErrorCode::None                       ? Term("Gvg/ResignSuccess", name)
                      : code == ApiErrorCode::GvgNoLeaderError         ? Term("Gvg/ResignErrorNotLeader", name)
                      : code == ApiErrorCode::GvgResignLeaderTermError ? Term("Gvg/ResignErrorOutOfPeriod")
                                                                       : Term("Gvg/ResignError"));
}

// ---- the battle

Task<> GvGBiddingBattleFieldDetailView::Enter() {
  const Field& field = *bidding->Selected();
  const uint32_t id = field.battleFieldId;
  // Built before the first wait because it is needed twice: for the check on this device and for
  // the server's own refusal below.
  const std::string tooStrong = Term("Gvg/EntryErrorOverCP", field.battleFieldName, app::ToCommaString(field.limitCp));
  if (WarEntry::IsTooStrong(field.limitCp)) co_return co_await ui::Inform(tooStrong);
  // Declining here ends the entry before the server is asked.
  if (!co_await WarEntry::LeaveParty(Term("Gvg/EntryErrorJoinParty"), Term("Gvg/EntryErrorAutoMatching"))) co_return;

  const auto status = co_await net::GvGApi::FieldStatusAsync(id);
  const auto code = ApiErrorCode::Get(status->error());
  if (code == ApiErrorCode::GvgCPLimitError) co_return co_await ui::Inform(tooStrong);
  if (code != ApiErrorCode::None) co_return co_await ui::Inform(Term("ServerError/BodyDefault"));
  // The battle may have ended although the schedule still offers the entry.
  if (status->battle_field().is_finished() != 0)
    co_return co_await ui::Inform(Term("Gvg/BattleEnterErrorAlreadyFinish"));
  WarEntry::Enter(id);
}

// ---- past battles

Task<> GvGBiddingBattleFieldDetailView::LoadHistory(uint32_t battleFieldId) {
  // Past battles are requested once per field and then kept in the bidding data.
  if (!bidding->Find(battleFieldId)->histories) {
    const auto reply = co_await net::GvGApi::HistoryListAsync(battleFieldId);
    // Cancelling also stops the caller. ToggleHistory() then never sets showsHistory, and the
    // details stay in place.
    if (ApiErrorCode::Get(reply->error()) != ApiErrorCode::None) throw engine::Cancelled();
    bidding->SetHistory(battleFieldId, *reply);
  }
  // The player may have selected another field during the request. The reply is still stored under
  // its own id, but the shown list is left alone.
  if (bidding->Selected()->battleFieldId == battleFieldId)
    battleFieldHistory->ResetList(*bidding->Selected()->histories);
}

Task<> GvGBiddingBattleFieldDetailView::ReloadHistory() {
  if (showsHistory) co_await LoadHistory(bidding->Selected()->battleFieldId);
}

Task<> GvGBiddingBattleFieldDetailView::ToggleHistory() {
  if (showsHistory) {
    // Cleared before the animation, so a selection made while it plays requests no history.
    showsHistory = false;
    // The details must be active to slide in, and the history goes only after they cover it.
    // Opening runs in the reverse order, so the panel is never blank.
    details->Object().SetActive(true);
    co_await details->PlayAnimationForEnter();
    battleFieldHistory->Object().SetActive(false);
    co_return;
  }
  // Loads before anything moves, so the history appears already filled.
  co_await LoadHistory(bidding->Selected()->battleFieldId);
  showsHistory = true;
  battleFieldHistory->Object().SetActive(true);
  co_await details->PlayAnimationForExit();
  details->Object().SetActive(false);
}

}  // namespace gvg
