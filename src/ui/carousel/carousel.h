// Pages beside each other, one at a time in the middle. The player drags them, flicks them or presses the buttons; they
// may turn by themselves and go round. A few nodes take turns in showing any number of pages:
//
//   subscriptions << banners->ObserveIndexOfAppearedNode().Subscribe([this](const auto& page) {
//     page.node->template Get<engine::RawImage>()->SetTexture(pictures[page.index]);
//   });
//   banners->Setup(pictures.size(), 0);

#pragma once

#include <optional>

#include "engine/animation/curve.h"
#include "engine/rx/subject.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/widget.h"

namespace engine {
class Button;
}

namespace ui {

class IndicatorGroup;

struct CarouselAppearedEvent {
  int index = -1;  // of the page; -1: none, the place is empty
  engine::Weak<engine::SceneObject> node;
};

class UICarousel : public engine::Widget,
                   public engine::BeginDragHandler,
                   public engine::DragHandler,
                   public engine::EndDragHandler {
 public:
  UICarousel();
  ~UICarousel() override;

  // Starts anew with so many pages.
  void Setup(int count, int index);
  // For carousels whose neighbours are seen beside the page in the middle: both are told too.
  void SetupRange3(int count, int index);

  // Time to fill a node: its page comes into view.
  rx::Observable<CarouselAppearedEvent> ObserveIndexOfAppearedNode() const { return appeared; }
  rx::Observable<int> ObserveIndexOfDisappearedNode() const { return disappeared; }
  // The page in the middle, while nothing moves.
  rx::Observable<int> ObserveIndexOfClickedNode() const;

  void MoveNext();
  void MovePrev();
  bool IsMoving() const { return isBlocked; }  // or has no pages yet
  // Whether it turns by itself. A time above 0 counts as waited already.
  void SetAutoSetting(bool enable, float time = 0);
  void Resume();  // rests at once on the page that was last in the middle

  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;

 protected:
  void Created() override;
  void Update() override;

 private:
  // Pages are numbered on without end in both directions, so that going round has no seam.
  struct Range {
    int first = 0, last = -1;
    bool Contains(int page) const { return page >= first && page <= last; }
  };
  struct Drag {
    int pointerId = 0;
    double begin = 0;         // game time
    int page = 0;             // from which a flick counts
    glm::vec2 movement{0};    // in the last frame …
    uint64_t movedFrame = 0;  // … which was this one
  };

  void SetupPages(int count, int index, bool withNeighbours);
  int IndexOf(int page) const;
  engine::SceneObject* NodeOf(int page) const;
  float Step() const;
  float Position() const;
  void SetPosition(float position);
  void Center(int page);
  void SetPage(int next);
  void SlideTo(int page);
  void EndDrag();
  std::optional<int> SwipedTo(glm::vec2 distance) const;

  void ShowPages();
  void ShowDepth() const;
  void ShowNavigation() const;

  engine::Ref<engine::RectTransform> content{this, "content"};  // as large as a page
  engine::RefList<engine::SceneObject> nodes{this, "nodes", 3, engine::Under{"content"}};
  engine::Ref<engine::Button> button{this, "button", engine::Optional};  // lies over the page in the middle
  engine::Ref<engine::Button> leftButton{this, "leftButton", engine::Optional};
  engine::Ref<engine::Button> rightButton{this, "rightButton", engine::Optional};
  engine::Ref<IndicatorGroup> indicator{this, "indicator", engine::Optional};
  engine::Setting<int> startNodeIndex{this, "startNodeIndex"};
  engine::Setting<glm::vec2> spacing{this, "spacing"};
  engine::Setting<glm::vec2> scaleRange{this, "scaleRange", glm::vec2(1, 1)};  // one page off the middle, and in it
  engine::Setting<bool> scaleRangeMinOverFade{this, "scaleRangeMinOverFade"};  // what is farther off fades away
  engine::Setting<bool> loop{this, "loop"};
  engine::Setting<bool> isAuto{this, "auto"};
  engine::Setting<float> swipeDelta{this, "swipeDelta", 10};          // the least movement in the last frame of a drag
  engine::Setting<float> swipeAngle{this, "swipeAngle", 90};          // that it may be off the horizontal
  engine::Setting<float> swipeSpeed{this, "swipeSpeed", 500};         // of a flick, in units a second
  engine::Setting<float> swipeMulSpeed{this, "swipeMulSpeed", 6000};  // for each further page of it
  engine::Setting<float> duration{this, "duration", 0.5f};
  engine::Setting<engine::Curve> curve{this, "curve", engine::Curve::EaseInOut()};
  engine::Setting<float> autoInterval{this, "autoInterval", 5};

  rx::Subject<CarouselAppearedEvent> appeared;
  rx::Subject<int> disappeared;
  int pageCount = 0;
  int page = 0;  // in the middle, or left last
  Range visible;
  bool showsNeighbours = false;
  bool isBlocked = true;  // it moves, or has no pages yet
  float autoDeltaTime = 0;
  std::optional<Drag> drag;
  rx::SerialDisposable slide;
};

}  // namespace ui
