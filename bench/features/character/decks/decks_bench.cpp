// An account with 5,000 pieces and 48 full decks: the recommended deck, and where each piece is worn.

#include <benchmark/benchmark.h>

#include <random>

#include "features/character/decks/rules/deck_equipment_state.h"
#include "features/character/decks/rules/deck_repository.h"
#include "features/character/decks/rules/editors/main_deck_editor.h"
#include "features/character/decks/rules/editors/sub_deck_editor.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "support/player_data.h"

namespace character {
namespace {

constexpr uint32_t kPieces = 5000, kEquipmentRows = 400, kDecks = 48;

class LargeAccount {
 public:
  LargeAccount() : tables(Tables()) {
    std::mt19937 random(1);
    const auto delta = std::make_shared<proto::StoredData>();
    for (uint64_t id = 1; id <= kPieces; ++id) {
      auto& piece = (*delta->mutable_equipment()->mutable_list())[id];
      piece.set_id(id);
      piece.set_equipment_id(1 + random() % kEquipmentRows);
      piece.set_rarity(1);
      piece.set_level(1 + random() % 50);
    }
    for (uint32_t index = 1; index <= kDecks; ++index) {
      auto& deck = (*delta->mutable_job_deck()->mutable_list())[index];
      deck.set_job_id(1);
      deck.set_idx(index);
      ForEachSubSlot([&](int line, DeckCategory category, int slot) {
        DeckField::Sub(line, category, slot).Set(deck, 1 + random() % kPieces);
      });
    }
    delta->set_generation(1);
    stored.Merge(app::StoredContext::Delta(delta));
    support::Merge(support::Set("player", "job_id: 1") + support::Add("job", 1, "job_id: 1 job_deck_idx: 1 level: 21"));
  }
  ~LargeAccount() { app::Hanger::ResetProcessState(); }

  engine::FrameLoop loop;
  const support::MasterInTest tables;
  app::StoredContext& stored = app::StoredContext::Instance();

 private:
  static std::string Tables() {
    std::string text =
        "job { id: 1 job_lv_group_id: 1 } equipment_passive_skill { equipment_id: 0 } enhancement_rank { rank: 99 }" +
        support::Constant("deck_same_character_open_flag", "0");
    for (const std::string line : {"line1", "line2", "line3"}) {
      text += support::Constant(line + "_first_accessory_unlock_level", "1") +
              support::Constant(line + "_second_accessory_unlock_level", "1");
    }
    for (int level = 1; level <= DeckConstants::SubSlotNum; ++level) {
      text += engine::Format("job_lv_group {{ id: 1 lv: {0} ", level);
      for (const char* category : {"front", "rear", "accessory1", "accessory2"})
        text +=
            engine::Format("line1_{0}_slot_num: {1} line2_{0}_slot_num: {1} line3_{0}_slot_num: {1} ", category, level);
      text += "}";
    }
    for (uint32_t id = 1; id <= kEquipmentRows; ++id) {
      text += engine::Format(
          "equipment {{ id: {0} equipment_category: {1} member_id: {2} special_effect_race: {3} }}"
          "equipment_rarity {{ equipment_id: {0} rarity: 1 hp_min: {0} hp_max: 1000 }}",
          id, int(DeckConstants::EquipmentCategories[id % 4]), id % 41, id % 3);
    }
    return text;
  }
};

// Should take under 10 ms. Each piece keeps its power once it is known; the argument 1 includes computing all of them.
void RecommendMainDeck(benchmark::State& state) {
  const LargeAccount account;
  std::optional<items::LightweightEquipmentRepository> owned(account.stored);
  for (const auto& piece : owned->GetEquipments()) piece->Power();
  for (auto _ : state) {
    if (state.range(0)) owned.emplace(account.stored);
    benchmark::DoNotOptimize(MainDeckEditor(DeckRepository(account.stored, *owned)).Recommend({proto::Race::Beast}));
  }
}
BENCHMARK(RecommendMainDeck)->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

void RecommendSubDeck(benchmark::State& state) {
  const LargeAccount account;
  const items::LightweightEquipmentRepository owned(account.stored);
  const DeckRepository decks(account.stored, owned);
  for (const auto& piece : owned.GetEquipments()) piece->Power();
  for (auto _ : state) benchmark::DoNotOptimize(SubDeckEditor(decks).Recommend());
}
BENCHMARK(RecommendSubDeck)->Unit(benchmark::kMillisecond);

// Builds the index and asks it for every piece.
void WhereEachPieceIsWorn(benchmark::State& state) {
  const LargeAccount account;
  for (auto _ : state) {
    const DeckEquipmentStateProvider worn(account.stored);
    for (uint64_t id = 1; id <= kPieces; ++id) benchmark::DoNotOptimize(worn.GetEquipmentState(id));
  }
}
BENCHMARK(WhereEachPieceIsWorn)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace character
