#include "app/ticker.h"

#include "app/settings/configurations.h"
#include "app/stored_data/contents_queries.h"
#include "engine/io/json.h"
#include "proto/enum_system.pb.h"

namespace app {
namespace {

using proto::TickerID;
using Values = std::vector<engine::FormatValue>;

struct Extra {
  uint32_t equipment_id = 0, rarity = 0, enhancement_value = 0, limit_break = 0, rune_id = 0, rune_level = 0,
           awakening = 0;
};
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Extra, equipment_id, rarity, enhancement_value, limit_break, rune_id,
                                                rune_level, awakening)

struct Item {
  int id = 0;
  std::vector<std::string> view;  // names from the server
  Extra extra;
};
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Item, id, view, extra)

std::string Rarity(uint32_t rarity) { return ToLocalize(proto::Rarity::Enum(rarity), true); }

// One kind of news, with a text for a player in a guild and one for a player without.
struct Kind {
  TickerID::Enum inGuild, alone;
  uint32_t Extra::* subject;
  Values (*rest)(const Extra& extra, const TickerNames& names);
};
const Kind kKinds[] = {
    {TickerID::EnhancementGuildPlayer, TickerID::EnhancementNoGuildPlayer, &Extra::equipment_id,
     [](auto& extra, auto& names) -> Values { return {names.equipment(extra.equipment_id), extra.enhancement_value}; }},
    {TickerID::Enhancement2GuildPlayer, TickerID::Enhancement2NoGuildPlayer, &Extra::equipment_id,
     [](auto& extra, auto& names) -> Values { return {names.equipment(extra.equipment_id), extra.enhancement_value}; }},
    {TickerID::GetRuneGuildPlayer, TickerID::GetRuneNoGuildPlayer, &Extra::rune_id,
     [](auto& extra, auto& names) -> Values {
       return {Rarity(names.runeRarity(extra.rune_id)), names.rune(extra.rune_id)};
     }},
    {TickerID::LimitBreakGuildPlayer, TickerID::LimitBreakNoGuildPlayer, &Extra::equipment_id,
     [](auto& extra, auto& names) -> Values { return {names.equipment(extra.equipment_id), extra.limit_break}; }},
    {TickerID::RuneLvGuildPlayer, TickerID::RuneLvNoGuildPlayer, &Extra::rune_id,
     [](auto& extra, auto& names) -> Values { return {names.rune(extra.rune_id), extra.rune_level}; }},
    {TickerID::RuneLv2GuildPlayer, TickerID::RuneLv2NoGuildPlayer, &Extra::rune_id,
     [](auto& extra, auto& names) -> Values { return {names.rune(extra.rune_id), extra.rune_level}; }},
    {TickerID::GetEquipmentGuildPlayer, TickerID::GetEquipmentNoGuildPlayer, &Extra::equipment_id,
     [](auto& extra, auto& names) -> Values { return {Rarity(extra.rarity), names.equipment(extra.equipment_id)}; }},
    {TickerID::AwakeningGuildPlayer, TickerID::AwakeningNoGuildPlayer, &Extra::equipment_id,
     [](auto& extra, auto& names) -> Values { return {names.equipment(extra.equipment_id), extra.awakening}; }},
};

// The number of names in each kind of arena news: two players, and the guilds of those who are in one.
constexpr size_t kArenaNames[] = {5, 4, 4, 3};

std::optional<Values> Rest(const Item& item, const TickerNames& names) {
  if (TickerID::ArenaGuildPlayerGuildPlayer <= item.id && item.id <= TickerID::ArenaNoGuildPlayerNoGuildPlayer) {
    const bool isWhole = item.view.size() == kArenaNames[item.id - TickerID::ArenaGuildPlayerGuildPlayer];
    return isWhole ? std::optional(Values()) : std::nullopt;
  }
  for (const auto& kind : kKinds) {
    if (item.id != kind.inGuild && item.id != kind.alone) continue;
    const bool isWhole = item.view.size() == (item.id == kind.inGuild ? 2 : 1) && item.extra.*kind.subject != 0;
    return isWhole ? std::optional(kind.rest(item.extra, names)) : std::nullopt;
  }
  return std::nullopt;
}

}  // namespace

bool ShowsTicker() { return IsSwitchedOn(SaveDataKey::ConfigurationsShowFeedTicker); }

std::optional<LocalizedFormatString> ReadTicker(std::string_view text, const TickerNames& names) {
  Item item;
  try {
    item = engine::ParseWithoutNulls(text).get<Item>();
  } catch (const std::exception&) {
    return std::nullopt;
  }
  const auto rest = Rest(item, names);
  if (!rest) return std::nullopt;
  Values values(item.view.begin(), item.view.end());
  values.insert(values.end(), rest->begin(), rest->end());
  return LocalizedFormatString(engine::Format("Ticker_{0}", item.id), values);
}

}  // namespace app
