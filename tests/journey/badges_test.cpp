// The badges that a seasoned player finds at the first ./run and on the next day: few, and each calls for something
// that can be done.

#include "app/clock/app_date_time.h"
#include "features/goals/events/rules/event_model.h"
#include "features/goals/events/rules/sugoroku_event.h"
#include "game/past_play.h"
#include "master/queries/contents.h"
#include "net/api/shop_api.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "ui/buttons/badge_view.h"
#include "world/request.h"
#include "world/stage_tries.h"

namespace {

using testing::Contains;
using testing::IsEmpty;
using testing::Not;
using testing::UnorderedElementsAre;

struct FirstRun : support::JourneyTest {
  // The past play is recalled before a test opens the home field, and is kept as long as the
  // fixture.
  FirstRun() : JourneyTest({.additions = "data/world/seasoned"}) { others << game::RecallPastPlay(); }

  void GoHome() {
    // Some tasks are done on the home field itself, such as reading messages. Then there is
    // nothing to wait for.
    if (Scene() == "field_normal") return;
    scene::Transition::Jump("field_normal");
    WaitForScene("field_normal");
    player.CloseArrivalDialogs();
  }

  // Returns the names of all buttons on the screen with a badge. "openButton" opens the menu.
  static std::vector<std::string> Badges() {
    std::vector<std::string> buttons;
    // Badges go by two names. Other objects may share them, so only those with a BadgeView count,
    // and each is reported by the name of its parent.
    for (const char* part : {"badgeView", "badge"})
      for (const auto* const badge : engine::simulation::FindAllVisible(part))
        if (badge->Get<ui::BadgeView>()) buttons.push_back(badge->Parent()->Name());
    return buttons;
  }
  // The badges of the home field can still be found while the menu is open, so only names that
  // begin with "menu" are kept. The back key closes the menu again.
  std::vector<std::string> BadgesInMenu() {
    Press("openButton");
    auto buttons = Badges();
    PressBackKey();
    std::erase_if(buttons, [](const std::string& name) { return !name.starts_with("menu"); });
    return buttons;
  }

  // Plays one turn at a time and then looks for a badge again, until no game has one left.
  void PlayAllEventGames() {
    const goals::EventModel model(goals::FindOpenGameEvents(app::AppDateTime::Now()), rx::Subject<engine::DateTime>());
    while (true) {  // tickets can be won, too
      const auto game = std::ranges::find_if(model.Systems(), &goals::IEventSystem::HasBadge);
      if (game == model.Systems().end()) return;
      if (dynamic_cast<const goals::SugorokuEventSystem*>(game->get()))
        Await(net::EventApi::SugorokuPlayAsync((*game)->Id(), 1));
      else
        Await(net::EventApi::RoulettePlayAsync((*game)->Id(), 1));
    }
  }

  // Does all that "Adventure" offers today: the story, the tries and prizes of all dungeons, and a sweep of the tower.
  void FinishAdventure() {
    // Changes the player's data directly in the world, because playing through the dungeons would
    // take far too long.
    world.Edit(sample::kMira, [](world::Request& request) {
      for (const auto* const contents : master::ContentsMaster::FindAllInPeriod()) {
        // The brackets add an entry if the player has none yet, so its id is set as well.
        auto& progress = (*request.Data().mutable_contents()->mutable_list())[contents->id()];
        progress.set_contents_id(contents->id());
        progress.set_last_swept_at(request.Date());
        for (const auto* const area : master::FindAllInPeriodArea(*contents)) {
          auto& trial = (*request.Data().mutable_contents_hero()->mutable_list())[area->id()];
          trial.set_area_id(area->id());
          trial.set_free_used_at(request.Date());
          const auto stages = master::FindStageList(*area);
          // The story counts as finished at the last stage of an area. With several areas, the
          // last one in the list decides.
          if (contents->type() == proto::ContentsType::Story) progress.set_stage_id(stages.back()->id());
          // Spends tries only while there are some. The limit of ten keeps a stage with endless
          // tries from holding up the test.
          for (int tries = 0; tries < 10 && world::HasTry(request, *stages.front()); ++tries)
            world::SpendTry(request, *stages.front());
        }
      }
      request.Data().mutable_arena()->set_daily_reward_received_at(request.Date());
    });
  }
};

// Takes the badges one by one: opens what each belongs to, does the task, returns home and expects
// the badge to be gone. Afterwards no badge may be left, neither on the home field nor in the
// menu.
TEST_F(FirstRun, HasFewBadgesAndEachEndsOnceItsTaskIsDone) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  EXPECT_THAT(Badges(), UnorderedElementsAre("openButton", "buttonDirectMessage", "buttonFriend", "buttonPresentBox",
                                             "hubGuild", "hubQuest"));
  EXPECT_THAT(BadgesInMenu(), UnorderedElementsAre("menuFriend", "menuPresentBox", "menuGuild", "menuQuest",
                                                   "menuMiniGame", "menuAchievement", "menuDetachment"));

