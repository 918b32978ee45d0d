// Screens on devices whose notch or corners hide a part of the display. Layouts put these on what must stay in sight:
//
//   "frame": { "@components": [ { "@type": "SafeAreaBounds", "ignore": "Horizontal" } ] }
//
// They act once, when they are created. The style "screen" and the window's dialogs have them.

#pragma once

#include <glm/vec2.hpp>

#include "engine/scene/component.h"
#include "engine/ui/rect_transform.h"

namespace scene {

// Whether any of the display is hidden.
bool HasSafeArea();

// Fits its rectangle, which must hang on one as large as the screen, into the part in sight.
class SafeAreaBounds : public engine::Component {
 public:
  enum class Ignore { None, Horizontal, Vertical };  // stays as wide or as high as the screen

 protected:
  void Created() override;

 private:
  engine::Setting<Ignore> ignore{this, "ignore", Ignore::None};
};

// Keeps the items of its row, column or stack in sight. The object itself, with its picture, stays as it is.
class SafeAreaPadding : public engine::Component {
 protected:
  void Created() override;
};

// Makes its object smaller where the display is narrower than what the screen was drawn for.
class SafeAreaScaler : public engine::Component {
 protected:
  void Created() override;

 private:
  engine::Setting<glm::vec2> referenceResolution{this, "referenceResolution", engine::kReferenceResolution};
};

// Moves its object a little.
class SafeAreaOffset : public engine::Component {
 protected:
  void Created() override;

 private:
  engine::Setting<glm::vec2> offset{this, "offset"};
};

}  // namespace scene
