/*
 * Keeps each shared guild mission that the player holds in the same slot while others come and go.
 * SlotsOf picks the missions, a MissionSort object loads the saved slots, Set updates and saves
 * them, and Get then tells where each mission goes. The slots live in the save data as JSON, so
 * each call of SlotsOf reads and writes them again.
 */
#include "features/goals/missions/rules/mission_sort.h"

#include <nlohmann/json.hpp>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/save_data/save_data.h"
#include "engine/log.h"

namespace goals {

using app::AppDateTime;

MissionSort::MissionSort() : updateTime(AppDateTime::ToUnixTime()) {
  const auto text = app::SaveData::Instance().GetData(app::SaveDataKey::MissionSortGuildSharedMission);
  if (!text) return;
  try {
    const auto record = nlohmann::json::parse(*text);
    const auto savedAt = record.at("UpdateTime").get<int64_t>();
    // A record from another week is left unused: the slots stay free and updateTime stays at the
    // present time.
    if (!app::IsSameWeekdate(AppDateTime::FromUnixTime(savedAt), AppDateTime::Now())) return;
    sortList = record.at("SortList").get<decltype(sortList)>();
    updateTime = savedAt;
  } catch (const std::exception& problem) {
    engine::LogWarning(std::string("The record of mission slots is damaged: ") + problem.what());
  }
}

void MissionSort::Set(const std::vector<uint32_t>& ids) {
  // Freeing comes first, so that a new mission can take the slot of one that is gone: slots 7, 8,
  // 9 with the ids 8, 9, 5 become 5, 8, 9.
  std::ranges::replace_if(sortList, [&](uint32_t id) { return std::ranges::count(ids, id) == 0; }, 0u);
  for (const uint32_t id : ids) {
    const int freeSlot = Get(0);
    if (Get(id) < 0 && freeSlot >= 0) sortList[static_cast<size_t>(freeSlot)] = id;
  }
  const nlohmann::ordered_json record = {
      {"Type", static_cast<int>(MissionType::GuildShared)}, {"SortList", sortList}, {"UpdateTime", updateTime}};
  app::SaveData::Instance().SetData(app::SaveDataKey::MissionSortGuildSharedMission, std::optional(record.dump()));
}

int MissionSort::Get(uint32_t id) const {
  const auto found = std::ranges::find(sortList, id);
  return found == sortList.end() ? -1 : static_cast<int>(found - sortList.begin());
}

MissionList MissionSort::SlotsOf(const MissionList& shared) {
  MissionList held;
  std::vector<uint32_t> ids;
  for (const auto& mission : shared) {
    if (!mission->IsOwner() || mission->GetStatus() == MissionStatus::Received) continue;
    held.push_back(mission);
    ids.push_back(mission->GetMasterID());
  }
  MissionSort sort;
  sort.Set(ids);

  MissionList slots(kMaxCount);
  for (const auto& mission : held) {
    // A mission beyond the third finds no slot and is appended, so the result can be longer than
    // kMaxCount.
    const int slot = sort.Get(mission->GetMasterID());
    (slot < 0 ? slots.emplace_back() : slots[static_cast<size_t>(slot)]) = mission;
  }
  return slots;
}

}  // namespace goals
