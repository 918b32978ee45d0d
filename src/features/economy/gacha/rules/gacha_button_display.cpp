/*
 * Works out what the draw buttons of a gacha show: payment, price, badge and balloons. The
 * functions take the state from a GachaModel and keep none themselves, though SingleAd changes the
 * advertisement's badge. Lump fills in the step's normal price first and then lets AddGuarantee
 * and AddLumpOffer add to the button. Again maps the mode of the last draw to one of the other
 * functions.
 */
#include "features/economy/gacha/rules/gacha_button_display.h"

#include "app/stored_data/contents_queries.h"
#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "engine/text/names.h"
#include "features/economy/gacha/rules/gacha_helper.h"
#include "features/economy/gacha/rules/gacha_repository.h"
#include "schema/enumeration.h"

namespace economy {
namespace {

using app::Term;
using enum GachaBalloonInfo::BalloonColor;

GachaBalloonInfo ResetTimeBalloon() { return {Orange, Term("Gacha/BalloonResetTime")}; }
GachaBalloonInfo MoreFreeBalloon(uint32_t count) { return {Rainbow, Term("Gacha/BalloonMoreFree", count)}; }

// Adds nothing for a step without a guarantee. The balloon names the lowest rarity that the
// guarantee can give, and the lot type chooses the wording.
void AddGuarantee(GachaButtonState& button, const pmaster::GachaOption& step) {
  const auto rarity = GachaHelper::GetFixedMinRarity(step);
  if (!rarity) return;
  const auto type = schema::Known<GachaFixedLotType>(step.fixed_lot_type());
  const auto name = app::ToLocalize(static_cast<proto::Rarity::Enum>(*rarity), true);
  const auto text = type == GachaFixedLotType::GroupMore   ? Term("Gacha/BalloonRarityGroupMore", name)
                    : type == GachaFixedLotType::GroupSpec ? Term("Gacha/BalloonRarityGroupSpec", name)
                                                           : Term("Gacha/BalloonRarityGroupPossession", name);
  // A guarantee above R is rainbow, and R or lower is red.
  button.balloons.push_back({*rarity > proto::Rarity::R ? Rainbow : Red, text});
}

// Expects the step's normal price in button.price and replaces it with the price of the current
// offer, keeping the old one for the discount.
void AddLumpOffer(GachaButtonState& button, const GachaModel& gacha) {
  const uint32_t fullPrice = std::exchange(button.price, gacha.LumpOffer().price);
  const uint32_t free = gacha.GetLumpFreeRemainingCount();
  button.hasBadge = gacha.CanDrawLumpFree() || free > 0;
  // Shown even after today's free draw is taken, as it tells when the next one comes.
  if (master::IsLump(gacha.DailyFree())) button.balloons.push_back(ResetTimeBalloon());
  if (gacha.CanDrawLumpFree()) return;

  if (free > 0) {
    button.balloons.push_back(MoreFreeBalloon(free));
  } else if (button.price < fullPrice) {
    // The price is below fullPrice here, so the unsigned subtraction can't wrap and the divisor
    // isn't 0. The percentage is cut, not rounded: 3000 down to 2000 gives 33.
    const auto percent = static_cast<int>(float(fullPrice - button.price) / float(fullPrice) * 100);
    button.balloons.push_back({Red, Term("Gacha/BalloonDiscount", percent)});
  }
}

}  // namespace

std::optional<GachaButtonState> GachaButtonDisplay::SinglePaid(const GachaModel& gacha) {
  // A price of 0 means that the gacha has no paid single draw.
  if (gacha.Master().single_paid_price() == 0) return {};
  return GachaButtonState{.paymentType = GachaPaymentType::PaidOrb,
                          .price = gacha.Master().single_paid_price(),
                          .isInteractable = !gacha.IsExpired() && gacha.CanDrawSinglePaid(),
                          .balloons = {ResetTimeBalloon()}};
}

std::optional<GachaButtonState> GachaButtonDisplay::SingleAd(const GachaModel& gacha) {
  const Advertisement slot = gacha.GetAdvertisement();
  if (slot.GetRemainingCount() == 0) return {};
  // Read before ShowedBadge marks it as seen, so that this button still carries the badge. Asking
  // for the state has a lasting effect, so don't call this just to test whether the button exists.
  const bool hasBadge = slot.IsShowBadge();
  if (hasBadge) slot.ShowedBadge();
  return GachaButtonState{.paymentType = GachaPaymentType::Ad,
                          .advertisement = slot,
                          .hasBadge = hasBadge,
                          .isInteractable = !gacha.IsExpired(),
                          .balloons = {{Orange, Term("Gacha/BalloonAd", slot.GetRemainingCount())}}};
}

std::optional<GachaButtonState> GachaButtonDisplay::Single(const GachaModel& gacha) {
  const pmaster::Gacha& row = gacha.Master();
  // With neither a price nor a ticket there is no way to pay for a single draw, so there is no
  // button, even for a free one.
  if (row.single_price() == 0 && row.ticket_item_id() == 0) return {};
  GachaButtonState button{.paymentType = gacha.PaymentType(), .isInteractable = !gacha.IsExpired()};

  const uint32_t free = gacha.GetSingleFreeRemainingCount();
  // A free draw goes before tickets and currency. The price stays 0, which means free, and the
  // count is shown only when CanDrawSingleFree is false.
  if (gacha.CanDrawSingleFree() || free > 0) {
    if (master::IsSingle(gacha.DailyFree())) button.balloons.push_back(ResetTimeBalloon());
    if (!gacha.CanDrawSingleFree()) button.balloons.push_back(MoreFreeBalloon(free));
    button.hasBadge = true;
    return button;
  }

  const uint32_t tickets = GachaHelper::GetTicketQuantity(row.ticket_item_id());
  // Owned tickets are used before currency, even if the gacha has a price. With no tickets the
  // currency price is shown, and a gacha without a price falls through to the ticket button.
  if (tickets == 0 && row.single_price() != 0) {
    button.price = row.single_price();
    return button;
  }
  // One ticket pays for one draw. The button stays visible but disabled when the player has none.
  return GachaButtonState{.paymentType = GachaPaymentType::Ticket,
                          .iconId = GachaHelper::GetTicketIconId(row.ticket_item_id()),
                          .price = 1,
                          .isInteractable = button.isInteractable && tickets > 0};
}

std::optional<GachaButtonState> GachaButtonDisplay::Lump(const GachaModel& gacha) {
  const pmaster::GachaOption& step = gacha.CurrentOption();
  if (!GachaHelper::HasLump(step)) return {};
  GachaButtonState button{.paymentType = gacha.PaymentType(),
                          .num = step.lump_num(),
                          .price = step.lump_price(),
                          .currentStep = std::min(gacha.GetLumpNextStep(), gacha.MaxStep()),
                          .maxStep = gacha.MaxStep(),
                          .isInteractable = !gacha.IsExpired() && gacha.CanDrawLump()};
  // All steps are done: the button keeps the last price and step, without balloons, badge or
  // offer.
  if (gacha.GetLumpNextStep() > gacha.MaxStep()) return button;
  // Other gachas keep a disabled button when the lump can't be drawn, but the tutorial's button
  // goes away.
  if (gacha.Id() == GachaRepository::TutorialGachaId && !gacha.CanDrawLump()) return {};

  // The balloons are listed in the order they are added: guarantee, remaining limited draws, then
  // the offer.
  AddGuarantee(button, step);
  if (const uint32_t left = gacha.GetLumpLimitedRemainingCount(); left > 0)
    button.balloons.push_back({Rainbow, Term("Gacha/BalloonLimited", left)});
  AddLumpOffer(button, gacha);
  return button;
}

std::optional<GachaButtonState> GachaButtonDisplay::Again(const GachaModel& gacha, GachaDrawMode mode) {
  if (mode == GachaDrawMode::Lump || mode == GachaDrawMode::DailyFreeLump) return Lump(gacha);
  // A step-up gacha can be repeated only as a lump here, so another mode is logged and gives no
  // button.
  if (gacha.Type() == GachaType::Stepup) {
    engine::LogError(engine::Format("Invalid steup gacha type {0}.", engine::EnumName(mode)));
    return {};
  }
  // Modes other than PaidSingle, including a draw paid by an advertisement, are repeated as an
  // ordinary single draw.
  return mode == GachaDrawMode::PaidSingle ? SinglePaid(gacha) : Single(gacha);
}

}  // namespace economy
