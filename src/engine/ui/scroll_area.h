// Shows a part of larger content, which the player or code can scroll.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/scroll_handler.h"
#include "engine/ui/widget.h"
#include "engine/values/rect.h"

namespace engine {

class Scrollbar;

class ScrollArea : public Widget,
                   public ScrollHandler,
                   public BeginDragHandler,
                   public DragHandler,
                   public EndDragHandler,
                   public WheelHandler {
 public:
  ScrollArea();
  ~ScrollArea() override;

  RectTransform* Viewport() const;
  RectTransform* Content() const;
  void SetContent(RectTransform* value);
  Scrollbar* VerticalScrollbar() const;
  void SetDirections(bool horizontally, bool vertically);

  // If set, a drag may pull the content beyond its ends; it springs back after the release.
  void SetElastic(bool value) { elastic = value; }

  // The scroll position, from (0, 0) at the lower left end of the content to (1, 1) at the upper right one. Content
  // that fits is shown from its upper left corner.
  glm::vec2 NormalizedPosition() const;
  void SetNormalizedPosition(glm::vec2 value);
  void SetVerticalPosition(float value) { SetNormalizedPosition({NormalizedPosition().x, value}); }
  void SetHorizontalPosition(float value) { SetNormalizedPosition({value, NormalizedPosition().y}); }

  // The content's speed in units a second. After a drag it continues until it slows down, is touched or is set.
  glm::vec2 Velocity() const { return velocity; }
  void SetVelocity(glm::vec2 value) { velocity = value; }

  // Emits the normalised position once in each frame in which the content has moved or changed its size, for any
  // reason.
  rx::Observable<glm::vec2> ObserveScroll() const { return scrolled.Observe(); }

  void OnTouch(PointerEvent& event) override;
  bool CanScroll(glm::vec2 way) const override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnWheel(glm::vec2 notches) override;

 protected:
  void Created() override;
  void Started() override;
  void LateUpdate() override;

 private:
  const RectTransform& View() const;
  Rect ContentInView() const;
  void MoveContent(glm::vec2 distance);
  void MoveWithin(glm::vec2 distance);
  glm::vec2 DistanceBack(glm::vec2 after) const;
  void Pull(glm::vec2 distance);
  void SpringBack(double seconds);
  void Glide(double seconds);
  void ShowPosition();

  Ref<RectTransform> viewport{this, "viewport", Optional};
  Ref<RectTransform> content{this, "content", Under{"viewport"}};
  Ref<Scrollbar> horizontalScrollbar{this, "horizontalScrollbar", Optional};
  Ref<Scrollbar> verticalScrollbar{this, "verticalScrollbar", Optional};
  Setting<bool> horizontal{this, "horizontal", true};
  Setting<bool> vertical{this, "vertical", true};
  Setting<bool> elastic{this, "elastic"};

  rx::Subject<glm::vec2> scrolled;
  glm::vec2 velocity{0};
  bool dragging = false;
  bool pulled = false;   // beyond an end
  bool showing = false;  // the scrollbars are being updated, so ignore their changes
  Rect lastContent, lastView;
};

}  // namespace engine
