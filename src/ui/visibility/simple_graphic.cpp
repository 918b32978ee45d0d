#include "ui/visibility/simple_graphic.h"

#include "engine/ui/graphic.h"

namespace ui {

SimpleGraphic::SimpleGraphic() = default;
SimpleGraphic::~SimpleGraphic() = default;

void SimpleGraphic::Created() {
  if (graphic) subscriptions << StartCopyVisibility(visibility->ObserveState(), *graphic);
}

}  // namespace ui