  const auto press = [this](const std::vector<std::string>& buttons) {
    // The buttons are copied into the function, since the list it was made from is gone by the
    // time it runs.
    return [this, buttons] {
      for (const auto& button : buttons) Press(button);
    };
  };
  const std::string all = "buttonToReceiveAll", ok = "buttonOk", yes = "positiveButton", close = "closeButton";
  const std::string first = "Cell0/button", reward = "Cell0/buttons/buttonToReceiveReward", hire = "hireButton";
  // Eight ways end thirteen badges. "menuFriend", "menuPresentBox", "menuGuild" and "menuQuest"
  // belong to the same tasks as buttons on the home field, and "openButton" has no task of its
  // own. The checks after the loop cover these five.
  const struct {
    std::string button, scene;
    std::function<void()> finish;
  } ways[] = {
      {"buttonDirectMessage", "field_normal",
       press({"Cell0/tapBtn", "DirectMessageDialogView(Clone)/closeButton",
              "DirectMessageDialogView(Clone)/closeButton"})},
      {"buttonPresentBox", "present_box",
       press({all, ok, "Gifts/buttonTab", all, ok, "From the team/buttonTab", all, ok, "Account/buttonTab", all, ok})},
      {"buttonFriend", "friend",
       press({"Requests to you/buttonTab", "buttonApprove", "Friends/buttonTab", "buttonReceiveAll", "buttonYellAll"})},
      {"hubGuild", "guild_formationapply", press({"buttonSearch", first, "buttons.1", yes})},  // declines
      {"menuAchievement", "achievement",
       press({"buttonToGainDailyBonus", ok, "Category4/buttonTab", reward, ok, "closeResult", reward, ok, reward, ok})},
      {"menuDetachment", "dispatch_corps",
       press({"historyButton", "receiveButton", ok, close, "footer/searchButton", first, hire, yes, first, hire, yes,
              first, hire, yes})},
      {"menuMiniGame", "event", [this] { PlayAllEventGames(); }},
      {"hubQuest", "dungeon_top", [this] { FinishAdventure(); }},
  };
  for (const auto& way : ways) {
    SCOPED_TRACE(way.button);
    const bool isInMenu = way.button.starts_with("menu");
    // The entries of the menu can't be pressed while it is closed.
    if (isInMenu) Press("openButton");
    Press(way.button + "/button");
    EXPECT_EQ(Scene(), way.scene);
    way.finish();
    GoHome();
    // Only the badge of this way is checked, as those of later ways are still there.
    EXPECT_THAT(isInMenu ? BadgesInMenu() : Badges(), Not(Contains(way.button)));
  }
  EXPECT_THAT(Badges(), IsEmpty());
  EXPECT_THAT(BadgesInMenu(), IsEmpty());

  // The next day brings new ones.
  world.SetUnixNow(world.UnixNow() + 24 * 3600);
  // The clock has moved on before the reset, so the client starts into the new day.
  scene::SoftReset::Exec();
  // The reset takes a while, and going on too early would still meet the old scene.
  WaitUntil([] { return Scene() == "title"; });
  player.GoOn();
  // "buttonFriend" and "hubQuest" are back although their tasks were done, because these can be
  // done again each day.
  EXPECT_THAT(Badges(), UnorderedElementsAre("openButton", "buttonVip", "buttonFriend", "buttonMission", "buttonRoriz",
                                             "hubShop", "hubGacha", "hubCorpsManagement", "hubQuest"));
}

}  // namespace
