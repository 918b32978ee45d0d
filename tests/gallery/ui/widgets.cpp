#include "gallery/gallery.h"
#include "ui/buttons/button_parts.h"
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

}  // namespace
}  // namespace ui
