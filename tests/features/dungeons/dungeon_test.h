// For tests of dungeon rules: a clock that is set by hand, and rows that are always in period.

#pragma once

#include <gmock/gmock.h>

#include "app/clock/app_date_time.h"
#include "support/player_data.h"

namespace dungeons {

inline const std::string kAlways = " open_date: '1' close_date: '7fffffff' ";

// 1 January 2024 is a Monday.
inline engine::DateTime January(int day, int hour, int minute = 0, int second = 0) {
  return {2024, 1, day, hour, minute, second};
}

inline std::string Hex(engine::DateTime time) { return "'" + app::AppDateTime::GetUtcHexText(time) + "'"; }

class DungeonTest : public support::PlayerDataTest {
 protected:
  DungeonTest() {
    SetNow(January(1, 12));
    Tables("");
    LoadSaveData();
    SetNow(January(1, 12));
  }

  // A row that is always in its period.
  static std::string Row(const std::string& table, const std::string& fields) {
    return " " + table + " { " + fields + kAlways + "} ";
  }

  static void SetNow(engine::DateTime now) { app::AppDateTime::SyncServerTime(now); }
  void Tables(const std::string& rows) {
    // A table without rows counts as missing.
    Master(rows + support::Constant("daily_reset_time", "04:00:00") + R"(
      vip { rank: 99 } event { id: 999 } event_contents_group { id: 999 } functional_unlock { id: 999 }
      contents_resource { id: 999 } stage_sequence { id: 999 } reward_group { id: 999 } ancient_tower_config { }
      reward_config { reward_group_id: 1 })");
  }

  // Sets the record of tries that has this key.
  static void Used(uint32_t key, const std::string& record, engine::DateTime at = January(1, 11)) {
    support::Merge(support::Add("contents_condition", key, record + " last_update_at: " + Hex(at)));
  }
};

}  // namespace dungeons
