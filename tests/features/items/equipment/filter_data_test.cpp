#include "features/items/equipment/rules/filter_data.h"

#include "app/save_data/save_data.h"
#include "features/character/decks/deck_fixture.h"

namespace items {
namespace {

using EquipmentFilters = character::DeckFixture;
using testing::ElementsAre;

TEST_F(EquipmentFilters, ExcludeTheirCategories) {
  const auto ids = [](const EquipmentList& pieces) {
    std::vector<uint64_t> found;
    for (const auto& piece : pieces) found.push_back(piece->Id());
    return found;
  };
  const auto weapons = Owned().GetEquipments(proto::EquipmentGroupCategory::Weapon);
  constexpr int32_t kWithoutFirst = FilterData::kEverything ^ 0b10;

  EXPECT_THAT(ids(FilterData{.filterJob = kWithoutFirst}.Filter(weapons)), ElementsAre(12, 13, 14, 15));
  EXPECT_THAT(ids(FilterData{.filterRace = kWithoutFirst}.Filter(weapons)), ElementsAre(11, 12, 13, 15));
  EXPECT_THAT(ids(FilterData{.filterRarity = kWithoutFirst}.Filter(weapons)), ElementsAre());
  EXPECT_THAT(ids(FilterData{.filterBG = 2}.Filter(weapons)), ElementsAre(13));
  EXPECT_THAT(ids(FilterData{.filterBG = 2}.SyntheticFilter(weapons)), ElementsAre(11, 12, 14, 15));
}

TEST_F(EquipmentFilters, AreSavedPerKindOfList) {
  FilterRepository(FilterSettings::SelectionFavoriteStylish).SetData({.filterJob = 5});
  EXPECT_EQ(FilterRepository(FilterSettings::SelectionFavoriteStylish).GetFilterData().filterJob, 5);
  EXPECT_TRUE(FilterRepository(FilterSettings::SelectionEquipment).GetFilterData().IsDefault());

  app::SaveData::Instance().SetData(app::SaveDataKey::FavoriteStylishFilterSettings, std::optional<std::string>("[1]"));
  EXPECT_TRUE(FilterRepository(FilterSettings::SelectionFavoriteStylish).GetFilterData().IsDefault());
}

}  // namespace
}  // namespace items
