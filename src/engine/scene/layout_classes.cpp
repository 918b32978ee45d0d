#include "engine/scene/layout_classes.h"

#include <algorithm>
#include <map>
#include <vector>

#include "engine/errors.h"
#include "engine/scene/build.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/color_tint_transmitter.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/outline.h"
#include "engine/ui/plate.h"
#include "engine/ui/scroll_area.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

// Each class is registered by its name and by its path.
using ClassTable = std::map<std::string, std::vector<Kind*>>;

void AddClass(ClassTable& table, Kind& kind) {
  for (const std::string& key : {kind.Name(), kind.Path()}) {
    auto& kinds = table[key];
    if (std::ranges::find(kinds, &kind) == kinds.end()) kinds.push_back(&kind);
  }
}

ClassTable& Classes() {
  static ClassTable table = [] {
    ClassTable widgets;
    for (Kind* const kind : {&kKind<Button>, &kKind<Canvas>, &kKind<CanvasGroup>, &kKind<ColorTintTransmitter>,
                             &kKind<ContentSizeFitter>, &kKind<Image>, &kKind<LayoutElement>, &kKind<Outline>,
                             &kKind<Plate>, &kKind<RawImage>, &kKind<RectMask>, &kKind<ScrollArea>, &kKind<Text>})
      AddClass(widgets, *kind);
    return widgets;
  }();
  return table;
}

std::string NamespaceOf(const Kind& kind) {
  const std::string path = kind.Path();
  return path.substr(0, path.size() - kind.Name().size());
}

}  // namespace

void RegisterComponent(Kind& kind) { AddClass(Classes(), kind); }

Kind& LayoutClass(const std::string& name, std::span<const Kind* const> enclosing) {
  const auto found = Classes().find(name);
  if (found == Classes().end())
    throw FormatError("A layout names the class " + name + ", which isn't registered with RegisterComponents.");
  const auto& candidates = found->second;
  if (candidates.size() == 1) return *candidates.front();
  for (auto view = enclosing.rbegin(); view != enclosing.rend(); ++view) {
    for (Kind* const kind : candidates) {
      if (NamespaceOf(*kind) == NamespaceOf(**view)) return *kind;
    }
  }
  std::string paths;
  for (const Kind* const kind : candidates) paths += (paths.empty() ? "" : " or ") + kind->Path();
  throw FormatError("Several classes are called " + name + ": write " + paths + ".");
}

}  // namespace engine
