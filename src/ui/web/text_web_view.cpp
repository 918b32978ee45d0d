#include "ui/web/text_web_view.h"

#include "app/text/localized_format_string.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "engine/errors.h"
#include "engine/graphics/image_file.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/net/http_request.h"
#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"
#include "ui/web/text_page.h"
#include "ui/web/web_view_request.h"

namespace ui {
namespace {

constexpr std::chrono::seconds kPageTimeout{20};
// For all pictures on a page, as a thousand files can take gigabytes together.
constexpr int64_t kMostPixels = 32 << 20, kMostBytes = 32 << 20;

bool IsOnNoticeServer(std::string_view address) {
  const std::string origin = OriginOf(address);
  return !origin.empty() && origin == OriginOf(WebViewUrls::NoticeServer());
}

// Takes the file of a picture if there is still room for it.
class PictureFile : public engine::DownloadHandler {
 public:
  explicit PictureFile(int64_t& room) : room(room) {}

  bool ReceiveData(std::string_view data) override {
    room -= std::ssize(data);
    content += data;
    return room >= 0;
  }
  const std::string& Content() const { return content; }

 private:
  int64_t& room;
  std::string content;
};

}  // namespace

PageBlockView::PageBlockView() = default;
PageBlockView::~PageBlockView() = default;

void PageBlockView::Show(const PageBlock& block) {
  using enum PageBlock::Kind;
  heading->Object().SetActive(block.kind == Heading);
  paragraph->Object().SetActive(block.kind == Paragraph);
  link->Object().SetActive(block.kind == Link);
  picture->Object().SetActive(false);  // until it has come
  if (block.kind == Picture) return;
  (block.kind == Heading ? heading : block.kind == Link ? linkText : paragraph)->SetRichText(block.text);
}

void PageBlockView::ShowPicture(engine::TexturePtr texture) {
  picture->SetTexture(std::move(texture));
  picture->Object().SetActive(true);
}

rx::Observable<rx::Unit> PageBlockView::ObserveClick() const { return link->ObserveClick(); }

TextWebView::TextWebView() = default;
TextWebView::~TextWebView() = default;

void TextWebView::Created() {
  subscriptions << [this] { fetching.Dispose(); };
}

void TextWebView::Load(std::string_view address) {
  current = address;
  ShowBlocks({});
  fetching = Fetch(current).Owned();
}

void TextWebView::Send(engine::HttpRequest& request, const std::string& address) const {
  if (IsOnNoticeServer(address)) {
    for (const auto& [name, value] : headers) request.SetHeader(name, value);
  }
  request.SetTimeout(kPageTimeout);
  request.Send();
}

// A page is whole without a picture that doesn't come, or has an unknown format.
engine::Task<> TextWebView::FetchPicture(std::string address, engine::Weak<PageBlockView> view) {
  engine::HttpRequest request(address);
  const auto file = std::make_shared<PictureFile>(bytesLeft);
  request.SetDownloadHandler(file);
  Send(request, address);
  co_await engine::Until([&request] { return request.IsDone(); });
  if (!view) co_return;
  if (bytesLeft < 0 || pixels > kMostPixels)
    co_return engine::LogWarning("The page has too many pictures for " + address);
  if (request.Result() != engine::HttpResult::Success) co_return;
  engine::TexturePtr texture;
  try {
    texture = engine::ReadTexture(address, file->Content());
  } catch (const engine::FormatError& problem) {
    engine::LogWarning("The picture " + address + " is left out: " + problem.what());
    co_return;
  }
  pixels += int64_t{texture->width} * texture->height;
  if (pixels > kMostPixels) co_return engine::LogWarning("The page has too many pictures for " + address);
  view->ShowPicture(std::move(texture));
  engine::LayoutNow(Object());
}

engine::Task<> TextWebView::Fetch(std::string address) {
  constexpr double kQuick = 0.3;  // seconds; a notice for less would only flash
  const rx::Guard notice(
      engine::FrameLoop::Current().AfterSeconds(kQuick, [this] { ShowBlocks({{.text = app::Term("Web/Loading")}}); }));
  engine::HttpRequest request(address);
  Send(request, address);
  co_await engine::Until([&request] { return request.IsDone(); });
  if (IsDestroyed()) co_return;  // closed earlier in this frame
  if (request.Result() == engine::HttpResult::Success && request.Body())
    ShowBlocks(ParseTextPage(*request.Body()));
  else
    ShowBlocks({{.text = app::Term("Web/Failed")}, {PageBlock::Kind::Link, app::Term("Web/Retry"), address}});
}

void TextWebView::ShowBlocks(const std::vector<PageBlock>& blocks) {
  for (const auto& view : std::exchange(shown, {})) view->Object().Destroy();
  pixels = 0;
  bytesLeft = kMostBytes;
  engine::RectTransform& content = *scrollRect->Content();
  for (const PageBlock& item : blocks) {
    PageBlockView& view = engine::Instantiate(*block, &content.Object());
    view.Show(item);
    view.Subscriptions() << view.ObserveClick().Subscribe(
        [this, link = item.address](auto) { Follow(ResolveLink(current, link)); });
    if (item.kind == PageBlock::Kind::Picture)
      view.Subscriptions() << FetchPicture(ResolveLink(current, item.address), &view).Owned();
    shown.emplace_back(&view);
  }
  engine::LayoutNow(Object());
  scrollRect->SetVerticalPosition(1);
}

// Other sites open in the browser: only the notice server's pages may send messages to the client.
void TextWebView::Follow(const std::string& address) {
  if (address.starts_with(scheme + "://")) {
    if (IsOnNoticeServer(current)) message.OnNext(engine::WebViewMessage::Parse(address));
  } else if (IsOnNoticeServer(address) || address == current) {
    Load(address);
  } else {
    engine::AppServices().system->OpenAddress(address);
  }
}

}  // namespace ui
