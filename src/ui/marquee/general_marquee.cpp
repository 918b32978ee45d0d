#include "ui/marquee/general_marquee.h"

#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "scene/navigation/transition.h"
#include "ui/messages/general_message_view.h"
#include "ui/messages/shown_view.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace ui {

using engine::Task;

GeneralMarqueeView::GeneralMarqueeView() = default;
GeneralMarqueeView::~GeneralMarqueeView() = default;

Task<> GeneralMarqueeView::PlayAnimationForEnter() const { return PlayEnter(tweenInvoker); }
Task<> GeneralMarqueeView::PlayAnimationForExit() const { return PlayExit(tweenInvoker); }

Task<> GeneralMarqueeView::ShowMessage(std::string message) {
  text->SetText(message);
  auto& place = text->Rectangle();
  const float width = text->PreferredWidth(), band = engine::RectTransform::Of(Object()).Size().x,
              y = place.AnchoredPosition().y;
  place.SetWidth(width);
  const auto move = [label = engine::Weak<engine::RectTransform>(place), y](float x) {
    if (label) label->SetAnchoredPosition({x, y});
  };
  engine::Tween run = engine::Tween::FromTo(band, -width, (width + band) / speed, move);
  rx::CompositeDisposable running;
  running << run.Play().Owned();
  co_await run;
}

GeneralMarquee::GeneralMarquee() {
  subscriptions << scene::LifeCycle::ObserveStarted().Subscribe([this](auto) { Reset(); })
                << isEnable.Subscribe([this](bool isOn) {
                     if (!isOn) Reset();
                   })
                << suspendRequest->Observe()
                       .Select([](int count) { return count < 1; })
                       .DistinctUntilChanged()
                       .Subscribe([this](bool isFree) { Enable(isFree); });
}

void GeneralMarquee::Reset() {
  messages.clear();
  running.Dispose();
}

void GeneralMarquee::Post(std::string text) {
  if (!IsEnable()) return;
  messages.push_back(std::move(text));
  if (!running || running.IsDone()) running = Run();
}

rx::Guard GeneralMarquee::Suspend() {
  suspendRequest->Set(suspendRequest->Value() + 1);
  return rx::Guard([weak = std::weak_ptr(suspendRequest)] {
    if (const auto count = weak.lock()) count->Set(count->Value() - 1);
  });
}

Task<> GeneralMarquee::Run() {
  auto* const layer = FindLayer(scene::Window::Hierarchy::GeneralUI);
  if (!layer) co_await engine::Never();
  const ShownView<GeneralMarqueeView> view(*layer);
  while (view && !messages.empty()) {
    co_await view->PlayAnimationForEnter();
    while (view && !messages.empty()) {
      const std::string next = messages.front();
      messages.pop_front();
      const auto shown = view->ShowMessage(next);
      co_await shown;
    }
    if (view) co_await view->PlayAnimationForExit();
  }
}

}  // namespace ui
