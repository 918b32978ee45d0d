#include "engine/ui/image.h"
#include "features/story/tutorials/tutorial_builder.h"
#include "gallery/gallery.h"

namespace {

TEST_F(Gallery, TutorialPointer) {
  constexpr auto kCode = ui::TutorialEvCode::Field_QuestButton;
  Show<engine::Image>(R"({ "@style": "iconLarge", "@at": "MiddleCenter", "glyph": "anvil",
                           "@components": [{ "@type": "TutorialPointTarget", "code": "Field_QuestButton" }] })");
  const rx::Guard tutorial(story::TutorialBuilder()
                               .FadeInBackground()
                               .SetupNavigation(story::BalloonPreset::RightBottom(), story::NavigatorPreset::Of(4))
                               .StartNavigation(app::Term("Tutorial/Field04_1"))
                               .PointTo(kCode, story::ScreenMask::Shape::Circle, engine::Anchor::UpperLeft)
                               .BuildOnWindow());
  player.Settle();
  Look();
}

TEST_F(Gallery, TutorialScenario) {
  Open();
  const rx::Guard tutorial(
      story::TutorialBuilder().WithAdventure(350000002).StartAdventure("Job").ResumeAdventure().BuildOnWindow());
  player.Settle();
  player.Wait(2);
  Look();
}

}  // namespace
