#include "ui/marquee/general_marquee.h"

#include "scene/navigation/transition.h"
#include "ui/window_test.h"

namespace ui {
namespace {

class MarqueeTest : public WindowTest {
 protected:
  std::string Text() const { return ShownText<GeneralMarqueeView>("text"); }
  bool IsShown() const { return !Shown<GeneralMarqueeView>().empty(); }

  GeneralMarquee& marquee = GeneralMarquee::Instance();
};

TEST_F(MarqueeTest, ShowsOneTextAfterAnother) {
  marquee.Post("one");
  loop.Step();
  const auto* const band = Shown<GeneralMarqueeView>().front();
  marquee.Post("two");
  EXPECT_TRUE(loop.StepUntil([&] { return Text() == "two"; }, 6000));
  EXPECT_EQ(Shown<GeneralMarqueeView>().front(), band);
  EXPECT_TRUE(loop.StepUntil([&] { return !IsShown(); }, 6000));
  marquee.Post("three");
  loop.Step();
  EXPECT_TRUE(IsShown());
}

TEST_F(MarqueeTest, IsOffUntilTheLastSuspensionEnds) {
  marquee.Post("running");
  loop.Step();
  const auto first = marquee.Suspend(), second = marquee.Suspend();
  loop.Step();
  EXPECT_FALSE(IsShown());
  first.Dispose();
  first.Dispose();
  marquee.Post("lost");
  loop.Step();
  EXPECT_FALSE(IsShown());
  second.Dispose();
  marquee.Post("shown");
  Wait(1);
  EXPECT_EQ(Text(), "shown");
}

TEST_F(MarqueeTest, MayBeDestroyedEarly) {
  marquee.Post("one");
  Wait(1);
  Shown<GeneralMarqueeView>().front()->Object().Destroy();
  Wait(60);
  marquee.Post("two");
  Wait(1);
  EXPECT_EQ(Text(), "two");
}

TEST_F(MarqueeTest, SceneChangeClearsIt) {
  marquee.Post("one");
  marquee.Post("two");
  loop.Step();
  scene::LifeCycle::Started();
  loop.Step();
  EXPECT_FALSE(IsShown());
  marquee.Post("three");
  Wait(1);
  EXPECT_EQ(Text(), "three");
}

}  // namespace
}  // namespace ui
