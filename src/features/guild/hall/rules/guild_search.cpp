/*
 * Keeps the guild search's choices between sessions and prepares the guilds for display. Load and
 * Save mirror each other through the save data, with the two advanced filters packed into one JSON
 * text. Sort orders a list by the chosen key, and ListedGuilds removes the guilds that don't
 * belong on a tab. Neither of these applies isFreeOnly, playStyle or recruitmentTarget.
 */
#include "features/guild/hall/rules/guild_search.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "engine/log.h"

namespace guild {
namespace {

using app::SaveDataKey;
using SortKey = GuildSearchSettings::SortKey;

// Tells whether `a` comes before `b` in descending order.
bool IsGreater(SortKey key, const proto::GuildForList& a, const proto::GuildForList& b) {
  // Equal values must give false, as the sort needs a strict order. The default therefore treats
  // all guilds as equal, and the stable sort leaves them in place.
  switch (key) {
    case SortKey::GuildLv:
      return a.lv() > b.lv();
    case SortKey::TotalCombatPower:
      return a.power() > b.power();
    case SortKey::MemberNum:
      return a.member_count() > b.member_count();
    case SortKey::CreateDate:
      return app::AppDateTime::TryParseDateTime(a.created_at()) > app::AppDateTime::TryParseDateTime(b.created_at());
    default:
      return false;
  }
}

void ReadFilters(const std::string& text, GuildSearchSettings& settings) {
  // With exceptions switched off, broken text gives a discarded value instead of a throw. The
  // first at() then throws on it, so broken text and missing keys end in the same warning.
  const auto filters = nlohmann::json::parse(text, nullptr, false);
  try {
    // Assigned one after the other: if only the second key is missing, the play style is still
    // taken over.
    settings.playStyle = filters.at("PlayStyle");
    settings.recruitmentTarget = filters.at("RecruitmentTarget");
  } catch (const nlohmann::json::exception& problem) {
    engine::LogWarning(std::string("The saved filters of the guild search can't be read: ") + problem.what());
  }
}

}  // namespace

GuildSearchSettings GuildSearchSettings::Load() {
  const auto& saved = app::SaveData::Instance();
  // Without saved data, the search starts with the highest guild level first and free guilds only.
  GuildSearchSettings settings{.sortKey = saved.GetData(SaveDataKey::GuildSearchSortKey, SortKey::GuildLv),
                               .isAscending = saved.GetData(SaveDataKey::GuildSearchSortOrder, 0) != 0,
                               .isFreeOnly = saved.GetData(SaveDataKey::GuildSearchFreeOnly, true)};
  if (const auto filters = saved.GetData(SaveDataKey::GuildSearchAdvanced); filters && !filters->empty())
    ReadFilters(*filters, settings);
  return settings;
}

void GuildSearchSettings::Save() const {
  auto& saved = app::SaveData::Instance();
  saved.SetData(SaveDataKey::GuildSearchSortKey, sortKey);
  saved.SetData(SaveDataKey::GuildSearchSortOrder, isAscending ? 1 : 0);
  saved.SetData(SaveDataKey::GuildSearchFreeOnly, isFreeOnly);
  // The key names must match those in ReadFilters, or the next Load falls back to 0 for both
  // filters.
  const nlohmann::json filters{{"PlayStyle", playStyle}, {"RecruitmentTarget", recruitmentTarget}};
  saved.SetData(SaveDataKey::GuildSearchAdvanced, std::optional(filters.dump()));
}

void GuildSearchSettings::Sort(GuildList& guilds) const {
  std::ranges::stable_sort(guilds, [this](const auto& a, const auto& b) {
    // Ascending order swaps the arguments rather than negating the result: a negated comparison
    // would be true both ways for equal guilds, which a sort doesn't allow.
    return isAscending ? IsGreater(sortKey, b, a) : IsGreater(sortKey, a, b);
  });
}

GuildList ListedGuilds(Category category, GuildList guilds, uint64_t ownGuildId) {
  // The list is a copy of the caller's, so erasing here doesn't change the original. Invited and
  // requested guilds are dropped from the recommendations only.
  std::erase_if(guilds, [&](const proto::GuildForList& guild) {
    const bool hasOwnTab = guild.is_invited() != 0 || guild.is_join_requesting() != 0;
    return guild.guild_id() == ownGuildId || (category == Category::Recommended && hasOwnTab);
  });
  return guilds;
}

}  // namespace guild
