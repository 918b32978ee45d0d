#include "engine/simulation/inspection.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/errors.h"
#include "engine/scene/build.h"
#include "engine/simulation/pointer.h"
#include "engine/sound/movie_surface.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/selectable.h"
#include "engine/ui/text.h"

namespace engine::simulation {
namespace {

constexpr float kTolerance = 1.5f;
constexpr auto kActive = SceneObject::Which::ActiveOnly;

Rect OnScreen(const RectTransform& rect) {
  const auto corners = rect.WorldCorners();
  return Rect::Between(glm::min(corners[0], corners[2]), glm::max(corners[0], corners[2]));
}

bool LiesIn(const Rect& inner, const Rect& outer) {
  return inner.x >= outer.x - kTolerance && inner.y >= outer.y - kTolerance &&
         inner.XMax() <= outer.XMax() + kTolerance && inner.YMax() <= outer.YMax() + kTolerance;
}

bool IsFadedOut(const SceneObject& object) {
  for (const SceneObject* above = &object; above; above = above->Parent()) {
    const auto* const group = above->Get<CanvasGroup>();
    if (group && group->IsEnabled() && group->Alpha() <= 0) return true;
  }
  return false;
}

// Returns the nearest mask that hides a part of the object, or null.
const RectMask* MaskOver(SceneObject& object) {
  const Rect place = OnScreen(RectTransform::Of(object));
  for (const SceneObject* above = object.Parent(); above; above = above->Parent()) {
    const auto* const mask = above->Get<RectMask>();
    if (mask && !LiesIn(place, OnScreen(mask->Rectangle()))) return mask;
  }
  return nullptr;
}

// Tells whether the player can bring the object into view. Any content of a scroll area can be scrolled there; other
// masks are those of pages, which can be turned.
bool CanBeBroughtIn(SceneObject& object, const RectMask& mask) {
  const auto* const area = mask.Object().GetInParents<ScrollArea>();
  if (!area || !area->Content() || area->Viewport() != &mask.Rectangle()) return true;
  return LiesIn(OnScreen(RectTransform::Of(object)), OnScreen(*area->Content()));
}

// Tells whether a word is broken because the text is too narrow. East Asian text has no blanks between words.
bool CutsAWord(const Text& text) {
  const auto belongsToAWord = [](const Letter& letter) {
    return letter.character > U' ' && letter.character != U'-' && letter.character < 0x2e80;
  };
  const auto paragraphs = BreakLines(text.String(), text.Style());
  size_t paragraph = 0, end = 0;
  for (const TextLine& line : text.Lines()) {
    const auto& letters = paragraphs[paragraph].letters;
    end += line.letters.size();
    // Leading blanks may leave the first line empty.
    if (end > 0 && end < letters.size() && belongsToAWord(letters[end - 1]) && belongsToAWord(letters[end]))
      return true;
    while (end < letters.size() && letters[end].character == U' ') ++end;
    if (end < letters.size()) continue;
    ++paragraph;
    end = 0;
  }
  return false;
}

// Tells whether a press is lost on a button: neither code nor another component of its object handles it.
bool IsWithoutEffect(const SceneObject& object) {
  const auto* const button = object.Get<Button>();
  return button && !button->HasEffect() && std::ranges::none_of(object.Components(), [button](Component* component) {
           return component != button && component->IsEnabled() &&
                  (dynamic_cast<PointerClickHandler*>(component) || dynamic_cast<PointerDownHandler*>(component));
         });
}

void InspectText(const Text& text, std::vector<std::string>& faults) {
  if (text.String().empty() || !text.IsEnabled() || IsFadedOut(text.Object())) return;
  const auto report = [&](const char* what) {
    faults.push_back(Format("The text \"{0}\" of {1} leaves {2}.", text.String(), text.Object().Path(), what));
  };
  if (text.Overflows())
    report("its rectangle");
  else if (!text.IsTruncated() && CutsAWord(text))
    faults.push_back(Format("A word of the text \"{0}\" of {1} is cut in two.", text.String(), text.Object().Path()));
  if (!text.Object().GetInParents<RectMask>() && !LiesIn(OnScreen(text.Rectangle()), ScreenRect()))
    report("the screen");
  if (!text.Style().richText && text.String().find("</") != std::string::npos)
    faults.push_back(
        Format("The text \"{0}\" of {1} shows its tags: use SetRichText.", text.String(), text.Object().Path()));
}

// Coloured rectangles are plain on purpose, and movies are invisible until their first picture is decoded.
void InspectPicture(Graphic& graphic, std::vector<std::string>& faults) {
  const auto* const image = dynamic_cast<Image*>(&graphic);
  const auto* const raw = dynamic_cast<MovieSurface*>(&graphic) ? nullptr : dynamic_cast<RawImage*>(&graphic);
  const bool isBlank = image ? !image->Sprite() && image->Type() != ImageType::Filled : raw && !raw->Texture();
  const glm::vec2 size = graphic.Rectangle().Size();
  if (isBlank && graphic.IsEnabled() && graphic.Color() == kWhite && graphic.Tint().a > 0 && size.x > 0 && size.y > 0 &&
      !IsFadedOut(graphic.Object()))
    faults.push_back(graphic.Object().Path() + " shows no picture: give it one, or hide it.");
}

void InspectBox(const Box& box, std::vector<std::string>& faults) {
  const Rect place = OnScreen(box.Rectangle());
  for (const SceneObject* const child : box.Object().Children()) {
    const auto* const element = child->Get<LayoutElement>();
    const auto* const rect = RectTransform::Find(*child);
    // Scaled or rotated objects may exceed their box on purpose.
    if (!child->IsActive() || !rect || (element && element->IsFloating()) ||
        child->Transform().LocalScale() != glm::vec3(1))
      continue;
    if (!LiesIn(OnScreen(*rect), place)) faults.push_back(child->Path() + " leaves its row or column.");
  }
}

}  // namespace

std::vector<SceneObject*> Controls(const SceneObject& root) {
  std::vector<SceneObject*> controls;
  for (Component* const component : root.GetAllInChildren<Component>(kActive)) {
    const bool listens = dynamic_cast<PointerClickHandler*>(component) ||
                         dynamic_cast<PointerDownHandler*>(component) || dynamic_cast<DragHandler*>(component);
    SceneObject& object = component->Object();
    if (!listens || !component->IsEnabled() || !RectTransform::Find(object)) continue;
    const auto* const selectable = object.Get<Selectable>();
    if (selectable && !selectable->IsUsable()) continue;
    if (controls.empty() || controls.back() != &object) controls.push_back(&object);
  }
  return controls;
}

std::vector<std::string> LayoutFaults(const SceneObject& root) {
  std::vector<std::string> faults;
  for (const auto& part : MissingParts(root)) faults.push_back("The part " + part + " is missing.");
  for (const Text* const text : root.GetAllInChildren<Text>(kActive)) InspectText(*text, faults);
  for (Graphic* const graphic : root.GetAllInChildren<Graphic>(kActive)) InspectPicture(*graphic, faults);
  for (const Box* const box : root.GetAllInChildren<Box>(kActive)) InspectBox(*box, faults);
  return faults;
}

std::vector<std::string> TouchFaults(const SceneObject& root) {
  std::vector<std::string> faults;
  for (SceneObject* const control : Controls(root)) {
    if (!control->Get<Selectable>() || IsFadedOut(*control)) continue;
    if (const RectMask* const mask = MaskOver(*control)) {
      if (!CanBeBroughtIn(*control, *mask)) faults.push_back(control->Path() + " can't be scrolled into view.");
      continue;
    }
    if (!LiesIn(OnScreen(RectTransform::Of(*control)), ScreenRect()))
      faults.push_back(control->Path() + " leaves the screen.");
    try {
      TouchablePoint(*control);
    } catch (const InvalidOperation& unreachable) {
      faults.push_back(unreachable.what());
    }
  }
  return faults;
}

std::vector<std::string> IdleButtons(const SceneObject& root) {
  std::vector<std::string> faults;
  for (const SceneObject* const control : Controls(root)) {
    if (IsWithoutEffect(*control) && !IsFadedOut(*control))
      faults.push_back(control->Path() + " does nothing when it is pressed: disable it, or leave it out.");
  }
  return faults;
}

}  // namespace engine::simulation
