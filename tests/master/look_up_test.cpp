#include "master/look_up.h"

#include <gmock/gmock.h>

#include "app/singleton.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/stage.pb.h"
#include "support/master.h"

namespace master {
namespace {

using pmaster::Item;
using pmaster::WaveMonster;
using testing::ElementsAre;
using testing::IsEmpty;

template <auto Field>
std::vector<uint32_t> All(Rows<RowOf<Field>> rows) {
  std::vector<uint32_t> values;
  for (const auto* row : rows) values.push_back((row->*Field)());
  return values;
}

TEST(LookUp, FindsRowsInTheOrderOfTheTable) {
  const support::MasterInTest master(R"(
    wave_monster { wave_id: 2 sub_id: 1 seq_id: 9 }
    wave_monster { wave_id: 1 sub_id: 2 seq_id: 8 }
    wave_monster { wave_id: 2 sub_id: 1 seq_id: 3 }
    wave_monster { wave_id: 2 sub_id: 3 seq_id: 5 })");
  EXPECT_THAT(All<&WaveMonster::seq_id>(AllWith<&WaveMonster::wave_id>(2)), ElementsAre(9, 3, 5));
  EXPECT_THAT(All<&WaveMonster::seq_id>(AllWith<&WaveMonster::wave_id, &WaveMonster::sub_id>(2, 1)), ElementsAre(9, 3));
  EXPECT_THAT((AllWith<&WaveMonster::wave_id, &WaveMonster::sub_id>(1, 1)), IsEmpty());
  EXPECT_THAT(All<&WaveMonster::seq_id>(SortedBy<&WaveMonster::seq_id>(AllWith<&WaveMonster::wave_id>(2))),
              ElementsAre(3, 5, 9));
  EXPECT_EQ(FirstWith<&WaveMonster::wave_id>(2)->seq_id(), 9);
  EXPECT_EQ(FirstWith<&WaveMonster::wave_id>(3), nullptr);
}

TEST(LookUp, FirstRowWinsForADuplicateKey) {
  const support::MasterInTest master("item { id: 1 } item { id: 7 type: 3 } item { id: 7 type: 4 }");
  const engine::LogCapture log;
  EXPECT_EQ(Find<Item>(1)->id(), 1);
  EXPECT_EQ(Find<Item>(9), nullptr);
  EXPECT_THAT(log.Entries(), IsEmpty());
  EXPECT_EQ(Find<Item>(7)->type(), 3);
  EXPECT_EQ(Find<Item>(7)->type(), 3);
  EXPECT_EQ(log.Entries().size(), 1);
  EXPECT_TRUE(log.Contains("Master `Item` has several rows with the key 7."));
}

TEST(MasterData, EmptyTableThrows) {
  const support::MasterInTest master("item { id: 1 } wave { id: 2 }");
  EXPECT_EQ(MasterRepository::Get<Item>().front()->id(), 1);
  for (int time = 0; time < 2; ++time) {
    try {
      AllWith<&pmaster::Stage::id>(1);
      ADD_FAILURE();
    } catch (const engine::KeyNotFound& error) {
      EXPECT_STREQ(error.what(), "Master `Stage` is not found. (count of hashtable: 2)");
    }
  }
}

struct ItemCount {
  explicit ItemCount(const MasterData& data) : count(data.Get<Item>().size()) { ++made; }
  size_t count;
  static inline int made = 0;
};

TEST(MasterRepository, DerivedDataIsCreatedOnceForEachLoad) {
  int changes = 0;
  ItemCount::made = 0;
  const auto counting = MasterRepository::ObserveChanged().Subscribe([&](auto) { ++changes; });
  MasterRepository::Set(std::make_shared<MasterData>(support::MasterTables("item { id: 5 }")));
  const Item* old = Find<pmaster::Item>(5);
  const auto& oldCount = MasterRepository::Derived<ItemCount>();
  EXPECT_EQ(&oldCount, &MasterRepository::Derived<ItemCount>());
  EXPECT_EQ(ItemCount::made, 1);

  MasterRepository::Set(std::make_shared<MasterData>(support::MasterTables("item { id: 6 } item { id: 7 }")));
  EXPECT_EQ(Find<pmaster::Item>(5), nullptr);
  EXPECT_EQ(MasterRepository::Derived<ItemCount>().count, 2);
  EXPECT_EQ(changes, 2);

  app::Hanger::ResetProcessState();  // as a soft reset does
  EXPECT_THROW(MasterRepository::Get<Item>(), engine::KeyNotFound);
  EXPECT_EQ(old->id(), 5);
  EXPECT_EQ(oldCount.count, 1);
  counting.Dispose();
}

}  // namespace
}  // namespace master
