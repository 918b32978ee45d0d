#include "engine/scene/layout.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <nlohmann/json.hpp>

#include "engine/errors.h"
#include "engine/io/resources.h"

namespace engine {
namespace {

nlohmann::json Merge(nlohmann::json below, const nlohmann::json& above) {
  if (!below.is_object() || !above.is_object()) return above;
  for (const auto& [name, value] : above.items()) {
    auto& merged = below[name];
    merged = merged.is_null() ? value : Merge(std::move(merged), value);
  }
  return below;
}

template <class Vector>
void ReadVector(const Layout& layout, Vector& value) {
  if (layout.Size() != static_cast<size_t>(Vector::length()))
    throw FormatError("A layout gives " + std::to_string(layout.Size()) + " numbers where it takes " +
                      std::to_string(Vector::length()) + ".");
  for (int i = 0; i < Vector::length(); ++i) value[i] = static_cast<float>(layout[static_cast<size_t>(i)].Number());
}

}  // namespace

Layout Layout::Parse(std::string_view text) {
  try {
    constexpr bool kThrows = true, kComments = true;
    return Layout(std::make_shared<nlohmann::json>(nlohmann::json::parse(text, nullptr, kThrows, kComments)));
  } catch (const nlohmann::json::exception& error) {
    throw FormatError(error.what());
  }
}

bool Layout::IsNone() const { return node && node->is_null(); }
bool Layout::IsNumber() const { return node && node->is_number(); }
bool Layout::IsList() const { return node && node->is_array(); }
size_t Layout::Size() const { return IsList() ? node->size() : 0; }

Layout Layout::operator[](size_t index) const {
  return index < Size() ? Layout(std::shared_ptr<const nlohmann::json>(node, &(*node)[index])) : Layout();
}

Layout Layout::operator[](std::string_view name) const {
  if (!node || !node->is_object()) return Layout();
  const auto found = node->find(name);
  return found != node->end() ? Layout(std::shared_ptr<const nlohmann::json>(node, &*found)) : Layout();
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
  return Layout(std::make_shared<nlohmann::json>(Merge(*below.node, *node)));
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
  if (!file) file = LoadResource(path);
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
