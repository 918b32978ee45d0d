/*
 * Checks the currency table for completeness, so that a currency added without its row, texts or
 * balance fields fails here. The first test goes from the enum values to the table, the second
 * from the table's rows to what each of them must provide.
 */
#include "app/currency.h"

#include <gtest/gtest.h>

#include "engine/text/localization.h"
#include "engine/text/names.h"
#include "proto/enum_reward.pb.h"
#include "schema/enumeration.h"

namespace app {
namespace {

using Payment = proto::PaymentType;

TEST(Currencies, EachHasATableRow) {
  const auto& payments = *Payment::Enum_descriptor();
  for (int i = 0; i < payments.value_count(); ++i) {
    const auto& payment = *payments.value(i);
    EXPECT_TRUE(payment.number() == Payment::None || FindCurrency(static_cast<Currency>(payment.number())))
        << payment.full_name() << " has no row in app/currency.cpp";
  }
  // Currency can have members that PaymentType lacks, so its own numbers up to 255 are tried too;
  // the membership check skips the gaps.
  for (uint32_t number = 1; number < 256; ++number) {
    const auto currency = static_cast<Currency>(number);
    if (schema::IsMember<Currency>(number))
      EXPECT_TRUE(FindCurrency(currency)) << engine::EnumName(currency) << " has no row in app/currency.cpp";
  }
}

TEST(Currencies, HaveBalancesAndTexts) {
  const engine::TextsInTest texts(engine::ReadTexts("data/texts/en"));
  for (const CurrencyRow& row : Currencies()) {
    const std::string name = engine::EnumName(row.currency);
    const bool isOrb = row.currency == Currency::RedOrb || row.currency == Currency::BlueOrb;
    // Cash is left out, so the checks for shortage texts, balances and names below don't apply to
    // it.
    const bool isPayment = schema::IsMember<Payment::Enum>(int64_t(row.currency)) && !IsCash(row.currency);
    // The getter and the setter of a balance come as a pair or not at all.
    EXPECT_EQ(row.held == nullptr, row.setHeld == nullptr) << name;
    if (isPayment) EXPECT_NE(row.shortage.ToString(), "") << name << " lacks what is told to who has too little";
    // A balance may be counted for the player or for the guild; one of the two is enough.
    if (isPayment && !isOrb && row.currency != Currency::Item)
      EXPECT_TRUE(row.held || row.heldByGuild) << name << " lacks the field that counts it";
    if (isPayment && row.currency != Currency::Item) EXPECT_NE(CurrencyName(row.currency), "") << name;
    // Rows without a reward category need neither a reward name nor a picture.
    if (row.reward.category == proto::RewardItemCategory::None) continue;
    EXPECT_NE(row.reward.name.ToString(), "") << name;
    EXPECT_NE(row.reward.picture, 0u) << name;
  }
}

}  // namespace
}  // namespace app
