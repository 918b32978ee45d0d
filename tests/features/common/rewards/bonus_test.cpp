/*
 * Turns reward rows into the bonuses a player sees and checks how lists are merged, named, boosted
 * and sorted into ranking bands. The fixture loads one small set of master tables that most tests
 * share, so a changed row can affect several of them. Summary reduces a list to a line for each
 * bonus, which keeps order, ids and quantities comparable at a glance.
 */
#include "features/common/rewards/rules/bonus_factory.h"

#include "engine/text/names.h"
#include "features/common/rewards/rules/reward_definitions.h"
#include "master/queries/boosts.h"
#include "proto/common.pb.h"
#include "proto/enum_system.pb.h"
#include "support/player_data.h"

namespace common {
namespace {

using namespace support;
using testing::ElementsAre;
using ListType = BonusFactory::ListType;

// One line for each bonus, such as "Equipment 1 x2": type, id and quantity. Differences in other
// fields, such as protection, don't show.
std::vector<std::string> Summary(const Bonuses& bonuses) {
  std::vector<std::string> lines;
  for (const auto& bonus : bonuses)
    lines.push_back(engine::Format("{0} {1} x{2}", engine::EnumName(bonus.type), bonus.id, bonus.quantity));
  return lines;
}

struct BonusTest : PlayerDataTest {
  BonusTest() {
    // Items 1 and 2 share type and rank, item 3 has another rank. Reward 2 belongs to groups 2 and
    // 3, and group 4 holds two broken rewards beside a good one. The text of an enum value has the
    // id 1000 * group + value.
    Master(R"(item { id: 1 type: 8 rank: 2 } item { id: 2 type: 8 rank: 2 } item { id: 3 type: 8 rank: 3 }
              rune { id: 1 } rune { id: 2 }
              equipment { id: 1 equipment_category: 1 }
              equipment { id: 2 equipment_category: 2 special_effect_monster_category: 3 special_effect_race: 1 }
              equipment_passive_skill { equipment_id: 1 rarity: 5 passive_skill_id_1: 1 passive_skill_id_2: 2 }
              passive_skill { id: 1 } passive_skill { id: 2 event_id: 1 } event { id: 1 text_name: 1 }
              text_lang { id: 1 text: 'Harvest' })" +
           engine::Format("text_lang {{ id: {0} text: 'Boss' }} text_lang {{ id: {1} text: 'Dragon' }}",
                          1000 * proto::EnumGroup::MonsterCategory + 3, 1000 * proto::EnumGroup::Race + 1) +
           R"(reward { id: 1 seq_id: 1 target_type: 2 target_id: 1 quantity: 1 }
              reward { id: 1 seq_id: 2 target_type: 1 target_id: 1 quantity: 1 }
              reward { id: 1 seq_id: 3 target_type: 1 target_id: 3 quantity: 4 }
              reward { id: 1 seq_id: 4 target_type: 1 target_id: 2 quantity: 1 }
              reward { id: 1 seq_id: 5 target_type: 6 target_id: 1 } reward { id: 1 seq_id: 6 target_type: 6 target_id: 2 }
              reward { id: 2 seq_id: 1 target_type: 5 quantity: 100 } reward { id: 2 seq_id: 2 target_type: 3 quantity: 5 }
              reward { id: 3 target_type: 5 quantity: 7 }
              reward { id: 4 target_type: 99 } reward { id: 4 target_type: 6 target_id: 404 }
              reward { id: 4 target_type: 5 quantity: 1 }
              reward_group { id: 1 reward_id: 1 }
              reward_group { id: 2 reward_id: 0 } reward_group { id: 2 reward_id: 2 enhancement: 3 }
              reward_group { id: 3 reward_id: 2 } reward_group { id: 3 reward_id: 3 }
              reward_group { id: 4 reward_id: 4 }
              reward_config { reward_group_id: 2 text_present_title: 1 }
              ranking_reward { id: 7 seq_id: 3 upper: 11 lower: 50 ranking_type: 1 reward_group_id: 1 }
              ranking_reward { id: 7 seq_id: 1 upper: 1 lower: 1 ranking_type: 2 reward_group_id: 2 }
              ranking_reward { id: 7 seq_id: 2 upper: 2 lower: 10 ranking_type: 1 reward_group_id: 3 }
              ranking_reward { id: 7 seq_id: 4 upper: 51 lower: 99 ranking_type: 1 })");
  }
};

TEST_F(BonusTest, RewardsOfOneClassBecomeAPlaceholder) {
  // The two runes become one placeholder, and so do items 1 and 2, which share type and rank. Item
  // 3 and the equipment are alone in their class and stay as they are. Placeholders come first and
  // carry neither id nor quantity.
  const auto list = BonusFactory::CreateListByGroupID(1, ListType::Hatena);
  ASSERT_THAT(Summary(list), ElementsAre("HatenaRune 0 x0", "HatenaMithril 0 x0", "Equipment 1 x1", "Item 3 x4"));
  EXPECT_EQ(list[1].Name(), "Random material (rank 2)");
}

TEST_F(BonusTest, GroupListsMergeByTheirListType) {
  // Groups 2 and 3 together give Dodo 100, RedOrb 5, Dodo 100, RedOrb 5 and Dodo 7. None lists
  // equal entries once; GroupBy keeps one for each kind without a quantity; the first sum adds
  // equal entries, 100 + 100 and 5 + 5, but leaves 7 apart; the stack sum adds all of a kind, 100
  // + 100 + 7.
  const std::pair<ListType, std::vector<std::string>> cases[] = {
      {ListType::None, {"Dodo 0 x100", "RedOrb 0 x5", "Dodo 0 x7"}},
      {ListType::GroupBy, {"Dodo 0 x0", "RedOrb 0 x0"}},
      {ListType::GroupByAndSumQuantity, {"Dodo 0 x200", "RedOrb 0 x10", "Dodo 0 x7"}},
      {ListType::GroupByAndSumStackQuantity, {"Dodo 0 x207", "RedOrb 0 x10"}},
  };
  for (const auto& [type, expected] : cases)
    EXPECT_EQ(Summary(BonusFactory::CreateListByGroupIDs(std::array{2u, 3u}, type)), expected);
}

TEST_F(BonusTest, UnknownRewardIsLeftOutOfItsList) {
  const engine::LogCapture log;
  // Building a list skips the unknown type and the missing rune with a log entry for each and
  // keeps the rest. Asking for a single bonus has nothing to fall back on and throws.
  EXPECT_THAT(Summary(BonusFactory::CreateListByGroupID(4)), ElementsAre("Dodo 0 x1"));
  EXPECT_TRUE(log.Contains("invalid bonus type : 99"));
  EXPECT_TRUE(log.Contains("Rune `404` is not found."));
  EXPECT_THROW(BonusFactory::CreateByGroupID(4), engine::ArgumentError);
  EXPECT_THROW(BonusFactory::CreateByRewardID(2, 9, 2), engine::InvalidOperation);

  // A missing item, unlike a missing rune, still gives a bonus, with no rarity, name or picture.
  const auto unknownItem = BonusFactory::Create({BonusType::Item, 404});
  EXPECT_EQ(std::tuple(unknownItem.rarity, unknownItem.Name(), unknownItem.AssetPath()),
            std::tuple(std::optional<proto::Rarity::Enum>(), "", assets::AssetPath()));
}

TEST_F(BonusTest, SummaryKeepsGrownEquipmentApart) {
  std::vector<proto::RewardInfo> received;
  for (const char* text : {"target_type: 5 quantity: 100", "target_type: 2 target_id: 1 quantity: 1",
                           "target_type: 2 target_id: 1 quantity: 1 is_protected: 1", "target_type: 16 quantity: 9",
                           "target_type: 5 quantity: 200", "target_type: 2 target_id: 1 quantity: 1"})
    received.push_back(Record<proto::RewardInfo>(text));
  // The Dodo entries add up to 300 at the place of the first one. The protected equipment keeps
  // its own line beside the two plain ones, and the entry of type 16 doesn't appear.
  EXPECT_THAT(Summary(BonusFactory::CreateBonusListSummaryByRewardInfoList(received)),
              ElementsAre("Dodo 0 x300", "Equipment 1 x2", "Equipment 1 x1"));
}

TEST_F(BonusTest, BoostedQuantitiesAreTruncated) {
  const Bonuses plain{BonusFactory::Create({BonusType::Dodo, 0, 3}), BonusFactory::Create({BonusType::Dodo, 0, 10})};
  // Multiple adds a share to the quantity: 0.1 makes 3.3 of 3, cut to 3, and 11 of 10.
  EXPECT_THAT(Summary(BonusFactory::BoostBonuses(plain, {proto::BoostOpType::Multiple, 0.1f})),
              ElementsAre("Dodo 0 x3", "Dodo 0 x11"));
  // Add loses its fraction too: 3 + 2.9 gives 5 and 10 + 2.9 gives 12.
  EXPECT_THAT(Summary(BonusFactory::BoostBonuses(plain, {proto::BoostOpType::Add, 2.9f})),
              ElementsAre("Dodo 0 x5", "Dodo 0 x12"));
}

TEST_F(BonusTest, EveryBonusTypeHasANameAndAnIcon) {
  // Starts after items and equipment, types 1 and 2, and skips runes below: these take their name
  // from a table row, and no id is given here.
  for (uint32_t kind = 3; kind <= static_cast<uint32_t>(BonusType::MissionEventPoint); ++kind) {
    if (static_cast<BonusType>(kind) == BonusType::Rune) continue;
    const auto bonus = BonusFactory::Create({.type = static_cast<BonusType>(kind), .rarity = 1});
    EXPECT_NE(bonus.Name(), "") << kind;
    EXPECT_TRUE(bonus.AssetPath().bundlePath) << kind;
  }
  EXPECT_EQ(BonusFactory::CreateByGroupID(2).RewardText(), "Harvest");
}

TEST_F(BonusTest, EquipmentDescriptionNamesItsSpecialEffects) {
  // The rarity has to be 5, because the passive skills of equipment 1 are listed for that rarity.
  const auto describe = [](uint32_t id) {
    return BonusFactory::Create({.type = BonusType::Equipment, .id = id, .rarity = 5}).Description();
  };
  // Skill 2 belongs to an event, whose name is added; skill 1 has none and adds no line.
  EXPECT_THAT(describe(1), testing::EndsWith("\nNo special attack\nEvent bonus: Harvest"));
  // Equipment of category 2 protects instead of attacking, with one line for the monster category
  // and one for the race.
  EXPECT_THAT(describe(2), testing::EndsWith("\nProtects against: Boss\nProtects against: Dragon"));
}

TEST_F(BonusTest, MaterialRuneDescriptionNamesItsRarity) {
  // The doubled braces around 0 leave "{0}" in the stored text, where the name of the rarity,
  // "SR", is put in later.
  Master(engine::Format(R"(rune {{ id: 1 type: {0} rarity: 5 }}
                           text_lang {{ id: {1} text: 'Feeds {{0}} runes' }} text_lang {{ id: {2} text: 'SR' }})",
                        int(proto::RuneType::NormalMaterial), 1000 * proto::EnumGroup::RuneMaterialMessage + 1,
                        1000 * proto::EnumGroup::Rarity + 5));
  EXPECT_EQ(BonusFactory::Create({BonusType::Rune, 1}).Description(), "Feeds SR runes");
}

