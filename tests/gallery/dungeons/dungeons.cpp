/*
 * Pictures the dungeon cards, the questions before a purchase, the dungeon menu and a sheet of
 * small dungeon views. The first two tests press their way through real scenes. The other two open
 * no particular scene, add views with Show and hand them their models directly, so that states
 * such as a closed timer or an exhausted fever need no matching progress in the world.
 */
#include "app/clock/app_date_time.h"
#include "engine/rx/sources.h"
#include "engine/ui/rect_transform.h"
#include "features/dungeons/menu/dungeon_menu.h"
#include "features/dungeons/menu/shortcut_button_views.h"
#include "features/dungeons/modes/rules/find_dungeon.h"
#include "features/dungeons/stages/detail/dungeon_ranking_bonus_popup.h"
#include "features/dungeons/stages/party/dungeon_auto_matching_button_view.h"
#include "features/dungeons/stages/party/party_button_view.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"
#include "features/dungeons/stages/start/dungeon_battle_start_cost_view.h"
#include "features/dungeons/stages/time/dungeon_fever_extension_button_view.h"
#include "features/dungeons/stages/time/dungeon_fever_view.h"
#include "gallery/gallery.h"
#include "pmaster/area.pb.h"
#include "pmaster/dungeon.pb.h"
#include "support/record.h"
#include "support/sample_ids.h"

namespace dungeons {

namespace {

TEST_F(Gallery, DungeonCards) {
  Open("dungeon_top");
  Press("dailyButton");
  Look("locked");
  Press("Cell0/dungeonLock/lockObj");
  Look("open");
}

TEST_F(Gallery, DungeonPurchases) {
  Open("dungeon_weekmonster");
  Press("equipmentUsageRanking");
  Look("records");
  Press("closeButton");
  // The picture needs a day other than today. days.3 serves on six days of the week, and on a
  // Wednesday days.6 takes its place.
  Press(DungeonDate(app::AppDateTime::Now()).DayOfWeek() == engine::DayOfWeek::Wednesday ? "days.6" : "days.3");
  Press("Cell0/stageButton");
  Look("otherDay");
  Press("chargeButton");
  Look("confirmation");
}

TEST_F(Gallery, DungeonMenu) {
  Open();
  // Plays the part of the back key. It is declared before the command that observes it and is
  // therefore destroyed after it.
  const rx::Subject<rx::Unit> backKey;
  BackCommandByObservable back(backKey);
  auto& menu = Show<DungeonMenu>(R"({ "@at": "Fill", "@margin": "large" })");
  menu.SetContent(DungeonAreaList(FindDungeon(DungeonType::WeekMonster).areas), back);
  Look("list");
  Press("Cell1/button");
  Look("area");
  // Leaves the area opened through Cell1, so that the press on Cell2 finds the list again.
  backKey.OnNext({});
  Press("Cell2/button");
}

// An extension with no time remaining, whose task is finished as soon as it is asked for, so the
// button can be shown without a request.
struct SampleFever : DungeonFeverExtension {
  SampleFever() : DungeonFeverExtension({600, 6, 50, proto::AdvertisingType::DungeonWeekMonster}) {}
  int32_t RemainTimeSeconds() const override { return 0; }
  engine::Task<> ExtensionFever(bool) override { return engine::Finished(); }
};

TEST_F(Gallery, DungeonParts) {
  Open();
  const auto now = app::AppDateTime::Now();
  // Builds the layout that places a view by its offset from the middle. The doubled braces come
  // out of Format as single ones, so at(-450, 400) ends in "@offset": [-450, 400].
  const auto at = [](int x, int y) {
    return engine::Format(R"({{ "@at": "MiddleCenter", "@offset": [{0}, {1}] }})", x, y);
  };
  // This window began just now and lasts 90 minutes, so its timer is running, while the timer
  // beside it begins in two days and is still closed. Both count from the same now.
  const DungeonTimer open(std::vector<TimeWindow>{{now, now.AddMinutes(90)}});
  const auto hours = Record<pmaster::PlayableTime>("start_time: '10:00:00' end_time: '14:30:00'");

  Show<DungeonTimerView>(at(-450, 400)).SetDungeonTimer(open);
  Show<DungeonTimerView>(at(450, 400))
      .SetDungeonTimer(DungeonTimer(std::vector<TimeWindow>{{now.AddDays(2), now.AddDays(3)}}));
  Show<DungeonFeverView>(at(-450, 250)).SetDungeonFever({open, 1.5f});
  Show<DungeonFeverExtensionButtonView>(at(450, 250)).SetFeverExtension(std::make_shared<SampleFever>());
  Show<DungeonPlayableTimeListView>(at(-450, 100)).SetDungeonPlayableTimeList({DungeonPlayableTime(hours)});
  Show<DungeonBattleStartCostView>(at(450, 100)).SetBattleStartCost({sample::kSwiftPass, 8});
  Show<DungeonAutoMatchingButtonView>(at(-450, -50))
      .SetAutoMatching({std::make_shared<DungeonBattleStartCheck>(StartConditions{}), sample::kBossStage});
  auto& party = Show<PartyButtonView>(at(450, -50));
  Show<ProgressQuestExchangeButtonView>(at(-450, -200)).Connect(1, rx::Return(true)).Forget();
  Show<TechnicalTrainingButtonView>(at(450, -200));
  Look();

  // Reads a reward row from its text form. The two rows below cover rank 1 alone and ranks 2 to
  // 10.
  const auto band = [](const char* row) { return DungeonRankingBonus::Of(Record<pmaster::RankingReward>(row)); };
  // The guard is a named variable so that it holds the popup until the test ends, after the last
  // picture.
  const rx::Guard popup(DungeonRankingBonusPopup::Create(
      *party.Object().Get<engine::RectTransform>(), "Ranking rewards",
      {band("upper: 1 lower: 1 reward_group_id: 2"), band("upper: 2 lower: 10 reward_group_id: 1")}));
  Look("rankingRewards");
}

}  // namespace

}  // namespace dungeons
