/*
 * Composes localized texts from a time span, the player's auto-sell settings and the result of a
 * draw. ResultNotice builds on AutoSellNotice, which gets its rarity lists from ListRarities; an
 * empty string means that there is nothing to tell.
 */
#include "features/economy/gacha/rules/gacha_texts.h"

#include <array>

#include "app/text/localized_format_string.h"
#include "proto/reward.pb.h"
#include "proto/stored_data.pb.h"

namespace economy {
namespace {

using app::Term;

std::string ListRarities(const std::array<uint32_t, 3>& flags) {
  std::string text;
  for (size_t i = 0; i < flags.size(); ++i) {
    if (flags[i] == 0) continue;
    if (!text.empty()) text += Term("Gacha/GachaAutoSellDot");
    // The first flag stands for rarity 1, so the flags 1, 0, 1 name RarityShort1 and RarityShort3
    // with one separator between them.
    text += Term(engine::Format("RarityShort{0}", i + 1));
  }
  return text;
}

}  // namespace

std::optional<GachaRemainingTime> RemainingTimeOf(engine::TimeSpan left) {
  constexpr int kMostDays = 8, kFewestMinutes = 5;
  // Compares whole days, so 8 days and 23 hours still show as 8 days.
  if (left.Days() > kMostDays || left < engine::TimeSpan()) return {};
  // The largest unit that fits wins and smaller ones are dropped: 1 day and 20 hours reads as 1
  // day. Below five minutes the text has no number.
  if (left.Days() >= 1) return {{Term("Gacha/RemainingDays", left.Days()), false}};
  if (left.Hours() >= 1) return {{Term("Gacha/RemainingHours", left.Hours()), false}};
  if (left.Minutes() >= kFewestMinutes) return {{Term("Gacha/RemainingMinutes", left.Minutes()), true}};
  return {{Term("Gacha/RemainingLess"), true}};
}

std::string AutoSellNotice(const puser::Setting& setting) {
  const std::string weapons =
      ListRarities({setting.gacha_auto_sell_weapon_rarity1(), setting.gacha_auto_sell_weapon_rarity2(),
                    setting.gacha_auto_sell_weapon_rarity3()});
  const std::string armor =
      ListRarities({setting.gacha_auto_sell_armor_rarity1(), setting.gacha_auto_sell_armor_rarity2(),
                    setting.gacha_auto_sell_armor_rarity3()});
  if (!weapons.empty() && !armor.empty()) return Term("Gacha/GachaAutoSellFull", weapons, armor);
  if (!weapons.empty()) return Term("Gacha/GachaAutoSellFront", weapons);
  if (!armor.empty()) return Term("Gacha/GachaAutoSellRear", armor);
  return {};
}

std::string ResultNotice(const proto::GachaResult& result, const puser::Setting* setting) {
  // Without settings, only the present box is mentioned.
  const std::string sold = setting ? AutoSellNotice(*setting) : "";
  if (result.present().empty()) return sold;
  const std::string waiting = Term("Gacha/InPresentBox", result.present_size());
  return sold.empty() ? waiting : waiting + "\n" + sold;
}

}  // namespace economy
