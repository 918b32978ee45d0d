/*
 * Opens notice 1 in the web view and looks at it once its headline is there exactly once.
 */
#include "gallery/gallery.h"
#include "ui/web/web_view_request.h"
namespace {

TEST_F(Gallery, NewsPage) {
  Open();
  ui::WebViewRequest::Show(ui::WebViewUrls::GetNoticeDetail("1"));
  player.WaitUntil([] { return std::ranges::count(journey::VisibleTexts(), "The gates are open") == 1; });
  player.Settle();
  Look();
}

}  // namespace
