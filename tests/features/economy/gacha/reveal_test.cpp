#include "engine/ui/graphic.h"
#include "engine/ui/theme.h"
#include "features/economy/gacha/reveal/gacha_result_ui_front_view.h"
#include "ui/window_test.h"

namespace economy {
namespace {

struct GachaFlash : ui::WindowTest {
  engine::SceneObject& Part(std::string_view name) const { return engine::Part<engine::SceneObject>(front, name); }

  GachaResultUIFrontView& front = engine::Build<GachaResultUIFrontView>();
};

TEST_F(GachaFlash, LastCutSceneHasAColourOfItsOwn) {
  const struct {
    int cutScene;
    const char* color;
  } cases[] = {{4, "white"}, {5, "raritySr"}, {6, "rarityLr"}};
  for (const auto& test : cases) {
    front.SetCutScene(test.cutScene, /*isLast=*/false);
    front.FlashEnable(engine::kBlack, figures::FadeMode::Default);
    EXPECT_FALSE(Part("blind").IsActive()) << test.cutScene;

    front.SetCutScene(test.cutScene, /*isLast=*/true);
    front.FlashEnable(engine::kBlack, figures::FadeMode::Default);
    loop.Step();
    EXPECT_TRUE(Part("blind").IsActive()) << test.cutScene;
    const auto shown = Part("blind").Get<engine::Graphic>()->Color(), expected = engine::ThemeColor(test.color);
    EXPECT_EQ(std::tuple(shown.r, shown.g, shown.b), std::tuple(expected.r, expected.g, expected.b)) << test.cutScene;
    front.HideBlind();
  }
}

TEST_F(GachaFlash, BurnShowsInAnyCutScene) {
  front.SetCutScene(1, /*isLast=*/false);
  front.FlashEnable(engine::kBlack, figures::FadeMode::Burn);
  EXPECT_TRUE(Part("blindActionImage").IsActive());
  front.HideBlind();
  EXPECT_FALSE(Part("blindActionImage").IsActive());
}

}  // namespace
}  // namespace economy
