#include "gallery/gallery.h"
#include "ui/buttons/button_parts.h"
#include "ui/device_status/clock_and_battery.h"
#include "ui/web/web_view_request.h"

namespace ui {
namespace {

TEST_F(Gallery, WebView) {
  Open();
  WebViewRequest::Show(WebViewUrls::NoticeNewsTop());
  player.Touch("link");
  Look("notice");
}

TEST_F(Gallery, SearchButton) {
  Show<ButtonSearch>(R"({ "@at": "MiddleCenter", "@width": 800 })").SetInputText("Night Watch");
  Look();
}

TEST_F(Gallery, Battery) {
  Show<BatteryView>(R"({ "@at": "MiddleCenter" })");
  Show<ClockView>(R"({ "@at": "UpperCenter" })");
  Look();
}

const gallery::WayToScene movie("movie", nullptr);  // it leads on by itself

}  // namespace
}  // namespace ui
