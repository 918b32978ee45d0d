/*
 * Follows text links through the parser and checks which scene, dialog or web page they lead to.
 * The fixture turns what a link can cause into text: the hooks in Surroundings, the observed
 * transitions and the opened addresses append to one string, which Follow clears and returns. The
 * argument of the latest transition is kept beside it for tests that look into it. Other tests ask
 * the parser which content a link requires, or have the content locked.
 */
#include <gmock/gmock.h>

#include "app/singleton.h"
#include "engine/log.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "scene/args/character_args.h"
#include "scene/args/dungeon_args.h"
#include "scene/args/economy_args.h"
#include "scene/args/field_args.h"
#include "scene/links/content_scene_transition.h"
#include "scene/links/transition_link_parser.h"
#include "scene/links/transition_util.h"
#include "scene/surroundings.h"
#include "support/expected_error.h"
#include "support/fake_error_dialogs.h"
#include "support/fake_services.h"
#include "support/master.h"

namespace scene {
namespace {

using client::ContentType;

class LinksTest : public testing::Test {
 protected:
  LinksTest() {
    auto& others = Surroundings::Instance();
    others.openNotice = [this](auto& id) { heard += "notice " + id; };
    others.openSurvey = [this](uint32_t id) { heard += "survey " + std::to_string(id); };
    others.openLiveStream = [this] { heard += "live"; };
    // The text " with " marks a transition that carries an argument. A transition without one sets
    // arg to null, so an argument from an earlier link doesn't linger.
    watch << Transition::ObserveTransition().Subscribe([this](const TransitionArg& next) {
      heard += next.nextScene + (next.nextArg ? " with " : "");
      arg = next.nextArg;
    });
  }
  // The reset runs while the members still exist, because a destructor's body comes before the
  // destruction of its members.
  ~LinksTest() override { app::Hanger::ResetProcessState(); }

  std::string Follow(const std::string& link) {
    heard.clear();
    TransitionUtil::JumpFromLinkFormat(link, true);
    // Taking the addresses out leaves the list empty, so the next link doesn't report them again.
    for (const auto& address : std::exchange(services.system->opened, {})) heard += address;
    return heard;
  }

