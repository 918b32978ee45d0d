/*
 * Checks the scenario language without the user interface. ParseScenario turns text into rows, if
 * wanted on top of the definitions of a common scenario, ParseResources lists the files those rows
 * need, and ScenarioPlayer runs them. The fixture replaces the player's Text command with one that
 * collects the texts in a string, so the path through labels, jumps and choices can be read from
 * what was said.
 */
#include <gmock/gmock.h>

#include "app/singleton.h"
#include "engine/io/files.h"
#include "engine/loop/frame_loop.h"
#include "features/story/scenarios/rules/adventure_asset_loader.h"
#include "features/story/scenarios/rules/scenario_player.h"
#include "features/story/tutorials/adventure/tutorial_command_player.h"

namespace story {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

TEST(ScenarioScript, ErrorNamesFileAndLine) {
  const std::pair<const char*, const char*> cases[] = {
      {"Hello\n\n@Dance", "tale.txt:3: There is no command \"Dance\"."},
      {"@screenmovie 1", "tale.txt:1: There is no command"},
      {"// nowhere\n@Jump Away", "tale.txt:2: There is no label *Away."},
      {"@Choice Away Run!", "tale.txt:1: There is no label *Away."},
      {"*A\n*A", "tale.txt:2: The label *A is there twice."},
      {"@Bg moon", "tale.txt:1: There is no background \"moon\"."},
      {"@Wait", "tale.txt:1: Wait takes 1 to 1 arguments."},
      {"@DefineCharacter 1 Tom\nTom (sad): Hm.", "tale.txt:2: There is no picture of \"Tom (sad)\"."},
  };
  for (const auto& [text, message] : cases)
    EXPECT_THAT([&] { ParseScenario("tale.txt", text); }, ThrowsMessage<ScenarioError>(HasSubstr(message)));
}

TEST(ScenarioScript, ListsEachResourceOnce) {
  // Files are listed in the order of their first use. The background hill is used twice but gives
  // 2/sky once, character 9 has no line outside a comment and is left out, and "Note" is no
  // defined character, so it asks for no picture.
  const Scenario common =
      ParseScenario("", "@DefineCharacter 1 Old Tom\n@DefineCharacter 9 Unused\n@DefineBg 2/sky hill");
  const Scenario tale =
      ParseScenario("", "@Bg hill\nOld Tom: Hm.\n// Unused: No.\nNote: none\n@ScreenMovie 3\n@Bg hill", common);
  using File = AdvResourceInfo;
  EXPECT_THAT(ParseResources(tale), ElementsAre(File{"2/sky"}, File{"1"}, File{"3", true}));
}

TEST(ScenarioScript, SpeakerKeepsTheirNameWithAnotherFace) {
  const Scenario tale =
      ParseScenario("", "@DefineCharacter 1 Old Tom\n@DefineCharacter 2 Old Tom (sad)\nOld Tom (sad): Hm.");
  EXPECT_THAT(tale.rows.at(0).args, ElementsAre("Old Tom", "Hm.", "2"));
}

TEST(ScenarioScript, SampleScriptsAreValid) {
  const std::filesystem::path folder = "data/world/resources/scenarios";
  // The loop below meets this file too, so it must also parse on top of its own definitions.
  const Scenario common = ParseScenario("common", engine::ReadFile(folder / "350000000_common.txt").value());
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    if (!file.is_regular_file()) continue;
    // ScreenMovie covers the background until another command whose name starts with ScreenMovie
    // comes; rows in between leave the flag as it is. A Bg row met while it is set would change a
    // picture that nobody sees.
    bool isCovered = false;
    for (const ScenarioRow& row : ParseScenario(file.path(), engine::ReadFile(file.path()).value(), common).rows) {
      if (row.command.starts_with("ScreenMovie")) isCovered = row.command == "ScreenMovie";
      EXPECT_FALSE(isCovered && row.command == "Bg") << file.path() << ':' << row.line << ": hidden by the last movie";
      if (row.command != "Tutorial") continue;
      EXPECT_NO_THROW(story::TutorialCommandPlayer::Validate(row)) << file.path() << ':' << row.line;
    }
  }
}

