/*
 * Puts single widgets and whole screens in front of the gallery's camera. Small widgets are built
 * by Show from a JSON layout and then get their values through the reference that it returns;
 * screens are opened first and then changed or covered. The tests make no assertions of their own:
 * each one ends with Look.
 */
#include "engine/device/services.h"
#include "gallery/gallery.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/buttons/button_parts.h"
#include "ui/controls/dropdown_view.h"
#include "ui/device_status/clock_and_battery.h"
#include "ui/device_status/low_battery_mode_view.h"
#include "ui/effects/material_effects.h"
#include "ui/images/sprite_number_view.h"
#include "ui/web/web_view_request.h"

namespace ui {
namespace {

TEST_F(Gallery, WebView) {
  Open();
  WebViewRequest::Show(WebViewUrls::NoticeNewsTop());
  // The look follows the touch, so it isn't the top page itself that is wanted here.
  player.Touch("link");
  Look("notice");
}

TEST_F(Gallery, SearchButton) {
  Show<ButtonSearch>(R"({ "@at": "MiddleCenter", "@width": 800 })").SetInputText("Night Watch");
  Look();
}

TEST_F(Gallery, Battery) {
  Show<BatteryView>(R"({ "@at": "MiddleCenter" })");
  Show<ClockView>(R"({ "@at": "UpperCenter", "@margin": "large" })");
  Look();
}

TEST_F(Gallery, Dropdown) {
  auto& dropdown = Show<DropdownView>(R"({ "@at": "MiddleCenter", "@width": 500, "@height": "control" })");
  dropdown.SetOptions({"Anybody", "By approval", "Nobody"});
  Look();
}

TEST_F(Gallery, PictureEffects) {
  Show<engine::Image>(R"({ "glyph": "shield", "@at": "MiddleLeft", "@size": 300, "@components": [
      { "@type": "UIGradientImage", "useGradationType": "AngleSecondColor", "angle": 30,
        "colors": { "top": "warning", "bottom": "danger" } } ] })");
  // The gradient above is part of the layout, while this effect is added to the finished object.
  Show<engine::Image>(R"({ "glyph": "coin", "color": "warning", "@at": "MiddleRight", "@size": 300 })")
      .Object()
      .Add<GraphicGrayScale>()
      .ChangeGrayScale();
  // The list has two sprites, enough for the digits 0 and 1, so the number has no other digits.
  // 101 uses both and fills the three images.
  Show<SpriteNumberView>(R"({ "@at": "MiddleCenter", "minimumDigit": 3,
      "images": { "@count": 3, "@size": 120 }, "@row": [ "images" ], "spriteNumber": [ "Glyphs/orb", "Glyphs/sword" ] })")
      .Set(101);
  Look();
}

// Shows all warnings about limits that can be reached while the screen is dimmed.
TEST_F(Gallery, LowBatteryMode) {
  Open();
  auto& screen = *OpenLowBatteryMode();
  screen.EnableAlertLevelMax(true);
  screen.EnableAlertCharacterMax(true);
  screen.EnableAlertAccessoryMax(true);
  screen.EnableAlertBagMax(true);
  Look();
}

// A phone whose notch and round corners hide the edges. Menus and dialogs keep away from them, but pictures don't.
TEST_F(Gallery, PhoneWithANotch) {
  auto& screen = engine::AppServices().screen;
  screen.SetDisplay({2400, 1080});
  // Read as x, y, width and height, this leaves 130 pixels on either side, as 130 + 2140 + 130 =
  // 2400, and 45 at one edge, as 45 + 1035 = 1080. It is set before Open, so that the shop is laid
  // out for this screen.
  screen.safeArea = {130, 45, 2140, 1035};
  Open("shop");
  // Stands for the notch. It is 90 wide and so fits into the margin of 130.
  Show<engine::Image>(R"({ "color": "black", "@at": "MiddleLeft", "@size": [90, 330] })");
  Look("screen");
  OpenOkCancel("Nothing here lies under the notch.", [] {});
  Look("dialog");
}

const gallery::WayToScene movie("movie", nullptr);  // this scene leads on by itself

}  // namespace
}  // namespace ui
