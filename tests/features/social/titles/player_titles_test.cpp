#include "features/social/titles/rules/player_titles.h"

#include "app/clock/app_date_time.h"
#include "proto/enum_battle.pb.h"
#include "support/player_data.h"

namespace social {
namespace {

using namespace support;
using testing::ElementsAre;
using testing::IsEmpty;

struct PlayerTitles : PlayerDataTest {
  // Stage clears are condition 102, ranks in the power ranking 602.
  void UseTitles(const std::string& rows) {
    Master(R"(condition_category { id: 1 condition_type_id: 102 text_description: 1 }
              condition_category { id: 2 condition_type_id: 602 text_description: 1 }
              title_category { id: 1 text_name: 2 } title_category { id: 3 text_name: 3 }
              text_lang { id: 1 text: "{0} needed" } text_lang { id: 2 text: "Plain" } text_lang { id: 3 text: "Fine" }
              passive_skill { id: 7 target_param: 2 op_type: 1 op_value: 40 }
              passive_skill { id: 8 target_param: 4 op_type: 1 op_value: 5 } )" +
           rows);
  }
  static std::vector<uint32_t> Ids(const std::vector<const PlayerTitle*>& titles) {
    std::vector<uint32_t> ids;
    for (const PlayerTitle* title : titles) ids.push_back(title->Definition().id);
    return ids;
  }
  static Delta Count(int type, int progress) {
    return Add("condition_progress", type, engine::Format("condition_type_id: {0} progress: {1}", type, progress));
  }

  rx::Subject<engine::DateTime> clock;
};

TEST_F(PlayerTitles, CategoriesAreSortedByRarityAndTitlesByPriority) {
  UseTitles(R"(title { id: 5 condition_category_id: 1 title_category_id: 1 display_priority: 2 }
               title { id: 4 condition_category_id: 1 title_category_id: 1 display_priority: 2 }
               title { id: 9 condition_category_id: 1 title_category_id: 1 display_priority: 1 }
               title { id: 6 condition_category_id: 99 title_category_id: 1 }
               title { id: 7 condition_category_id: 1 title_category_id: 99 })");
  const auto& definitions = PlayerTitleDefinitionRepositoryByMaster::Instance();
  ASSERT_EQ(definitions.GetCategories().size(), 2u);
  EXPECT_EQ(definitions.GetCategories()[0].name, "Fine");
  EXPECT_THAT(definitions.GetCategories()[0].titles, IsEmpty());
  const PlayerTitleRepository titles(stored, clock);
  EXPECT_THAT(Ids(titles.GetCategories()[1].titles), ElementsAre(9, 4, 5));
  for (const uint32_t unknown : {0u, 6u, 7u}) EXPECT_FALSE(definitions.Find(unknown)) << unknown;
}

TEST_F(PlayerTitles, TitleOpensThenIsClaimedThenShown) {
  UseTitles("title { id: 1 condition_category_id: 1 title_category_id: 1 type_value: 3 open_date: '7f000000' }");
  const PlayerTitleRepository titles(stored, clock);
  const PlayerTitle& title = *titles.GetCategories()[1].titles[0];
  const auto& achieved = Collect(titles.ObserveAchieved());
  Merge(Count(102, 3));
  EXPECT_FALSE(title.State().IsVisible());
  EXPECT_FALSE(title.State().CanGet()) << "not before it opens";

  clock.OnNext(app::AppDateTime::ParseDateTime("7f000000"));
  EXPECT_TRUE(title.State().CanGet());
  EXPECT_TRUE(titles.CanGetAny());
  EXPECT_THAT(achieved, ElementsAre(&title.Definition()));

  Merge(Add("title", 1, "id: 1"));
  EXPECT_TRUE(title.State().IsGot());
  EXPECT_FALSE(titles.CanGetAny());
  const auto& active = Collect(titles.ObserveActivePlayerTitle());
  Merge(Set("player", "title_id: 1"));
  EXPECT_TRUE(title.State().isActive);
  Merge(Set("player", "title_id: 99"));
  EXPECT_THAT(active, ElementsAre(nullptr, &title.Definition(), nullptr));
}

TEST_F(PlayerTitles, RankingTitleCountsFromStartDate) {
  UseTitles(R"(title { id: 1 condition_category_id: 2 title_category_id: 1 type_value: 10 }
               constant { key: "ranking_title_calc_start_date" value: "2090/01/01" })");
  const PlayerTitleRepository titles(stored, clock);
  const PlayerTitle& title = *titles.GetCategories()[1].titles[0];
  EXPECT_FALSE(title.State().CanGet()) << "no rank yet";
  EXPECT_FALSE(title.State().IsWorking());
  Merge(Count(602, 10));
  EXPECT_TRUE(title.State().CanGet());
  clock.OnNext(engine::DateTime(2090, 1, 2));
  EXPECT_TRUE(title.State().IsWorking());
}

TEST_F(PlayerTitles, NewTitleReportsAddedBonus) {
  std::string rows;
  for (int id = 1001; id <= 1086; ++id) rows += engine::Format("text_lang {{ id: {0} text: 'Stat' }}", id);
  UseTitles(rows + R"(title { id: 1 condition_category_id: 1 title_category_id: 1 passive_skill_id_1: 7 }
      title { id: 2 condition_category_id: 1 title_category_id: 1 passive_skill_id_2: 7 passive_skill_id_3: 8 })");
  Merge(Add("title", 1, "id: 1"));
  const PlayerTitleRepository titles(stored, clock);
  const auto& gains = Collect(titles.ObservePossessionDifference());
  Merge(Add("title", 2, "id: 2"));
  ASSERT_EQ(gains.size(), 1u);
  EXPECT_EQ(gains[0].gainedTitle->id, 2u);
  const auto& hp = gains[0].battleEfficiency.Get(proto::TargetParam::Hp);
  EXPECT_EQ(std::pair(hp.previousValue, hp.currentValue), std::pair(engine::Decimal(40), engine::Decimal(80)));
  EXPECT_EQ(titles.TotalBuff().details.Get(proto::TargetParam::PhyAtk).currentValue, 5);
  EXPECT_EQ(titles.TotalBuff().ToText(), "Stat +80, Stat +5");

  Merge(Del("title", 2));
  EXPECT_FALSE(titles.TotalBuff().details.ContainsKey(proto::TargetParam::PhyAtk));
  EXPECT_EQ(gains.size(), 1u);
}

TEST_F(PlayerTitles, ActiveAndAvailableTitlesComeFirst) {
  std::string rows;
  for (int id = 1; id <= 5; ++id)
    rows += engine::Format("title {{ id: {0} condition_category_id: 1 title_category_id: 1 type_value: {1} }}", id,
                           id == 4 ? 1 : 100);
  UseTitles(rows + "title { id: 6 condition_category_id: 1 title_category_id: 1 open_date: '7f000000' }");
  Merge(Count(102, 1));
  Merge(Add("title", 3, "id: 3"));
  Merge(Add("title", 5, "id: 5"));
  Merge(Set("player", "title_id: 5"));
  const PlayerTitleRepository titles(stored, clock);
  EXPECT_THAT(Ids(VisibleTitles(titles.GetCategories()[1])), ElementsAre(5, 4, 3, 1, 2));
}

}  // namespace
}  // namespace social
