// A small account for the rules of decks. Owned ids equal master ids, and all pieces are equally strong, but for the
// stronger armour 25.
//
//   weapons 11, 12 (member 1), 13 (member 3), 14 (member 4, a dragon), 15 (member 5)
//   armours 21 (member 1), 22 (member 2), 25 (member 5)
//   accessories 61, 62 and 71; heads 81 (anybody), 82 (member 1 only), 83 (women only); stylish weapons 91 and 92

#pragma once

#include "app/stored_data/job_deck_queries.h"
#include "engine/text/localization.h"
#include "features/character/decks/rules/deck_repository.h"
#include "features/character/decks/rules/editors/deck_edit.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "support/player_data.h"

namespace character {

struct DeckFixture : support::PlayerDataTest {
  static constexpr int kIds[] = {11, 12, 13, 14, 15, 21, 22, 25, 61, 62, 71, 81, 82, 83, 91, 92};

  DeckFixture() {
    UseSameCharacterFlag("0");
    for (const int id : kIds)
      support::Merge(support::AddOwned("equipment", id, engine::Format("equipment_id: {0} rarity: 1 level: 1", id)));
    support::Merge(support::Set("player", "job_id: 1"));
    SetJobLevel(30);
  }

  void UseSameCharacterFlag(const std::string& flag) {
    std::string text = support::Constant("deck_same_character_open_flag", flag) + R"(
      equipment { id: 11 equipment_category: 1 member_id: 1 gender: 2 equipment_character_id: 1 job_id: 1 }
      equipment { id: 12 equipment_category: 1 member_id: 1 gender: 2 equipment_character_id: 1 job_id: 2 }
      equipment { id: 13 equipment_category: 1 member_id: 3 gender: 1 equipment_character_id: 2 bg_rgb: 'ffffff' }
      equipment { id: 14 equipment_category: 1 member_id: 4 equipment_character_id: 2 special_effect_race: 1 }
      equipment { id: 15 equipment_category: 1 member_id: 5 equipment_character_id: 2 }
      equipment { id: 21 equipment_category: 2 member_id: 1 } equipment { id: 22 equipment_category: 2 member_id: 2 }
      equipment { id: 25 equipment_category: 2 member_id: 5 }
      equipment { id: 61 equipment_category: 6 } equipment { id: 62 equipment_category: 6 }
      equipment { id: 71 equipment_category: 7 } equipment { id: 81 equipment_category: 8 }
      equipment { id: 82 equipment_category: 8 member_id: 1 } equipment { id: 83 equipment_category: 8 gender: 2 }
      equipment { id: 91 equipment_category: 10 equipment_character_id: 1 }
      equipment { id: 92 equipment_category: 10 equipment_character_id: 2 }
      equipment_character { id: 1 weapon_type: 1 } equipment_character { id: 2 weapon_type: 2 }
      equipment_passive_skill { equipment_id: 99 } enhancement_rank { rank: 99 }
      job { id: 1 job_lv_group_id: 1 }
      job_lv_group { id: 1 lv: 1 }
      job_lv_group { id: 1 lv: 5 line1_front_slot_num: 1 line2_front_slot_num: 1 }
      job_lv_group { id: 1 lv: 10 line1_front_slot_num: 2 line2_front_slot_num: 1 line3_front_slot_num: 1 }
      job_lv_group { id: 1 lv: 20 line1_front_slot_num: 3 }
      job_lv_group { id: 1 lv: 40 line1_front_slot_num: 5 line2_front_slot_num: 2 })";
    for (const int id : kIds)
      text += engine::Format("equipment_rarity {{ equipment_id: {0} rarity: 1 hp_min: {1} hp_max: {1} }}", id,
                             id == 25 ? 900 : 100);
    const std::pair<std::string, std::string> unlockLevels[] = {{"line1_first", "0"},  {"line1_second", "0"},
                                                                {"line2_first", "10"}, {"line2_second", "0"},
                                                                {"line3_first", "0"},  {"line3_second", "25"}};
    for (const auto& [position, level] : unlockLevels)
      text += support::Constant(position + "_accessory_unlock_level", level);
    text += support::Constant("max_deck_set_index", "8");
    Master(text);
  }

  static void SetJobLevel(int level) {
    support::Merge(support::Add("job", 1, engine::Format("job_id: 1 job_deck_idx: 1 level: {0}", level)));
  }
  static void SetDeck(const std::string& slots) {
    support::Merge(support::AddOwned("job_deck", 1, "job_id: 1 idx: 1 " + slots));
  }

  // The filled slots of what would be sent, the term of a refusal, or "nothing".
  static std::string Outcome(const DeckEdit& edit) {
    const engine::TextsInTest terms;
    if (edit.refusal) return edit.refusal->ToString();
    if (!edit.record) return "nothing";
    auto slots = *edit.record;
    slots.clear_id();
    slots.clear_idx();
    slots.clear_job_id();
    return slots.ShortDebugString();
  }
  static std::string Slots(const std::string& text) {
    if (text.find(':') == std::string::npos) return text;
    return Record<puser::JobDeck>(text).ShortDebugString();
  }

  const items::LightweightEquipmentRepository& Owned() {
    if (!owned) owned.emplace(stored);
    return *owned;
  }
  const DeckRepository& Decks() {
    if (!decks) decks.emplace(stored, Owned());
    return *decks;
  }

 private:
  std::optional<items::LightweightEquipmentRepository> owned;
  std::optional<DeckRepository> decks;
};

}  // namespace character
