#include "ui/sounds/control_sounds.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/sound/sound_device.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "support/heard_sounds.h"
#include "support/pointer.h"
#include "ui/sounds/sound_element_controller.h"

namespace ui {
namespace {

class ControlSounds : public testing::Test {
 protected:
  ControlSounds() { engine::RegisterComponents<SeForControl, SeForPointerClick>(); }

  template <class TControl>
  std::vector<std::string> HeardFromTouching(const char* layout) {
    heard.cues.clear();
    auto& control = engine::Build<TControl>({.layout = engine::Layout::Parse(layout)});
    support::Press(control.Object());
    control.Object().DestroyNow();
    return heard.cues;
  }

  engine::FrameLoop loop;
  support::HeardSounds heard;
};

TEST_F(ControlSounds, AreSetInTheLayout) {
  using testing::ElementsAre, testing::IsEmpty;
  EXPECT_THAT(HeardFromTouching<engine::Button>(R"({ "@components": [{ "@type": "SeForControl" }] })"),
              ElementsAre("se_ui_sys_02"));
  EXPECT_THAT(
      HeardFromTouching<engine::Button>(R"({ "@components": [{ "@type": "SeForControl", "soundEffect": "None" }] })"),
      IsEmpty());
  EXPECT_THAT(HeardFromTouching<engine::Toggle>(
                  R"({ "isOn": true, "@components": [{ "@type": "SeForControl", "soundEffect": "Select" }] })"),
              ElementsAre("se_ui_sys_05"));
  EXPECT_THAT(HeardFromTouching<engine::Slider>(
                  R"({ "wholeNumbers": true, "@components": [{ "@type": "SeForControl", "soundEffect": "Scroll" }] })"),
              ElementsAre("se_ui_sys_06"));
  EXPECT_THAT(HeardFromTouching<engine::Slider>(R"({ "@components": [{ "@type": "SeForControl" }] })"), IsEmpty());
  EXPECT_THAT(HeardFromTouching<engine::Slider>(R"({ "wholeNumbers": true,
      "@components": [{ "@type": "CanvasGroup", "interactable": false }, { "@type": "SeForControl" }] })"),
              IsEmpty());
  EXPECT_THAT(HeardFromTouching<engine::Image>(
                  R"({ "@components": [{ "@type": "SeForPointerClick", "soundEffect": "StrongSelect" }] })"),
              ElementsAre("se_ui_sys_11"));
  EXPECT_THAT(HeardFromTouching<engine::Toggle>(
                  R"({ "interactable": false, "@components": [{ "@type": "SeForPointerClick" }] })"),
              IsEmpty());
}

TEST_F(ControlSounds, OtherButtonsPlayTheDefaultSound) {
  using testing::ElementsAre, testing::IsEmpty;
  const rx::Guard sounding(SoundNewButtons());
  auto& button = engine::Build<engine::Button>();
  const auto heardFromTouching = [&](engine::Button& touched) {
    heard.cues.clear();
    support::Press(touched.Object());
    loop.Step();
    return heard.cues;
  };
  EXPECT_THAT(heardFromTouching(button), ElementsAre("se_ui_sys_02"));
  EXPECT_THAT(heardFromTouching(button), ElementsAre("se_ui_sys_02")) << "the one before still plays";
  button.Object().Subscriptions() << button.ObserveClick().Subscribe([](auto) { Play(SoundEffect::OpenSubMenu); });
  EXPECT_THAT(heardFromTouching(button), ElementsAre("se_ui_sys_07"));
  button.Object().DestroyNow();

  auto& silent = engine::Build<engine::Button>(
      {.layout = engine::Layout::Parse(R"({ "@components": [{ "@type": "SeForControl", "soundEffect": "None" }] })")});
  EXPECT_THAT(heardFromTouching(silent), IsEmpty());
}

TEST_F(ControlSounds, SoundElementsPlayWhileTheirObjectIsActive) {
  using testing::ElementsAre;
  auto& sounds = engine::Build<SoundElementController>(
      {.layout = engine::Layout::Parse(
           R"({ "soundElementList": [ { "cue": 7 }, { "cue": 8, "delay": 0.5, "volume": 0.3 } ] })")});
  loop.Step(0.2);
  sounds.Object().SetActive(false);
  loop.Step(1);
  EXPECT_THAT(heard.cues, ElementsAre("se_ui_sys_07"));
  sounds.Object().SetActive(true);
  loop.Step(0.6);
  EXPECT_THAT(heard.cues, ElementsAre("se_ui_sys_07", "se_ui_sys_07", "se_ui_sys_08"));
  const auto& device = engine::SoundDevice::Current();
  EXPECT_FLOAT_EQ(device.Voices().back().volume, 0.3f * device.BusVolume("Se"));
}

}  // namespace
}  // namespace ui