struct ScenarioPlayerTest : testing::Test {
  ScenarioPlayerTest() {
    // The text is the second argument, after the speaker. The finished task lets the player go on
    // at once, so the rows a and b leave "a b ".
    player.SetCommand("Text", [this](const ScenarioRow& row) {
      said += row.Arg(2) + ' ';
      return engine::Finished();
    });
  }
  ~ScenarioPlayerTest() override { app::Hanger::ResetProcessState(); }
  // Get passes errors of the run on to the test. It also returns when the script reaches a pause,
  // after which Resume gives a task for the rest.
  void Start(const std::string& text, const std::string& label = {}) {
    player.Start(std::make_shared<Scenario>(ParseScenario("tale.txt", text)), label).Get();
  }

  engine::FrameLoop loop;
  ScenarioPlayer player;
  std::string said;
};

TEST_F(ScenarioPlayerTest, FollowsLabelsConditionsAndChoices) {
  player.SetChooser([](const std::vector<std::string>& texts) { return engine::Finished(texts.size() - 1); });
  player.Parameters().SetText("name", "{name}");
  player.Parameters().SetFlag("yes", true);
  // B7 exists and is started directly, while B8 does not and falls back to *B, giving "b c ". In
  // the jump case yes is set, so a is skipped, but !yes and the unset flag let b and c be said.
  // Inserted values are not expanded again, and the unknown {x} stays as written.
  const struct {
    const char *text, *label, *said;
  } cases[] = {
      {"a\n*B\nb\n@End\nc", "", "a b "},
      {"a\n*B\nb\n*B7\nc", "B7", "c "},
      {"a\n*B\nb\n*B7\nc", "B8", "b c "},
      {"@Jump B yes\na\n*B\n@Jump C !yes\nb\n*C\n@Jump D unset\nc\n*D", "", "b c "},
      {"@Choice A one\n@Choice B two\n*A\na\n*B\nb", "", "b "},
      {"@Param mood very glad\n{name} is {mood} {x}", "", "{name} is very glad {x} "},
  };
  for (const auto& c : cases) {
    said.clear();
    Start(c.text, c.label);
    EXPECT_EQ(said, c.said) << c.text;
  }
}

TEST_F(ScenarioPlayerTest, SpeakerNamedByParameterHasPicture) {
  ScenarioRow line;
  player.SetCommand("Text", [&line](const ScenarioRow& row) {
    line = row;
    return engine::Finished();
  });
  player.Parameters().SetText("hero", "Wren");
  Start("@DefineCharacter 7 {hero}\n{hero}: Hm.");
  EXPECT_THAT(line.args, ElementsAre("Wren", "Hm.", "7"));
}

TEST_F(ScenarioPlayerTest, ReadsParametersSetDuringPause) {
  // The flag is set after the jump was parsed but before it is reached, so conditions must be read
  // when their row runs.
  Start("a\n@Pause\n@Jump C skip\nb\n*C\nc");
  EXPECT_EQ(said, "a ");
  player.Parameters().SetFlag("skip", true);
  player.Resume().Get();
  EXPECT_EQ(said, "a c ");

  const engine::LogCapture log;
  EXPECT_TRUE(player.Resume().IsDone());
  EXPECT_TRUE(log.Contains("Faield to resume scenario."));
}

TEST_F(ScenarioPlayerTest, ErrorNamesLineAndEndsScenario) {
  EXPECT_THAT([&] { Start("*A\n@Jump A"); }, ThrowsMessage<ScenarioError>(HasSubstr("tale.txt:2: The script loops")));
  // The text doubles with each round, from 2 to 4 to 8 letters, so the limit on its length stops
  // the script before the one on loops does.
  EXPECT_THAT([&] { Start("@Param a xx\n*A\n@Param a {a}{a}\n@Jump A"); },
              ThrowsMessage<ScenarioError>(HasSubstr("tale.txt:3: A text is too long")));
  EXPECT_THAT([&] { Start("a\n@Tutorial HideAll"); }, ThrowsMessage<ScenarioError>(HasSubstr("tale.txt:2: Tutorial")));
  EXPECT_THAT([&] { Start("a", "B"); }, ThrowsMessage<ScenarioError>(HasSubstr("no label *B")));
}

}  // namespace
}  // namespace story
