// The web view of this platform: a fetched page's text, links and pictures in a scrolling panel.

#pragma once

#include "engine/device/web_view.h"
#include "engine/graphics/texture.h"
#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace engine {
class Button;
class HttpRequest;
class RawImage;
class ScrollArea;
class Text;
}  // namespace engine

namespace ui {

struct PageBlock;

class PageBlockView : public engine::Component {
 public:
  PageBlockView();
  ~PageBlockView() override;

  void Show(const PageBlock& block);
  void ShowPicture(engine::TexturePtr texture);
  rx::Observable<rx::Unit> ObserveClick() const;

 private:
  engine::Ref<engine::Text> heading{this, "heading"}, paragraph{this, "paragraph"};
  engine::Ref<engine::Button> link{this, "link"};
  engine::Ref<engine::Text> linkText{this, "linkText"};
  engine::Ref<engine::RawImage> picture{this, "picture"};
};

class TextWebView : public engine::Component, public engine::WebView {
 public:
  TextWebView();
  ~TextWebView() override;

  void Load(std::string_view address) override;
  // The headers name the player, so they go to the notice server only.
  void SetHeaders(const engine::HttpHeaders& value) override { headers = value; }
  void AddScheme(std::string_view value) override { scheme = value; }

 private:
  void Created() override;
  engine::Task<> Fetch(std::string address);
  engine::Task<> FetchPicture(std::string address, engine::Weak<PageBlockView> view);
  void Send(engine::HttpRequest& request, const std::string& address) const;
  void ShowBlocks(const std::vector<PageBlock>& blocks);
  void Follow(const std::string& address);

  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  engine::Template<PageBlockView> block{this, "block"};
  std::vector<engine::Weak<PageBlockView>> shown;
  engine::HttpHeaders headers;
  std::string scheme, current;
  int64_t pixels = 0, bytesLeft = 0;  // of the pictures on the page, and for them
  rx::SerialDisposable fetching;
};

}  // namespace ui
