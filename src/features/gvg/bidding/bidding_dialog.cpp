#include "features/gvg/bidding/bidding_dialog.h"

#include "app/context/guild_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "audio/se_helper.h"
#include "engine/rx/time.h"
#include "engine/ui/theme.h"
#include "net/api/gvg_api.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/open_closable.h"

namespace gvg {
namespace {

using app::Term;
using engine::Task;
using net::ApiErrorCode;

void ShowAmount(engine::Text& text, int64_t amount, bool isBad) {
  text.SetText(app::ToCommaString(amount));
  text.SetColor(engine::ThemeColor(isBad ? "bad" : "text"));
}

void ShowSymbol(common::GuildSymbolIconView& icon, const pmisc::Guild& guild) {
  icon.Load({guild.symbol(), guild.symbol_frame(), guild.symbol_frame_color()});
}

}  // namespace

// ---- the digits

void GvGBiddingBetNumberBtnView::Show(int64_t digit, bool isShown, bool hasComma) {
  number->SetText(isShown ? std::to_string(digit) : "");
  comma->SetText(isShown && hasComma ? "," : "");
}

rx::Observable<int> GvGBiddingBetNumberBtnView::ObserveTurn() const {
  return buttonUp->ObserveClick().Select([](auto) { return 1; }).Merge(buttonDown->ObserveClick().Select([](auto) {
    return -1;
  }));
}

void GvGBiddingRollInputValueView::Created() {
  for (size_t i = 0; i < numberButtons.size(); ++i) {
    subscriptions << numberButtons[i]->ObserveTurn().Subscribe(
        [this, place = PlaceOf(i)](int step) { value = TurnDigit(value.Value(), place, step, limit); });
  }
  subscriptions << value.Subscribe([this](int64_t shown) { Show(shown); });
}

void GvGBiddingRollInputValueView::SetLimit(int64_t most) {
  limit = most;
  if (value.Value() > limit) value = limit;
}

void GvGBiddingRollInputValueView::Show(int64_t shown) {
  int64_t rest = shown;
  for (size_t i = numberButtons.size(); i-- > 0; rest /= 10) {
    const size_t place = PlaceOf(i);
    numberButtons[i]->Show(rest % 10, rest > 0 || place == 0, place > 0 && place % 3 == 0);
  }
}

// ---- the dialog

Task<> GvGBiddingBiddingDialogView::Open(std::shared_ptr<const GvGBidding> bidding, std::function<void()> changed) {
  co_await ui::ShowClosable<GvGBiddingBiddingDialogView>([=](auto& view) {
    view.bidding = bidding;
    view.data = bidding->Selected();
    view.changed = changed;
    view.Setup();
  });
}

void GvGBiddingBiddingDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  RunOn(buttonBid->ObserveClick(), [this] { return Bid(); });
}

void GvGBiddingBiddingDialogView::Setup() {
  const auto& guild = app::GuildContext::Instance().GuildDetail()->guild();
  battleFieldName->SetText(data->battleFieldName);
  ShowSymbol(*guildSymbolIcon, guild);
  ShowOffer();
  subscriptions << inputValue->ObserveValue().Subscribe([this](int64_t added) { UpdateDispValue(added); });

  constexpr double kTick = 0.5;
  subscriptions << rx::Interval(kTick).Subscribe([this](auto) {
    bidRemainingTime->SetText(GvGBiddingUtils::GetStringRemainingTime(data->bidEndDate));
    if (GvGBidOffer::For(*bidding, *data) != offer) FollowOffer();
  });
}

// The sum jumps when another guild has bid, perhaps just before the player presses "Bid".
void GvGBiddingBiddingDialogView::FollowOffer() {
  constexpr double kTimeToSee = 1;
  const int64_t before = requested;
  ShowOffer();
  if (requested == before) return;
  buttonBid->SetInteractable(false);
  pause = rx::Timer(kTimeToSee).Subscribe([this](auto) { buttonBid->SetInteractable(true); });
}

void GvGBiddingBiddingDialogView::ShowOffer() {
  offer = GvGBidOffer::For(*bidding, *data);
  bidRemainingTime->SetText(GvGBiddingUtils::GetStringRemainingTime(data->bidEndDate));
  const bool isWanted = data->bid && data->bid->guild().id() != 0;
  maxBidGuildSymbolIcon->Object().SetActive(isWanted);
  if (isWanted) ShowSymbol(*maxBidGuildSymbolIcon, data->bid->guild());
  maxBidGuildName->SetText(isWanted ? data->bid->guild().name() : "");
  maxBidValue->SetText(isWanted ? app::ToCommaString(static_cast<int64_t>(data->bid->bid().value())) : "-");

  const auto& guild = app::GuildContext::Instance().GuildDetail()->guild();
  guildDodo->SetText(app::ToCommaString(static_cast<int64_t>(guild.dodo())));
  commisionValue->SetText(app::ToCommaString(offer.commision));
  inputValue->SetLimit(offer.MostToAdd());
  UpdateDispValue(inputValue->Value());
}

void GvGBiddingBiddingDialogView::UpdateDispValue(int64_t added) {
  requested = offer.startBidValue + added;
  const int64_t left = std::max<int64_t>(offer.available - requested, 0);
  ShowAmount(*bidValue, requested, requested > offer.available);
  ShowAmount(*enableBidDodo, left, left < 1);
}

Task<> GvGBiddingBiddingDialogView::Bid() {
  const std::string name = data->battleFieldName;
  const int64_t bid = requested, kept = offer.available - bid;  // the offer may change while the questions are open
  const pmisc::GvgBid replaced = bidding->OwnBid();
  const GvGBidCheck check = CheckBid(*bidding, *data, bid);
  if (const char* const objection = BidObjection(check)) co_return co_await ui::Inform(Term(objection, name));
  if (check == GvGBidCheck::MovesBid) {
    const auto* const before = bidding->Find(OwnBidField(*bidding));
    if (!co_await ui::Confirm(Term("Gvg/ConfirmMoveBid", before ? before->battleFieldName : "", name,
                                   app::ToCommaString(bid), app::ToCommaString(offer.commision))))
      co_return;
  }

  const bool isAlmostAll = kept < (kept + bid) / 10;
  if (isAlmostAll &&
      !co_await ui::Confirm(Term("Gvg/ConfirmWholeTreasury", app::ToCommaString(bid), app::ToCommaString(kept))))
    co_return;

  // Another deputy may have bid while the player was asked.
  const auto latest = co_await net::GvGApi::BidTopFieldListAsync(kBiddingGvgId);
  const pmisc::GvgBid& own = latest->own_guild_bid();
  if (ApiErrorCode::Get(latest->error()) == ApiErrorCode::None &&
      (own.battle_field_id() != replaced.battle_field_id() || own.value() != replaced.value())) {
    changed();
    co_return co_await ui::Inform(Term("Gvg/BiddingErrorOtherMember"));
  }

  audio::SeHelper::GuildBid();
  const auto reply = co_await net::GvGApi::BidAsync(data->battleFieldId, static_cast<uint64_t>(bid));
  const auto code = ApiErrorCode::Get(reply->error());
  changed();
  if (code == ApiErrorCode::None && reply->extended_bidding_sec() != 0) {
    co_await ui::Inform(Term("Gvg/BiddingSuccessWithMessage", name, reply->extended_bidding_sec() / 60,
                             reply->remaining_extension_count()));
  } else {
    co_await ui::Inform(Term(BidAnswer(code), name));
  }
  if (code != ApiErrorCode::GvgBidAlreadyHaveHighestBidError) SendResult();
}

}  // namespace gvg
