// Components that keep objects visible on displays with a notch or rounded corners. Layouts add them:
//
//   "frame": { "@components": [ { "@type": "SafeAreaBounds", "ignore": "Horizontal" } ] }
//
// They act once, when they are created. The style "screen" and the window's dialogs have them.

#pragma once

#include <glm/vec2.hpp>

#include "engine/scene/component.h"
#include "engine/ui/rect_transform.h"

namespace scene {

// Tells whether a part of the display is hidden.
bool HasSafeArea();

// Fits its rectangle into the safe area. Its parent must fill the screen.
class SafeAreaBounds : public engine::Component {
 public:
  enum class Ignore { None, Horizontal, Vertical };  // keeps the full width or height

 protected:
  void Created() override;

 private:
  engine::Setting<Ignore> ignore{this, "ignore", Ignore::None};
};

// Moves the items of its row, column or stack into the safe area. The object itself stays unchanged.
class SafeAreaPadding : public engine::Component {
 protected:
  void Created() override;
};

// Reduces its object's scale on displays that are narrower than the reference resolution.
class SafeAreaScaler : public engine::Component {
 protected:
  void Created() override;

 private:
  engine::Setting<glm::vec2> referenceResolution{this, "referenceResolution", engine::kReferenceResolution};
};

// Moves its object by an offset.
class SafeAreaOffset : public engine::Component {
 protected:
  void Created() override;

 private:
  engine::Setting<glm::vec2> offset{this, "offset"};
};

}  // namespace scene
