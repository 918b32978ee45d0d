#include "ui/buttons/help_button.h"

#include "engine/scene/scene_object.h"
#include "scene/surroundings.h"
#include "support/master.h"
#include "support/pointer.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using HelpButtonTest = WindowTest;

TEST_F(HelpButtonTest, OpensTheTutorialOrTheFaq) {
  const support::MasterInTest master(
      "functional_tutorial { id: 1 type: 5 help_query: 'how to' } functional_tutorial { id: 2 help_query: 'shop' }");
  const engine::LogCapture log;  // terms aren't valid addresses, so opening them is logged
  std::vector<uint32_t> shown;
  scene::Surroundings::Instance().launchCarousel = [&](auto id) { return shown.push_back(id), engine::Finished(); };

  auto& help = engine::Build<HelpButton>();

  EXPECT_FALSE(help.Object().IsActive()) << "nothing to help with";
  help.SetFunctionalTutorialId(HelpButton::TutorialId(1));
  loop.Step();
  support::Press("HelpButton/button");
  EXPECT_TRUE(log.Contains("FAQUrl?q=how%20to"));

  help.SetFunctionalTutorialId(HelpButton::TutorialId(2));
  support::Press("HelpButton/button");
  loop.Step(1);
  support::Press("tutorialButton");
  support::Press("helpButton");
  EXPECT_EQ(shown, std::vector{2u});
  EXPECT_TRUE(log.Contains("FAQUrl?q=shop"));
}

}  // namespace
}  // namespace ui
