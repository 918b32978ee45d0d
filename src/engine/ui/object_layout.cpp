#include "engine/ui/object_layout.h"

#include <algorithm>
#include <glm/vec4.hpp>

#include "engine/errors.h"
#include "engine/scene/layers.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/box.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/theme.h"

namespace engine {
namespace {

// In the order of BoxFlow.
constexpr std::string_view kFlowKeys[] = {"@row", "@column", "@grid", "@stack"};

constexpr std::string_view kObjectKeys[] = {
    "@name",   "@type",   "@count", "@components", "@children", "@plate",     "@label",     "@icon",    "@row",
    "@column", "@grid",   "@stack", "@columns",    "@gap",      "@padding",   "@align",     "@justify", "@size",
    "@width",  "@height", "@grow",  "@self",       "@minWidth", "@minHeight", "@maxHeight", "@at",      "@margin",
    "@offset", "@area",   "@rect",  "@position",   "@angles",   "@scale",     "@layer",     "@active",
};

// The anchors for the values of "@at". If minimum and maximum differ, the object is stretched between them.
constexpr struct Spot {
  std::string_view name;
  glm::vec2 min, max;
} kSpots[] = {
    {"UpperLeft", {0, 1}, {0, 1}},
    {"UpperCenter", {0.5f, 1}, {0.5f, 1}},
    {"UpperRight", {1, 1}, {1, 1}},
    {"MiddleLeft", {0, 0.5f}, {0, 0.5f}},
    {"MiddleCenter", {0.5f, 0.5f}, {0.5f, 0.5f}},
    {"MiddleRight", {1, 0.5f}, {1, 0.5f}},
    {"LowerLeft", {0, 0}, {0, 0}},
    {"LowerCenter", {0.5f, 0}, {0.5f, 0}},
    {"LowerRight", {1, 0}, {1, 0}},
    {"Top", {0, 1}, {1, 1}},
    {"Bottom", {0, 0}, {1, 0}},
    {"Left", {0, 0}, {0, 1}},
    {"Right", {1, 0}, {1, 1}},
    {"Fill", {0, 0}, {1, 1}},
};

// Null removes a value that a style has set.
bool Says(const Layout& value) { return value && !value.IsNone(); }

// Reads a number or the name of a size in the theme.
float LengthOf(const Layout& value, float otherwise = 0) {
  if (!Says(value)) return otherwise;
  return value.IsText() ? ThemeSize(value.Text()) : static_cast<float>(value.Number());
}

// Reads one length for both axes, or [horizontal, vertical].
glm::vec2 LengthsOf(const Layout& value, float otherwise = 0) {
  if (!value.IsList()) return glm::vec2(LengthOf(value, otherwise));
  if (value.Size() != 2) throw FormatError("A layout gives a list where it takes one size or [horizontal, vertical].");
  return {LengthOf(value[0]), LengthOf(value[1])};
}

void CheckObjectKeys(const Layout& layout) {
  for (const auto& [name, value] : layout.Entries()) {
    if (name.starts_with('@') && std::ranges::find(kObjectKeys, name) == std::end(kObjectKeys))
      throw FormatError("A layout has the key '" + name + "'; docs/layouts.md lists the keys that there are.");
  }
}

void ApplySize(SceneObject& object, const Layout& layout) {
  constexpr std::string_view kKeys[] = {"@size",      "@width",     "@height", "@minWidth",
                                        "@minHeight", "@maxHeight", "@grow",   "@self"};
  if (std::ranges::none_of(kKeys, [&](std::string_view key) { return Says(layout[key]); })) return;
  auto& element = object.GetOrAdd<LayoutElement>();
  ElementRules rules = element.Rules();
  layout.Read(rules);
  element.SetRules(rules);
}

void Float(SceneObject& object, const RectPlace& place) {
  RectTransform::Of(object).SetPlace(place);
  object.GetOrAdd<LayoutElement>().SetFloating(true);
}

void PlaceAtSpot(SceneObject& object, const Layout& layout) {
  const std::string name = layout["@at"].Text();
  const auto* const spot = std::ranges::find(kSpots, name, &Spot::name);
  if (spot == std::end(kSpots))
    throw FormatError("\"@at\" is UpperLeft to LowerRight, Top, Bottom, Left, Right or Fill, but not " + name + ".");
  const glm::vec2 pivot = (spot->min + spot->max) / 2.f, stretch = spot->max - spot->min;
  const glm::vec2 margin = LengthsOf(layout["@margin"]);
  const glm::vec2 position = margin * (1.f - 2.f * pivot) + LengthsOf(layout["@offset"]);
  Float(object, {spot->min, spot->max, pivot, position, -2.f * margin * stretch});
  if (stretch != glm::vec2(1)) object.GetOrAdd<ContentSizeFitter>().SetFit(stretch.x == 0, stretch.y == 0);
}

void ApplyPlace(SceneObject& object, const Layout& layout) {
  if (Says(layout["@at"])) PlaceAtSpot(object, layout);
  if (const Layout given = layout["@area"]; Says(given)) {
    glm::vec4 share;
    given.Read(share);
    Float(object, {{share.x, share.y}, {share.z, share.w}, {0.5f, 0.5f}, {0, 0}, {0, 0}});
  }
  if (const Layout given = layout["@rect"]; Says(given)) {
    RectPlace place;
    given.Read(place);
    Float(object, place);
  }
}

void ApplyTransform(Transform& transform, const Layout& layout) {
  const auto vector = [](const Layout& given) {
    glm::vec3 value;
    given.Read(value);
    return value;
  };
  if (const Layout given = layout["@position"]) transform.SetLocalPosition(vector(given));
  if (const Layout given = layout["@angles"]) transform.SetLocalAngles(vector(given));
  if (const Layout given = layout["@scale"]) transform.SetLocalScale(vector(given));
}

}  // namespace

Layout ArrangedItems(const Layout& layout) {
  for (const std::string_view key : kFlowKeys) {
    const Layout items = layout[key];
    if (!Says(items)) continue;
    if (!items.IsList()) throw FormatError("\"" + std::string(key) + "\" takes a list.");
    return items;
  }
  return {};
}

void ReadValue(const Layout& layout, BoxRules& rules) {
  for (size_t flow = 0; flow < std::size(kFlowKeys); ++flow) {
    if (Says(layout[kFlowKeys[flow]])) rules.flow = static_cast<BoxFlow>(flow);
  }
  rules.gap = LengthOf(layout["@gap"], ThemeSize("small"));
  const glm::vec2 padding = LengthsOf(layout["@padding"]);
  rules.padding = {padding.x, padding.y, padding.x, padding.y};
  if (const Layout given = layout["@align"]) given.Read(rules.align);
  if (const Layout given = layout["@justify"]) given.Read(rules.justify);
  if (const Layout given = layout["@columns"]) given.Read(rules.columns);
}

void ReadValue(const Layout& layout, ElementRules& rules) {
  const glm::vec2 size = LengthsOf(layout["@size"], -1);
  rules.width = LengthOf(layout["@width"], size.x);
  rules.height = LengthOf(layout["@height"], size.y);
  rules.minWidth = LengthOf(layout["@minWidth"]);
  rules.minHeight = LengthOf(layout["@minHeight"]);
  rules.maxHeight = LengthOf(layout["@maxHeight"], ElementRules().maxHeight);
  rules.grow = LengthOf(layout["@grow"]);
  if (const Layout given = layout["@self"]; Says(given)) given.Read(rules.align.emplace());
}

void ApplyObjectKeys(SceneObject& object, const Layout& layout) {
  CheckObjectKeys(layout);
  if (ArrangedItems(layout)) {
    BoxRules rules;
    layout.Read(rules);
    object.GetOrAdd<Box>().SetRules(rules);
  }
  ApplySize(object, layout);
  ApplyPlace(object, layout);
  ApplyTransform(object.Transform(), layout);
  if (const Layout given = layout["@layer"])
    object.SetLayer(given.IsText() ? Layer(given.Text()) : static_cast<int>(given.Integer()));
  if (const Layout given = layout["@active"]) object.SetActive(given.Flag());
}

}  // namespace engine
