#include "engine/scene/layout.h"

#include <algorithm>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <nlohmann/json.hpp>

#include "engine/errors.h"
#include "engine/io/resources.h"
#include "engine/scene/merge.h"
#include "engine/ui/theme.h"

namespace engine {
namespace {

nlohmann::json MergeComponents(nlohmann::json below, nlohmann::json above) {
  if (!below.is_array() || !above.is_array()) return above;
  const auto typeOf = [](const nlohmann::json& each) { return each.contains("@type") ? each["@type"] : nullptr; };
  const size_t inherited = below.size();
  for (auto& component : above) {
    size_t same = 0;
    while (same < inherited && typeOf(below[same]) != typeOf(component)) ++same;
    if (same < inherited)
      below[same] = Merge(std::move(below[same]), std::move(component));
    else
      below.push_back(std::move(component));
  }
  return below;
}

// An object has one arrangement, one place and one size, whichever key says it. An empty arrangement, as styles have,
// gives way to one with items. Returns whether `name` holds.
bool DropRivals(nlohmann::json& below, const std::string& name, const nlohmann::json& value) {
  static const std::vector<std::string> flows{"@row", "@column", "@grid", "@stack"}, places{"@at", "@area", "@rect"};
  if (std::ranges::count(flows, name) > 0) {
    const auto hasItems = [&](const std::string& key) { return below.contains(key) && !below[key].empty(); };
    if (value.is_array() && value.empty() && std::ranges::any_of(flows, hasItems)) return false;
    for (const auto& key : flows) below.erase(key);
  }
  if (std::ranges::count(places, name) > 0) {
    for (const auto& key : places) {
      if (key != name) below.erase(key);
    }
  }
  if (name == "@size") {
    below.erase("@width");
    below.erase("@height");
  }
  return true;
}

template <class Vector>
void ReadVector(const Layout& layout, Vector& value) {
  if (layout.Size() != static_cast<size_t>(Vector::length()))
    throw FormatError("A layout gives " + std::to_string(layout.Size()) + " numbers where it takes " +
                      std::to_string(Vector::length()) + ".");
  for (int i = 0; i < Vector::length(); ++i) value[i] = static_cast<float>(layout[static_cast<size_t>(i)].Number());
}

}  // namespace

nlohmann::json Merge(nlohmann::json below, nlohmann::json above) {
  if (!below.is_object() || !above.is_object()) return above;
  // A style counts as much as the layout that names it.
  if (above.contains("@style")) return Merge(std::move(below), Styled(Layout(std::move(above))).Json());
  if (below.contains("@style")) return Merge(Styled(Layout(std::move(below))).Json(), std::move(above));
  std::vector<nlohmann::json::iterator> holding;
  for (auto entry = above.begin(); entry != above.end(); ++entry) {
    if (!entry.key().starts_with('@') || DropRivals(below, entry.key(), *entry)) holding.push_back(entry);
  }
  for (const auto& entry : holding) {
    auto& merged = below[entry.key()];
    merged = (entry.key() == "@components" ? MergeComponents : Merge)(std::move(merged), std::move(*entry));
  }
  return below;
}

Layout::Layout(nlohmann::json json) : node(std::make_shared<nlohmann::json>(std::move(json))) {}

Layout Layout::Sharing(std::shared_ptr<const nlohmann::json> node) {
  Layout layout;
  layout.node = std::move(node);
  return layout;
}

Layout Layout::Parse(std::string_view text) {
  try {
    constexpr bool kThrows = true, kComments = true;
    return Sharing(std::make_shared<nlohmann::json>(nlohmann::json::parse(text, nullptr, kThrows, kComments)));
  } catch (const nlohmann::json::exception& error) {
    throw FormatError(error.what());
  }
}

bool Layout::IsNone() const { return node && node->is_null(); }
bool Layout::IsNumber() const { return node && node->is_number(); }
bool Layout::IsText() const { return node && node->is_string(); }
bool Layout::IsRecord() const { return node && node->is_object(); }
bool Layout::IsList() const { return node && node->is_array(); }
size_t Layout::Size() const { return IsList() ? node->size() : 0; }

Layout Layout::operator[](size_t index) const {
  return index < Size() ? Sharing(std::shared_ptr<const nlohmann::json>(node, &(*node)[index])) : Layout();
}

Layout Layout::operator[](std::string_view name) const {
  if (!node || !node->is_object()) return Layout();
  const auto found = node->find(name);
  return found != node->end() ? Sharing(std::shared_ptr<const nlohmann::json>(node, &*found)) : Layout();
}

std::vector<std::string> Layout::Names() const {
  std::vector<std::string> names;
  if (node && node->is_object()) {
    for (const auto& [name, value] : node->items()) names.push_back(name);
  }
  return names;
}

Layout Layout::Over(const Layout& below) const {
  if (!node) return below;
  if (!below.node || !node->is_object()) return *this;
  return Sharing(std::make_shared<nlohmann::json>(Merge(*below.node, *node)));
}

Layout Layout::Without(std::string_view name) const {
  if (!(*this)[name]) return *this;
  nlohmann::json rest = *node;
  rest.erase(std::string(name));
  return Layout(std::move(rest));
}

void Layout::ExpectOnly(std::initializer_list<std::string_view> known) const {
  if (!IsRecord()) ThrowUnreadable();
  for (const auto& name : Names()) {
    if (std::ranges::find(known, name) != known.end()) continue;
    std::string names;
    for (const std::string_view each : known) names += ' ' + std::string(each);
    throw FormatError("A layout has the key '" + name + "' where these are known:" + names + ".");
  }
}

const nlohmann::json& Layout::Json() const {
  if (!node) ThrowUnreadable();
  return *node;
}

void Layout::ThrowUnreadable() const {
  throw FormatError("A layout says " + (node ? node->dump() : "nothing") + " where that has no meaning.");
}

double Layout::Number() const {
  if (!IsNumber()) ThrowUnreadable();
  return node->get<double>();
}

int64_t Layout::Integer() const {
  if (!node || !node->is_number_integer()) ThrowUnreadable();
  return node->get<int64_t>();
}

bool Layout::Flag() const {
  if (!node || !node->is_boolean()) ThrowUnreadable();
  return node->get<bool>();
}

std::string Layout::Text() const {
  if (!node || !node->is_string()) ThrowUnreadable();
  return node->get<std::string>();
}

Layout LoadLayout(const std::string& path) {
  AssetPointer file = LoadFromOpenBundles(path + ".json");
  if (!file) file = LoadResource(path, ".json");
  if (!file) return Layout();
  try {
    return Layout::Parse(file->content);
  } catch (const FormatError& error) {
    throw FormatError(path + " can't be read: " + error.what());
  }
}

void ReadValue(const Layout& layout, std::string& value) { value = layout.Text(); }
void ReadValue(const Layout& layout, glm::vec2& value) { ReadVector(layout, value); }
void ReadValue(const Layout& layout, glm::vec3& value) { ReadVector(layout, value); }
void ReadValue(const Layout& layout, glm::vec4& value) { ReadVector(layout, value); }

}  // namespace engine
