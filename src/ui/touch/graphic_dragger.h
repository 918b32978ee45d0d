// Invisible areas that catch pointers.

#pragma once

#include <optional>

#include "engine/rx/subject.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointer_events.h"

namespace ui {

class GraphicCast : public engine::Graphic {
 protected:
  void BuildMesh(engine::UiMesh&, const engine::Rect&) const override {}
};

// Emits the drag of one pointer at a time.
class GraphicDragger : public GraphicCast,
                       public engine::BeginDragHandler,
                       public engine::DragHandler,
                       public engine::EndDragHandler {
 public:
  rx::Observable<engine::PointerEvent> ObserveBegin() const { return onBeginDrag; }
  rx::Observable<engine::PointerEvent> ObserveDrag() const { return onDrag; }
  // Also emits an empty event when the app resumes, as the pause may have interrupted a drag.
  rx::Observable<engine::PointerEvent> ObserveEnd() const { return onEndDrag; }

  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;

 private:
  void Created() override;

  rx::Subject<engine::PointerEvent> onBeginDrag, onDrag, onEndDrag;
  std::optional<int> pointerId;
};

}  // namespace ui
