// A large account: sorting its equipment, and following a small delta.

#include <benchmark/benchmark.h>

#include <random>

#include "features/character/decks/rules/deck_equipment_state.h"
#include "features/items/equipment/rules/equipment_sort.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "pmaster/equipment.pb.h"
#include "support/player_data.h"

namespace items {
namespace {

constexpr uint32_t kMasterRows = 300;

class Account {
 public:
  explicit Account(uint64_t pieces) : tables(Tables()) {
    std::mt19937 random(1);
    const auto delta = std::make_shared<proto::StoredData>();
    for (uint64_t id = 1; id <= pieces; ++id) {
      auto& piece = (*delta->mutable_equipment()->mutable_list())[id];
      piece.set_id(id);
      piece.set_equipment_id(1 + random() % kMasterRows);
      piece.set_rarity(1 + random() % 6);
      piece.set_level(1 + random() % 50);
      piece.set_is_protected(random() % 4 == 0);
    }
    Merge(delta);
    using namespace support;
    support::Merge(Set("player", "job_id: 1") + Add("job", 1, "job_id: 1 job_deck_idx: 1") +
                   AddOwned("job_deck", 1, "job_id: 1 idx: 1 line1_main_front: 7 line1_sub1_front: 9"));
  }
  ~Account() { app::Hanger::ResetProcessState(); }

  void Merge(const std::shared_ptr<proto::StoredData>& delta) {
    delta->set_generation(stored.Generation() + 1);
    stored.Merge(app::StoredContext::Delta(delta));
  }

  engine::FrameLoop loop;
  const support::MasterInTest tables;
  app::StoredContext& stored = app::StoredContext::Instance();

 private:
  static std::string Tables() {
    std::string text = support::Constant("rune_stack_limit", "99");
    for (uint32_t id = 1; id <= kMasterRows; ++id) {
      text += engine::Format("equipment {{ id: {0} equipment_category: 1 member_id: {1} bg_rgb: '{2}' }}", id, id % 40,
                             id % 3 == 0 ? "000000" : "FFFFFF");
    }
    return text;
  }
};

bool IsNewPiece(const LightweightEquipment& piece) { return piece.Id() % 50 == 0; }

// Kind has the longest chain: ten keys. Should take at most twice as long as SortReadyKeys.
void SortByKind(benchmark::State& state) {
  const Account account(5000);
  const LightweightEquipmentRepository owned(account.stored);
  const character::DeckEquipmentStateProvider worn(account.stored);
  const auto list = owned.GetEquipments();
  for (auto _ : state) {
    benchmark::DoNotOptimize(EquipmentSort::Sort(list, proto::EquipmentGroupCategory::Weapon,
                                                 {SortOrder::Descending, SortCondition::Kind}, worn, IsNewPiece));
  }
}
BENCHMARK(SortByKind)->Unit(benchmark::kMicrosecond);

void SortReadyKeys(benchmark::State& state) {
  const Account account(5000);
  std::vector<std::array<uint64_t, 10>> keys;
  for (const auto& piece : LightweightEquipmentRepository(account.stored).GetEquipments()) {
    const auto& row = piece->Master();
    const auto& user = piece->User();
    keys.push_back({row.member_id(), row.bg_rgb() == "000000", row.equipment_category(), IsNewPiece(*piece),
                    user.id() == 7, user.id() == 9, row.id(), user.is_protected(), user.rarity(), user.level()});
  }
  for (auto _ : state) {
    auto sorted = keys;
    std::stable_sort(sorted.begin(), sorted.end(), std::greater());
    benchmark::DoNotOptimize(sorted);
  }
}
BENCHMARK(SortReadyKeys)->Unit(benchmark::kMicrosecond);

// Ten pieces come and go again. The time should hardly depend on the size of the account.
void CountTenPieces(benchmark::State& state) {
  const uint64_t pieces = state.range(0);
  Account account(pieces);
  const LightweightInventory inventory(account.stored);
  const auto gain = std::make_shared<proto::StoredData>();
  const auto loss = std::make_shared<proto::StoredData>();
  for (uint64_t id = pieces + 1; id <= pieces + 10; ++id) {
    auto& piece = (*gain->mutable_equipment()->mutable_add())[id];
    piece.set_id(id);
    piece.set_equipment_id(1);
    loss->mutable_equipment()->add_del(id);
  }
  for (auto _ : state) {
    account.Merge(gain);
    account.Merge(loss);
    benchmark::DoNotOptimize(inventory.Character().Used());
  }
}
BENCHMARK(CountTenPieces)->Arg(50)->Arg(5000)->Unit(benchmark::kMicrosecond);

}  // namespace

}  // namespace items