TEST_F(BonusTest, SharedRewardKeepsEachGroupsEnhancement) {
  // Both groups lead to the same reward 2, but the enhancement stands in the group row, so a value
  // kept with the shared reward would leak from one group into the other. The row of group 2 with
  // reward 0 adds nothing.
  EXPECT_EQ(RewardRepositoryByMaster::FindGroupById(2)->front().EquipmentEnhancement(), 3u);
  EXPECT_EQ(RewardRepositoryByMaster::FindGroupById(3)->front().EquipmentEnhancement(), 0u);
  EXPECT_FALSE(RewardRepositoryByMaster::FindGroupById(0));
}

TEST_F(BonusTest, RankingBandsAreOrderedAndFiltered) {
  const auto tops = [](const std::optional<RankingRewardMapDefinition>& bands) {
    std::vector<uint32_t> ranks;
    // Calling value() makes missing bands throw rather than pass as an empty list.
    for (const auto& band : bands.value()) ranks.push_back(band.range.top);
    return ranks;
  };
  // The rows are stored out of order and come back by rank. The band from 51 to 99 has no reward
  // group and is left out.
  EXPECT_THAT(tops(RankingRewardRepositoryByMaster::FindMapById(7)), ElementsAre(1, 2, 11));
  // The second argument narrows the map to one ranking type; just the band for rank 1 has type 2.
  EXPECT_THAT(tops(RankingRewardRepositoryByMaster::FindMapById(7, 2)), ElementsAre(1));
  EXPECT_THAT(tops(RankingRewardRepositoryByMaster::FindMapByType(1)), ElementsAre(2, 11));
  EXPECT_FALSE(RankingRewardRepositoryByMaster::FindMapByType(9));
}

}  // namespace

}  // namespace common
