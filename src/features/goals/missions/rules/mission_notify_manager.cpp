/*
 * Stores the ids of announced missions as JSON in the save data, with one entry per player and the
 * ids of each list joined by commas. The constructor loads the lists whose term hasn't ended;
 * lookups and additions then work in memory, and nothing is written until Save() is called. One
 * time stamp per player covers all lists, and each list's own term decides whether it is still
 * valid.
 */
#include "features/goals/missions/rules/mission_notify_manager.h"

#include <nlohmann/json.hpp>
#include <sstream>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/save_data/save_data.h"
#include "engine/log.h"
#include "features/goals/missions/rules/mission_progress.h"

namespace goals {
namespace {

using NotifyJson = nlohmann::ordered_json;

// Loading and saving both run through this table. Types that aren't in it are never reported as
// notified, and adding them has no effect. The member names are keys in the stored JSON, so
// renaming one loses the list that players have saved.
constexpr struct NotifiedList {
  MissionType type;
  const char* member;
  MissionTermType keptFor;
} kNotifiedLists[] = {
    {MissionType::Daily, "DailyNotifiedList", MissionTermType::Day},
    {MissionType::GuildPersonal, "GuildPersonalNotifiedList", MissionTermType::Day},
    {MissionType::GuildShared, "GuildSharedNotifiedList", MissionTermType::Weekly},
    {MissionType::Important, "ImportantNotifiedList", MissionTermType::Default},
    {MissionType::SeasonDaily, "SeasonPassDailyNotifiedList", MissionTermType::Day},
    {MissionType::SeasonWeekly, "SeasonPassWeeklyNotifiedList", MissionTermType::Weekly},
};

// A record for each player of this device.
NotifyJson LoadNotifyEntries() {
  const auto text = app::SaveData::Instance().GetData(app::SaveDataKey::MissionNotifyManager);
  auto record = NotifyJson::parse(text.value_or(""), nullptr, false);
  // With exceptions switched off, unreadable text gives a discarded value that is no object. This
  // check must come first, since indexing such a value by key would throw.
  const bool isValid = record.is_object() && record["NotifyListManager"].is_array();
  return isValid ? record["NotifyListManager"] : NotifyJson::array();
}

// Appends an empty object if the player has no entry yet. The reference points into `entries` and
// is valid only as long as the array isn't extended.
NotifyJson& EntryOfPlayer(NotifyJson& entries, uint64_t playerId) {
  for (auto& entry : entries) {
    if (entry.contains("PlayerID") && entry["PlayerID"] == playerId) return entry;
  }
  return entries.emplace_back(NotifyJson::object());
}

bool IsStillKept(MissionTermType term, engine::DateTime savedAt) {
  const auto now = app::AppDateTime::Now();
  if (term == MissionTermType::Day) return app::IsSameAppdate(savedAt, now);
  return term == MissionTermType::Default || app::IsSameWeekdate(savedAt, now);
}

// ignore() skips the one character after each number, so "12,7" gives 12 and 7. Reading ends at
// the first text that isn't a number.
std::vector<uint32_t> SplitIds(const std::string& text) {
  std::vector<uint32_t> ids;
  std::istringstream stream(text);
  for (uint32_t id = 0; stream >> id; stream.ignore()) ids.push_back(id);
  return ids;
}

std::string JoinIds(const std::vector<uint32_t>& ids) {
  std::string text;
  for (const uint32_t id : ids) text += (text.empty() ? "" : ",") + std::to_string(id);
  return text;
}

}  // namespace

MissionNotifyManager::MissionNotifyManager(uint64_t playerId) : playerId(playerId) {
  auto entries = LoadNotifyEntries();
  const auto& entry = EntryOfPlayer(entries, playerId);
  // All lists must exist before anything can throw, because Save() reads them with at().
  for (const auto& list : kNotifiedLists) notified[list.type] = {};
  try {
    // value() falls back to the default for a missing key but throws if the type is wrong. Lists
    // that were read before the exception are kept.
    const auto savedAt = app::AppDateTime::FromUnixTime(entry.value("LastNotifiedTime", int64_t{0}));
    importantGroupId = entry.value("ImportantMissionGroupId", 0u);
    for (const auto& list : kNotifiedLists) {
      if (IsStillKept(list.keptFor, savedAt)) notified[list.type] = SplitIds(entry.value(list.member, ""));
    }
  } catch (const std::exception& problem) {
    engine::LogWarning(std::string("The record of mission notices is damaged: ") + problem.what());
  }
}

bool MissionNotifyManager::IsNotified(MissionType type, uint32_t id) const {
  return notified.contains(type) && std::ranges::count(notified.at(type), id) > 0;
}

void MissionNotifyManager::AddNotifiedMission(MissionType type, uint32_t id, uint32_t groupId) {
  if (!notified.contains(type)) return;
  // exchange() stores the new group and returns the old one: if group 4 was stored and a mission
  // of group 5 arrives, the list is emptied before the id is added. Other types ignore `groupId`.
  if (type == MissionType::Important && std::exchange(importantGroupId, groupId) != groupId) notified[type].clear();
  notified[type].push_back(id);
}

void MissionNotifyManager::Save() const {
  // Reads the save data again, so that entries other players have written since the constructor
  // ran aren't overwritten.
  auto entries = LoadNotifyEntries();
  auto& entry = EntryOfPlayer(entries, playerId);
  entry["PlayerID"] = playerId;
  for (const auto& list : kNotifiedLists) entry[list.member] = JoinIds(notified.at(list.type));
  entry["LastNotifiedTime"] = app::AppDateTime::ToUnixTime();
  entry["ImportantMissionGroupId"] = importantGroupId;
  const NotifyJson record = {{"NotifyListManager", entries}};
  app::SaveData::Instance().SetData(app::SaveDataKey::MissionNotifyManager, std::optional(record.dump()));
}

}  // namespace goals
