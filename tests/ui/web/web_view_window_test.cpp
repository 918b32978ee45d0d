/*
 * Opens pages from local HTTP hosts in the web view window and checks what it shows, requests and
 * does. A test sets the host's answers, opens the page through WebViewRequest and steps the loop
 * in real time until the expected text appears. Links with the vellomarin scheme carry commands to
 * the window, which the tests give by pressing the link or by handing over a message.
 */
#include "ui/web/web_view_window.h"

#include "app/build_information/build_information.h"
#include "engine/device/web_view.h"
#include "engine/drawing/png_file.h"
#include "engine/log.h"
#include "engine/ui/image.h"
#include "loopback/http_host.h"
#include "net/web_config.h"
#include "support/expected_error.h"
#include "support/pointer.h"
#include "ui/web/web_view_request.h"
#include "ui/window_test.h"

namespace ui {
namespace {

struct WebViews : WindowTest {
  WebViews() {
    // Both the notice pages and the world's domain lead to this host, which makes it the server
    // that may receive the session.
    WebViewUrls::NoticeServer() = notices.Url();
    net::ProtoHttpConfig::ChangeWorld({.domain = notices.Url()});
    net::ProtoHttpConfig::SetSessionId("secret");
  }
  // Compares whole strings, not parts of them. The answers arrive over a real connection, so the
  // loop has to run in real time.
  bool Shows(const std::string& words) {
    return support::StepInRealTime(loop, [&] {
      return std::ranges::any_of(Shown<engine::Text>(), [&](const auto* text) { return text->String() == words; });
    });
  }
  // Looks at the first call only and throws if there was none, so wait for the page before asking.
  // Only the header's value is compared, whatever its name.
  static bool HasSession(const loopback::HttpHost& host) {
    const auto calls = host.Calls();
    return std::ranges::any_of(calls.at(0).headers, [](const auto& header) { return header.second == "secret"; });
  }

  loopback::HttpHost notices;
};

TEST_F(WebViews, PageCanCloseItsDialog) {
  notices.On("/help/top", loopback::Answers("<a href='vellomarin://close-webview'>Done</a>"));
  const auto showing = WebViewRequest::ShowAsync(WebViewUrls::GetHelp());
  ASSERT_TRUE(Shows("Done"));
  EXPECT_TRUE(HasSession(notices));
  support::Press("link");
  EXPECT_TRUE(loop.StepUntil([&] { return showing.IsDone(); }));
}

TEST_F(WebViews, OtherServersReceiveNoSession) {
  loopback::HttpHost other;
  other.On("/page", loopback::Answers("<a href='vellomarin://open-uri?uri=https://x'>Open</a>"));
  WebViewRequest::Show(other.Url("/page"));
  ASSERT_TRUE(Shows("Open"));
  support::Press("link");
  // The page came from a server outside the world, so its request carries no session, and its link
  // to another address opens nothing.
  EXPECT_FALSE(HasSession(other));
  EXPECT_THAT(services.system->opened, testing::IsEmpty());
}

TEST_F(WebViews, PicturesInOtherFormatsAreLeftOut) {
  notices.On("/help/top", loopback::Answers("<img src='/a.gif'>Help<img src='/b.svg'>"));
  notices.On("/a.gif", loopback::Answers("GIF89a"));
  notices.On("/b.svg", loopback::Answers("<svg viewBox='0 0 9 5'></svg>"));
  WebViewRequest::Show(WebViewUrls::GetHelp());
  ASSERT_TRUE(Shows("Help"));
  const auto pictures = [this] {
    std::vector<int> widths;
    for (const auto* picture : Shown<engine::RawImage>())
      if (picture->Texture()) widths.push_back(picture->Texture()->width);
    return widths;
  };
  // Three calls are the page and its two pictures. Waiting for all of them ensures that the GIF
  // was requested too, and the width of 9 comes from the SVG's view box.
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return notices.Calls().size() == 3 && !pictures().empty(); }));
  EXPECT_THAT(pictures(), testing::ElementsAre(9));
}

TEST_F(WebViews, PicturesCantFillTheMemory) {
  const std::string png = engine::EncodePng(9, 9, [](int) { return std::vector<engine::Color32>(9); });
  notices.On("/help/top", loopback::Answers("Help<img src='/large.png'>"));
  // The picture measures only 9 by 9, but 40 MiB of filler follow it, so the limit has to count
  // the bytes received and not just the pixels.
  notices.On("/large.png", loopback::Answers(png + std::string(40 << 20, 'x')));
  const engine::LogCapture log;
  WebViewRequest::Show(WebViewUrls::GetHelp());
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return log.Contains("too many pictures"); }));
}

TEST_F(WebViews, NoticeIdMayContainParameters) {
  // The id is inserted without escaping, so "tab=2" becomes a parameter of its own between the id
  // and the page.
  EXPECT_THAT(WebViewUrls::GetNoticeDetail("12&tab=2"), testing::HasSubstr("&id=12&tab=2&page=1"));
}

TEST_F(WebViews, FailedPageCanBeReloaded) {
  // Calls are numbered from 1: the first fails, and the one made by pressing the link on the error
  // page succeeds.
  notices.On("/help/top",
             [](const auto& call) { return call.number == 1 ? loopback::Fails(500) : loopback::Answers("Help"); });
  WebViewRequest::Show(WebViewUrls::GetHelp());
  ASSERT_TRUE(Shows("Web/Failed"));
  support::Press("link");
  EXPECT_TRUE(Shows("Help"));
}

TEST_F(WebViews, InvalidMessagesAreLogged) {
  // No answer is set for the page, because the messages go straight to the window and don't depend
  // on its content.
  WebViewRequest::Show(WebViewUrls::GetHelp());
  const std::pair<std::string, const char*> cases[] = {{"open-uri", "Required param (uri)."},
                                                       {"open-email?type=x", "Undefined type x."},
                                                       {"target?", "Invalid message"},
                                                       {"other", "Undefined path (other)."}};
  for (const auto& [message, text] : cases) {
    // Lives for one round of the loop, so each message is matched with its own error text.
    const support::ExpectedError error(text);
    loop.Step();
    Shown<WebViewWindow>().at(0)->HandleMessage(engine::WebViewMessage::Parse("vellomarin://" + message));
  }
}

}  // namespace
}  // namespace ui
