// Shows a part of something larger, which the player or code moves.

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

  // A drag may pull the content past its ends; it springs back when it is released.
  void SetElastic(bool value) { elastic = value; }

  // From (0, 0), where the lower left end of the content is seen, to (1, 1) at its upper right one. What fits is seen
  // from its upper left corner.
  glm::vec2 NormalizedPosition() const;
  void SetNormalizedPosition(glm::vec2 value);
  void SetVerticalPosition(float value) { SetNormalizedPosition({NormalizedPosition().x, value}); }
  void SetHorizontalPosition(float value) { SetNormalizedPosition({value, NormalizedPosition().y}); }

  // Of the content, in units a second. It glides on after a drag until it loses its speed, is touched or is moved.
  glm::vec2 Velocity() const { return velocity; }
  void SetVelocity(glm::vec2 value) { velocity = value; }

  // The normalized position: once in each frame in which the content moved or changed its size, whoever did it.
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
  bool pulled = false;   // past an end
  bool showing = false;  // the bars follow, they don't lead
  Rect lastContent, lastView;
};

}  // namespace engine