  const support::FakeServices services;
  const std::shared_ptr<support::FakeErrorDialogs> dialogs = support::FakeErrorDialogs::Use();
  // Content 5 is what the link dungeon_top#contents=5 refers to; no content 6 exists here.
  const support::MasterInTest master{"contents { id: 5 type: 7 }"};
  rx::CompositeDisposable watch;
  std::string heard;
  SceneArgPtr arg;
};

TEST_F(LinksTest, OpenTheirScene) {
  // An empty second text means that the link is refused. A web address is opened whole, including
  // the part after its #.
  const struct {
    const char* link;
    const char* leads;
  } cases[] = {
      {"https://example.com/a#b=c", "https://example.com/a#b=c"},
      {"gacha_top", "gacha_top"},
      {"gacha_top#gacha=12", "gacha_top with "},
      {"shop#shop=3#x", "shop"},
      {"notify", "notice "},
      {"notify#notify=120", "notice 120"},
      {"survey", "survey 0"},
      {"survey#id=7", "survey 7"},
      {"live_stream", "live"},
      // Invalid parameters are ignored.
      {"survey#id=seven", ""},
      {"shop#shop", ""},
      {"shop#shop=1&shop=2", ""},
      {"HTTPS://example.com", ""},
      {"nowhere", ""},
      {"", ""},
  };
  for (const auto& test : cases) {
    const engine::LogCapture log;
    EXPECT_EQ(Follow(test.link), test.leads) << test.link;
    // The failure has to be logged exactly when the link leads nowhere: !*test.leads is true for
    // an empty text.
    EXPECT_EQ(log.Contains("Parse failure (" + std::string(test.link) + ")"), !*test.leads) << test.link;
  }
}

TEST_F(LinksTest, PassArgumentsToTheScene) {
  // The mode is found although its case differs, and the view is given by its number.
  Follow("field_normal#ui_mode=roriz&view_mode=1&survey=9");
  const auto field = std::dynamic_pointer_cast<FieldNormalArgs>(arg);
  EXPECT_EQ(field->uiMode, FieldNormalArgs::Mode::Roriz);
  EXPECT_EQ(field->viewMode, FieldNormalArgs::View::InteriorSetting);
  EXPECT_EQ(field->surveyId, 9u);
  Follow("dungeon_story#stage_id=111002&guide=DungeonStory_BattleButton");
  const auto story = std::dynamic_pointer_cast<DungeonStorySceneParameter>(arg);
  EXPECT_EQ(story->selectId, 111002u);
  EXPECT_EQ(story->guide, client::TutorialEvCode::DungeonStory_BattleButton);
  const engine::LogCapture log;
  Follow("gacha_top#gacha=abc");
  // An unreadable number still opens the scene with its argument; the id stays 0 and the log names
  // the bad value.
  EXPECT_EQ(std::dynamic_pointer_cast<GachaTopArg>(arg)->gachaId, 0u);
  EXPECT_TRUE(log.Contains("Parse gacha abc"));
  Follow("friend#category=Nobody");
  // The link before left an argument here, so null shows that a new transition came, and that it
  // had none.
  EXPECT_EQ(arg, nullptr);
}

TEST_F(LinksTest, KnowTheRequiredContent) {
  // The second value is the content that has to be unlocked for the link; Default stands for no
  // requirement. The names for menu are matched with their case, so rankup isn't RankUp.
  const struct {
    const char* link;
    ContentType::Enum lock;
  } cases[] = {
      {"shop", ContentType::Default},
      {"arena_top", ContentType::Arena},
      {"field_normal", ContentType::Default},
      {"field_normal#ui_mode=Roriz", ContentType::Hideout},
      {"blacksmith#menu=RankUp", ContentType::RankUp},
      {"blacksmith#menu=rankup", ContentType::Default},
      {"blacksmith#menu=Nonsense", ContentType::Default},
      {"dungeon_top#contents=5", ContentType::ExtrasQuest},
      {"dungeon_top#contents=6", ContentType::Default},
  };
  for (const auto& test : cases) {
    const engine::LogCapture log;
    EXPECT_EQ(TransitionLinkParser::TryParse(test.link)->contentType, test.lock) << test.link;
  }
  // The link notify opens a dialog, so there is no scene to return: the result is empty and an
  // error is reported.
  const support::ExpectedError error("notify scene does not exists");
  EXPECT_FALSE(TransitionLinkParser::TryParse("notify"));
}

TEST_F(LinksTest, StayBeforeALockedContent) {
  // Claims that whatever it is asked about is locked. The link to shop still passes without a
  // "locked" entry, which shows that nothing is asked for Default.
  Surroundings::Instance().tellIfLocked = [this](ContentType::Enum type) {
    heard += "locked " + ContentType::Enum_Name(type);
    return true;
  };
  EXPECT_EQ(Follow("field_normal#ui_mode=Roriz"), "locked Hideout");
  EXPECT_EQ(Follow("shop"), "shop");
  // The result tells whether the link was followed.
  EXPECT_FALSE(TransitionUtil::JumpFromLinkFormat("field_normal#ui_mode=Roriz", false));
  EXPECT_TRUE(TransitionUtil::JumpFromLinkFormat("shop", false));
}

// No guild is set up in this fixture, so the scene for members is exchanged for the one where a
// guild is sought.
TEST_F(LinksTest, GuildSceneDependsOnMembership) { EXPECT_EQ(Follow("guild_joined_top"), "guild_management_office"); }

// The screens have different types of arguments.
TEST_F(LinksTest, OpenTheDungeonScreenOfAStage) {
  // The screen is chosen from the stage's area through its contents to their type: area 1 leads to
  // type 2 and so to dungeon_abyss, area 2 to type 14 and so to arena_top.
  const support::MasterInTest stages(R"(
      contents { id: 1 type: 2 } area { id: 1 contents_id: 1 }
      contents { id: 2 type: 14 } area { id: 2 contents_id: 2 })");
  const auto jump = [this](uint32_t area) {
    pmaster::Stage stage;
    stage.set_id(7);
    stage.set_area_id(area);
    heard.clear();
    // The task isn't awaited and the text is read at once, so the transition has to be announced
    // before the task first waits.
    ContentSceneTransition::Jump(stage).Forget();
    return heard;
  };
  EXPECT_EQ(jump(1), "dungeon_abyss with ");
  EXPECT_EQ(std::dynamic_pointer_cast<DungeonSceneParameter>(arg)->viewStageId, 7u);
  EXPECT_EQ(jump(2), "arena_top");
}

}  // namespace
}  // namespace scene
