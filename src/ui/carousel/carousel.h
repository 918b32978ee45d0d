// Shows one of several pages, which the player drags, swipes or changes by buttons. Pages can also advance
// automatically and repeat endlessly. A few nodes are reused for any number of pages:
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
  int index = -1;  // the page's index; -1 for an empty place
  engine::Weak<engine::SceneObject> node;
};

class UICarousel : public engine::Widget,
                   public engine::BeginDragHandler,
                   public engine::DragHandler,
                   public engine::EndDragHandler {
 public:
  UICarousel();
  ~UICarousel() override;

  // Restarts with that number of pages.
  void Setup(int count, int index);
  // For carousels that show both neighbours of the current page, which are then emitted, too.
  void SetupRange3(int count, int index);

  // Emits when a page comes into view, so that its node must be filled.
  rx::Observable<CarouselAppearedEvent> ObserveIndexOfAppearedNode() const { return appeared; }
  rx::Observable<int> ObserveIndexOfDisappearedNode() const { return disappeared; }
  // Emits the page that was in the middle when the click began, also while the carousel turns by itself.
  rx::Observable<int> ObserveIndexOfClickedNode() const;

  void MoveNext();
  void MovePrev();
  bool IsMoving() const { return isBlocked; }  // also true before Setup
  // Turns automatic advancing on or off. `time` is counted as already elapsed.
  void SetAutoSetting(bool enable, float time = 0);
  void Resume();  // ends a movement at the last current page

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
    double begin = 0;         // in game time
    int page = 0;             // the page from which a swipe is counted
    glm::vec2 movement{0};    // movement in the last frame of the drag
    uint64_t movedFrame = 0;  // number of that frame
  };

  void SetupPages(int count, int index, bool withNeighbours);
  int IndexOf(int page) const;
  engine::SceneObject* NodeOf(int page) const;
  float Step() const;
  float Position() const;
  int NearestPage() const;
  void SetPosition(float position);
  void Center(int page);
  void SetPage(int next);
  void SlideTo(int page);
  void EndDrag();
  std::optional<int> SwipedTo(glm::vec2 distance) const;

  void ShowPages();
  void ShowDepth() const;
  void ShowNavigation() const;

  engine::Ref<engine::RectTransform> content{this, "content"};  // has the size of a page
  engine::RefList<engine::SceneObject> nodes{this, "nodes", 3, engine::Under{"content"}};
  engine::Ref<engine::Button> button{this, "button", engine::Optional};  // covers the current page
  engine::Ref<engine::Button> leftButton{this, "leftButton", engine::Optional};
  engine::Ref<engine::Button> rightButton{this, "rightButton", engine::Optional};
  engine::Ref<IndicatorGroup> indicator{this, "indicator", engine::Optional};
  engine::Setting<int> startNodeIndex{this, "startNodeIndex"};
  engine::Setting<glm::vec2> spacing{this, "spacing"};
  // Scale at a distance of one page, and in the middle.
  engine::Setting<glm::vec2> scaleRange{this, "scaleRange", glm::vec2(1, 1)};
  engine::Setting<bool> scaleRangeMinOverFade{this, "scaleRangeMinOverFade"};  // pages that are further away fade out
  engine::Setting<bool> loop{this, "loop"};
  engine::Setting<bool> isAuto{this, "auto"};
  engine::Setting<float> swipeDelta{this, "swipeDelta", 10};          // minimum movement of a swipe in its last frame
  engine::Setting<float> swipeAngle{this, "swipeAngle", 90};          // maximum angle of a swipe to the horizontal
  engine::Setting<float> swipeSpeed{this, "swipeSpeed", 500};         // of a swipe in units a second
  engine::Setting<float> swipeMulSpeed{this, "swipeMulSpeed", 6000};  // additional speed for each further page
  engine::Setting<float> duration{this, "duration", 0.5f};
  engine::Setting<engine::Curve> curve{this, "curve", engine::Curve::EaseInOut()};
  engine::Setting<float> autoInterval{this, "autoInterval", 5};

  rx::Subject<CarouselAppearedEvent> appeared;
  rx::Subject<int> disappeared;
  int pageCount = 0;
  int page = 0;         // the current page, or the last one during a movement
  int pressedPage = 0;  // the page in the middle when the button was last pressed
  Range visible;
  bool showsNeighbours = false;
  bool isBlocked = true;  // true while moving, and before Setup
  float autoDeltaTime = 0;
  std::optional<Drag> drag;
  rx::SerialDisposable slide;
};

}  // namespace ui
