// A small game for stat tests. Player 7 plays job 1 at level 1 (Hp 100) with deck 1, whose slots a test fills.

#pragma once

#include <gmock/gmock.h>

#include <optional>

#include "app/app_test.h"
#include "engine/text/format.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "proto/stored_data.pb.h"
#include "support/master.h"

namespace character {

// Holds the master tables and the stored data that the stat rules read. A test usually calls
// LogIn, adds pieces with Own, names their ids in SetDeck and reads the result with Total. The
// writing helpers all end in Merge, so the stored context changes by deltas.
class StatsTest : public app::AppTest {
 protected:
  StatsTest() { Load(""); }

  // The common tables with further rows.
  void Load(const std::string& rows) {
    tables.reset();
    // The text holds the common rows plus those of this call, not those of an earlier one. Numbers
    // are chosen for easy sums: job 1 goes from 100 to 590 Hp over the 49 steps from level 1 to
    // 50, which is 10 a step, while job 2 has 2000 at both ends.
    tables.emplace(Constant("sub_equipment_effect_rate", "0.5") + Constant("equipment_enhancement_bonus_m", "10") +
                   Constant("equipment_enhancement_bonus_n", "2") + R"(
      job { id: 1 job_lv_group_id: 1 }
      job_parameter { job_id: 1 min_lv: 1 max_lv: 50 hp_min: 100 hp_max: 590 }
      job_parameter { job_id: 2 min_lv: 1 max_lv: 50 hp_min: 2000 hp_max: 2000 }
      equipment { id: 10 equipment_category: 1 job_id: 1 special_effect_race: 3 equipment_awakening_id: 4 }
      equipment { id: 20 equipment_category: 2 job_id: 2 special_effect_race: 5 }
      equipment { id: 30 equipment_category: 3 special_effect_race: 6 }
      equipment_rarity { equipment_id: 10 phy_atk_min: 100 phy_atk_max: 390 fire_min: 0.25 fire_max: 0.25
                         special_effect_race_min: 0.5 special_effect_race_max: 0.5 }
      equipment_rarity { equipment_id: 20 hp_min: 200 hp_max: 200 }
      equipment_rarity { equipment_id: 30 }
      enhancement_rank { equipment_category: 1 rank: 1 growth_rate: 0.5 }
      enhancement_bonus { enhancement_value: 9 bonus_value: 1 }
      enhancement_bonus { enhancement_value: 10 bonus_value: 0.25 }
      equipment_awakening { id: 4 lv: 1 attack: 7 }
      equipment_passive_skill { equipment_id: 99 }
      special_effect_race_bonus { special_effect_race: 3 equipment_count: 2 passive_skill_id_1: 3 }
      achievement_rank { id: 99 }
      target_param { id: 66 op_type: 2 }
      passive_skill { id: 1 type: 1 target_param: 2 op_type: 1 op_value: 100 }
      passive_skill { id: 2 type: 1 target_param: 2 op_type: 2 op_value: 0.5 }
      passive_skill { id: 3 type: 2 target_param: 12 op_type: 1 op_value: 5 }
      target_param_option { id: 11 passive_skill_id: 1 }
      target_param_option { id: 12 passive_skill_id: 2 }
    )" + rows);
  }

  void Merge(const std::string& delta) {
    stored.Merge(std::make_shared<const proto::StoredData>(Record<proto::StoredData>(delta)));
  }
  // Adds or replaces one record of a stored table.
  void Put(const std::string& table, uint64_t key, const std::string& record) {
    // Doubled braces come out as single ones: table "job" with key 1 gives "job { add { key: 1
    // value { ... } } }".
    Merge(engine::Format("{0} {{ add {{ key: {1} value {{ {2} }} }} }}", table, key, record));
  }
  void Own(uint64_t id, uint32_t equipmentId, const std::string& fields = "") {
    Put("equipment", id, engine::Format("id: {0} equipment_id: {1} level: 1 {2}", id, equipmentId, fields));
  }
  // Since Put replaces the whole record, slots of an earlier call have to be named again to stay
  // filled.
  void SetDeck(const std::string& slots) { Put("job_deck", 1, "id: 1 job_id: 1 idx: 1 " + slots); }
  void LogIn(const std::string& slots = "") {
    Merge("player { id: 7 job_id: 1 }");
    // The deck index here has to match the idx that SetDeck writes, or the job would point at no
    // deck.
    Put("job", 1, "player_id: 7 job_id: 1 level: 1 job_deck_idx: 1");
    SetDeck(slots);
  }
  // Asks the factory again on each call, so a test can compare totals around a change.
  static double Total(Parameter kind) { return ParameterFactory::CreateByTotal()->Parameter().Get(kind); }

  app::StoredContext& stored = app::StoredContext::Instance();

 private:
  static std::string Constant(const std::string& key, const std::string& value) {
    // Read as hexadecimal Unix seconds, like the achievement dates in assignment_test.cpp, the
    // period runs from 1970 to 2097 and covers the time of a test run. Key and value stand in
    // single quotes and so can't contain one.
    return "constant { key: '" + key + "' value: '" + value + "' open_date: '1' close_date: 'F0000000' }";
  }

  // Optional because Load builds it, and may do so again within one test.
  std::optional<support::MasterInTest> tables;
};

}  // namespace character
