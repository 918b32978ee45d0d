/*
 * Works out which draws of one gacha are open and what the next one costs, from its master rows
 * and a copy of the player's history. The constructor gathers the options in step order and the
 * pickups; later answers are derived on demand, with the time passed in where days matter.
 * GetLumpNextStep chooses the step, CurrentOption turns it into a row, and the lump checks, the
 * lump price and the exchange candidates read that row. SingleOffer and LumpOffer only choose mode
 * and price, so whether the draw is open has to be asked separately.
 */
#include "features/economy/gacha/rules/gacha_model.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/economy/gacha/rules/gacha_badge.h"
#include "features/economy/gacha/rules/gacha_helper.h"
#include "features/economy/gacha/rules/gacha_repository.h"
#include "schema/each_row.h"

namespace economy {
namespace {

// Capping `used` first keeps the unsigned subtraction from wrapping: 7 used of 5 gives 0.
// LumpOffer also uses it to take a discount off a price.
uint32_t CalcRemainingCount(uint32_t used, uint32_t max) { return max - std::min(used, max); }

}  // namespace

GachaModel::GachaModel(const pmaster::Gacha& row, puser::GachaHistory history)
    : row(&row),
      options(
          master::SortedBy<&pmaster::GachaOption::step>(master::AllWith<&pmaster::GachaOption::id>(row.option_id()))),
      pickups(GachaRepository::FindPickups(row.id())),
      history(std::move(history)) {
  // With at least one option, MaxStep() is never 0, so the modulo in GetLumpNextStep and the last
  // row in CurrentOption exist.
  if (options.empty()) throw engine::ArgumentError("Gacha options is empty.", "options");
}

// A gacha whose advertisement slot is unknown only lacks the draw for a video.
Advertisement GachaModel::GetAdvertisement() const {
  try {
    return AdvertisementRepository::Create(row->advertising_id());
  } catch (const engine::ArgumentError&) {
    schema::LogLeftOut(&*row);
    return Advertisement::None();
  }
}

bool GachaModel::IsExpired(DateTime now) const {
  return !app::AppDateTime::IsInRange(now, row->start_date(), row->end_date());
}

uint32_t GachaModel::GetLumpNextStep() const {
  if (Type() == GachaType::Normal) return 1;
  // With 5 steps and 5 done, a looping gacha gives 5 % 5 + 1 = 1; one that doesn't loop gives 6,
  // which CanDrawLump takes as used up.
  return (row->loop_step() != 0 ? history.step() % MaxStep() : history.step()) + 1;
}

const pmaster::GachaOption& GachaModel::GetOptionByStep(uint32_t step) const {
  if (step == 0) throw engine::ArgumentError("Invalid step.", "step");
  if (step > MaxStep())
    throw engine::ArgumentError(engine::Format("Option index out of range {0}/{1}.", step - 1, MaxStep()), "step");
  return *options[step - 1];
}

const pmaster::GachaOption& GachaModel::CurrentOption() const {
  // A used-up gacha still needs a row for its price and pool, so step 6 of 5 becomes 5 here
  // instead of throwing.
  return GetOptionByStep(std::min(GetLumpNextStep(), MaxStep()));
}

bool GachaModel::CanDraw(DateTime now) const {
  // A single price or a ticket item is enough at any time; what the player owns isn't looked at.
  return row->single_price() != 0 || row->ticket_item_id() != 0 || CanDrawSinglePaid(now) || CanDrawLump(now);
}

// The qualifier is needed because the member hides the free function of the same name.
bool GachaModel::CanDrawFree(DateTime now) const { return economy::CanDrawFree(*row, history, now); }

bool GachaModel::CanDrawSinglePaid(DateTime now) const {
  return row->single_paid_price() != 0 && GachaHelper::CanDrawDate(history.single_paid_date(), now);
}

bool GachaModel::CanDrawSingleFree(DateTime now) const {
  return master::IsSingle(DailyFree()) && GachaHelper::CanDrawDate(history.free_daily_single_date(), now);
}

bool GachaModel::CanDrawLumpFree(DateTime now) const {
  return master::IsLump(DailyFree()) && GachaHelper::CanDrawDate(history.free_daily_lump_date(), now);
}

bool GachaModel::CanDrawLump(DateTime now) const {
  // The step is compared before CurrentOption is used, since that would return the last row for a
  // used-up gacha.
  if (GetLumpNextStep() > MaxStep() || !GachaHelper::HasLump(CurrentOption())) return false;
  // A limit of 0 means unlimited and is tested first, because the remaining count is 0 in that
  // case, too.
  return row->lump_limit_count() == 0 || GetLumpLimitedRemainingCount(now) > 0;
}

uint32_t GachaModel::GetSingleFreeRemainingCount() const {
  return CalcRemainingCount(history.single_count(), row->single_free());
}

uint32_t GachaModel::GetLumpFreeRemainingCount() const {
  return CalcRemainingCount(history.lump_count(), row->lump_free());
}

uint32_t GachaModel::GetLumpLimitedRemainingCount(DateTime now) const {
  const auto last = app::AppDateTime::TryParseDateTime(history.lump_date()).value_or(DateTime());
  // After a reset the stored count belongs to an earlier period and is ignored. With a daily limit
  // of 3 and 3 draws yesterday, 3 remain today; with 3 draws today, none do.
  if (GachaHelper::CanReset(row->limit_reset(), last, now)) return row->lump_limit_count();
  return CalcRemainingCount(history.lump_limit_count(), row->lump_limit_count());
}

GachaOffer GachaModel::SingleOffer(DateTime now) const {
  if (CanDrawSingleFree(now)) return {GachaDrawMode::DailyFreeSingle, 0};
  return {GachaDrawMode::Single, GetSingleFreeRemainingCount() > 0 ? 0 : row->single_price()};
}

GachaOffer GachaModel::LumpOffer(DateTime now) const {
  if (CanDrawLumpFree(now)) return {GachaDrawMode::DailyFreeLump, 0};
  if (GetLumpFreeRemainingCount() > 0) return {GachaDrawMode::Lump, 0};
  // Reached only when `lump_free` is 0 or used up. As IsFirstLump needs a lump count of 0, the
  // discount applies only to gachas without counted free lumps. A discount of 500 on 3000 gives
  // 2500, and one above the price gives 0.
  const uint32_t discount = IsFirstLump() ? row->lump_first_discount() : 0;
  return {GachaDrawMode::Lump, CalcRemainingCount(discount, CurrentOption().lump_price())};
}

bool GachaModel::HasLumpBonus() const { return std::ranges::any_of(options, &pmaster::GachaOption::lump_bonus_reward); }

bool GachaModel::HasPickupBonus() const { return std::ranges::any_of(pickups, &pmaster::GachaPickup::reward_group_id); }

uint32_t GachaModel::PointsPerDraw() const {
  const auto exchange = master::FirstWith<&pmaster::GachaExchange::id>(row->gacha_exchange_id());
  // HasExchange keeps a gacha without an exchange at 0 points, even if a row with id 0 existed.
  return HasExchange() && exchange ? exchange->exchange_add_point() : 0;
}

master::List<pmaster::GachaPool> GachaModel::ExchangeCandidates() const {
  return master::Where(GachaRepository::FindPools(CurrentOption().gacha_pool_id()),
                       [](const pmaster::GachaPool& pool) { return pool.exchange_point() != 0; });
}

bool GachaModel::HasShowDialogExChangePoint() const {
  // Candidates have a nonzero cost, so a player without points never gets true.
  return std::ranges::any_of(ExchangeCandidates(),
                             [this](const auto* pool) { return pool->exchange_point() <= GetOwnedPoint(); });
}

}  // namespace economy
