#include "features/character/details/requests/equipment_sale.h"

#include "features/character/decks/rules/deck_equipment_state.h"
#include "features/character/details/rules/equipment_sale_settings.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "support/player_data.h"

namespace character {
namespace {

using namespace support;

// Master rows: 1 is a weapon that recycles into coins and an item, 2 an armour, 8 a stylish head.
struct EquipmentSaleTest : PlayerDataTest {
  EquipmentSaleTest() {
    Master(R"(equipment { id: 1 equipment_category: 1 equipment_recycle_id: 1 }
              equipment { id: 2 equipment_category: 2 } equipment { id: 8 equipment_category: 8 }
              equipment_selling { equipment_category: 1 rarity: 1 sell_price: 100 }
              equipment_recycle { id: 1 rarity: 1 reward_group_id: 1 }
              item { id: 5 } reward_config { reward_group_id: 1 } reward_group { id: 1 reward_id: 1 } reward_group { id: 1 reward_id: 2 }
              reward { id: 1 seq_id: 1 target_type: 5 quantity: 7 } reward { id: 2 seq_id: 1 target_type: 1 target_id: 5 quantity: 1 })");
    Merge(Set("player", "job_id: 1") + Add("job", 1, "job_id: 1 job_deck_idx: 1"));
  }

  static void Own(uint64_t id, const std::string& piece) { Merge(AddOwned("equipment", id, piece)); }
  std::vector<uint64_t> Marked() const {
    std::vector<uint64_t> ids;
    for (const auto& piece : sale.SaleEquipments()) ids.push_back(piece->Id());
    return ids;
  }

  const items::LightweightEquipmentRepository owned{stored};
  const DeckEquipmentStateProvider worn{stored};
  EquipmentSale sale{owned, worn};
};

TEST_F(EquipmentSaleTest, AutomaticChoiceTakesTheLeastValuablePieces) {
  Own(1, "equipment_id: 2 rarity: 1");
  Own(2, "equipment_id: 1 rarity: 1 level: 9");
  Own(3, "equipment_id: 1 rarity: 1 level: 2");
  Own(4, "equipment_id: 1 rarity: 2");
  Own(5, "equipment_id: 8 rarity: 1");
  Own(6, "equipment_id: 1 rarity: 1 is_protected: 1");
  Own(7, "equipment_id: 1 rarity: 1 rune1: 70");
  Own(8, "equipment_id: 1 rarity: 1");
  Own(9, "equipment_id: 1 rarity: 1 enhancement: 1");
  Merge(AddOwned("job_deck", 2, "job_id: 3 idx: 1 line1_sub1_front: 8"));
  auto settings = EquipmentSaleSettings::Load();

  sale.SelectFromSettings(EquipmentDetailGroup::Character, settings);
  EXPECT_THAT(Marked(), testing::ElementsAre(3, 2, 9, 1));

  settings.SetRarity(2);
  settings.SetEquipmentCategory(proto::EquipmentGroupCategory::Armor, false);
  settings.SetEquipmentCategory(proto::EquipmentGroupCategory::StylishHead, true);
  settings.Save();
  sale.SelectFromSettings(EquipmentDetailGroup::Character, EquipmentSaleSettings::Load());
  EXPECT_THAT(Marked(), testing::ElementsAre(3, 2, 9, 5, 4));
}

TEST_F(EquipmentSaleTest, AtTheLimitOnlyMarkedPiecesCanBeTapped) {
  for (uint64_t id = 1; id <= 41; ++id) Own(id, "equipment_id: 1 rarity: 1");
  sale.SelectFromSettings(EquipmentDetailGroup::Character, EquipmentSaleSettings::Load());
  sale.Select(owned.Find(41));
  EXPECT_EQ(Marked().size(), 40u);
  EXPECT_FALSE(sale.CanSelect(*owned.Find(41)));
  sale.Select(owned.Find(1));
  EXPECT_TRUE(sale.CanSelect(*owned.Find(41)));
}

TEST_F(EquipmentSaleTest, MarksFollowTheStoredData) {
  for (uint64_t id = 1; id <= 4; ++id) {
    Own(id, "equipment_id: 1 rarity: 1");
    sale.Select(owned.Find(id));
  }
  Merge(AddOwned("job_deck", 1, "job_id: 1 idx: 1 line1_main_front: 1"));
  Own(2, "equipment_id: 1 rarity: 1 is_protected: 1");

  EXPECT_THAT(Marked(), testing::ElementsAre(3, 4));
  const auto proceeds = sale.MakeReward();
  EXPECT_EQ(proceeds.dodo, 214u);
  ASSERT_EQ(proceeds.rewards.size(), 1u);
  EXPECT_EQ(proceeds.rewards[0].quantity, 2u);
}

}  // namespace
}  // namespace character
