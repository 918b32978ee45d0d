#include "engine/scene/layout.h"

#include <algorithm>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <nlohmann/json.hpp>

#include "engine/errors.h"
#include "engine/io/resources.h"
#include "engine/rx/disposable.h"
#include "engine/ui/theme.h"

namespace engine {
namespace {

using Record = std::vector<LayoutEntry>;

template <class List>
auto PlaceOf(List& entries, std::string_view name) {
  return std::ranges::lower_bound(entries, name, {},
                                  [](const LayoutEntry& entry) -> std::string_view { return entry.name; });
}

void Erase(Record& entries, std::string_view name) {
  const auto place = PlaceOf(entries, name);
  if (place != entries.end() && place->name == name) entries.erase(place);
}

// Removes keys that contradict an entry: an object has only one arrangement, position and size, each with several
// possible keys. An empty arrangement, as styles have, doesn't replace one with items. Returns whether the entry
// applies.
bool DropRivals(Record& below, const LayoutEntry& entry) {
  constexpr std::string_view kFlows[] = {"@row", "@column", "@grid", "@stack"}, kPlaces[] = {"@at", "@area", "@rect"};
  if (std::ranges::count(kFlows, entry.name) > 0) {
    const auto hasItems = [&](std::string_view key) {
      const auto place = PlaceOf(below, key);
      return place != below.end() && place->name == key && place->value.Size() > 0;
    };
    if (entry.value.IsList() && entry.value.Size() == 0 && std::ranges::any_of(kFlows, hasItems)) return false;
    for (const auto& key : kFlows) Erase(below, key);
  }
  if (std::ranges::count(kPlaces, entry.name) > 0) {
    for (const auto& key : kPlaces) {
      if (key != entry.name) Erase(below, key);
    }
  }
  if (entry.name == "@size") {
    Erase(below, "@width");
    Erase(below, "@height");
  }
  return true;
}

Layout Merge(const Layout& below, const Layout& above);

Layout MergeComponents(const Layout& below, const Layout& above) {
  if (!below.IsList() || !above.IsList()) return above;
  const auto typeOf = [](const Layout& each) { return each["@type"] ? each["@type"].Text() : ""; };
  std::vector<Layout> merged = below.Items();
  for (const Layout& component : above.Items()) {
    size_t same = 0;
    while (same < below.Size() && typeOf(below[same]) != typeOf(component)) ++same;
    if (same < below.Size())
      merged[same] = Merge(merged[same], component);
    else
      merged.push_back(component);
  }
  return Layout(std::move(merged));
}

Layout Merge(const Layout& below, const Layout& above) {
  if (!below.IsRecord() || !above.IsRecord()) return above;
  // A style has the same priority as the layout that names it.
  if (above["@style"]) return Merge(below, Styled(above));
  if (below["@style"]) return Merge(Styled(below), above);
  if (below.Entries().empty()) return above;
  Record merged = below.Entries();
  std::vector<const LayoutEntry*> holding;
  for (const LayoutEntry& entry : above.Entries()) {
    if (!entry.name.starts_with('@') || DropRivals(merged, entry)) holding.push_back(&entry);
  }
  for (const LayoutEntry* const entry : holding) {
    const auto place = PlaceOf(merged, entry->name);
    if (place == merged.end() || place->name != entry->name)
      merged.insert(place, *entry);
    else
      place->value = (entry->name == "@components" ? MergeComponents : Merge)(place->value, entry->value);
  }
  return Layout(std::move(merged));
}

template <class Vector>
void ReadVector(const Layout& layout, Vector& value) {
  if (layout.Size() != static_cast<size_t>(Vector::length()))
    throw FormatError("A layout gives " + std::to_string(layout.Size()) + " numbers where it takes " +
                      std::to_string(Vector::length()) + ".");
  for (int i = 0; i < Vector::length(); ++i) value[i] = static_cast<float>(layout[static_cast<size_t>(i)].Number());
}

}  // namespace

struct Layout::Json {
  static Layout Read(const nlohmann::json& json, int depth = 0) {
    constexpr int kDeepest = 200;  // limits recursion, as each level takes stack here and in later passes
    if (depth > kDeepest) throw FormatError("A layout is nested too deeply.");
    Layout layout;
    switch (json.type()) {
      case nlohmann::json::value_t::object: {
        Record entries;
        for (const auto& [name, value] : json.items()) entries.push_back({name, Read(value, depth + 1)});
        return Layout(std::move(entries));
      }
      case nlohmann::json::value_t::array: {
        std::vector<Layout> items;
        items.reserve(json.size());
        for (const auto& item : json) items.push_back(Read(item, depth + 1));
        return Layout(std::move(items));
      }
      case nlohmann::json::value_t::string:
        return Layout(json.get<std::string>());
      case nlohmann::json::value_t::boolean:
        layout.value = json.get<bool>();
        break;
      case nlohmann::json::value_t::number_integer:
      case nlohmann::json::value_t::number_unsigned:
        layout.value = json.get<int64_t>();
        break;
      case nlohmann::json::value_t::number_float:
        layout.value = json.get<double>();
        break;
      default:
        layout.value = nullptr;
    }
    return layout;
  }

  static nlohmann::json Write(const Layout& layout) {
    if (layout.IsRecord()) {
      auto record = nlohmann::json::object();
      for (const auto& [name, value] : layout.Entries()) record[name] = Write(value);
      return record;
    }
    if (layout.IsList()) {
      auto list = nlohmann::json::array();
      for (const Layout& item : layout.Items()) list.push_back(Write(item));
      return list;
    }
    if (layout.IsText()) return layout.Text();
    if (const auto* const flag = std::get_if<bool>(&layout.value)) return *flag;
    if (const auto* const integer = std::get_if<int64_t>(&layout.value)) return *integer;
    if (const auto* const number = std::get_if<double>(&layout.value)) return *number;
    return nullptr;
  }
};

Layout::Layout(std::string text) : value(std::make_shared<const std::string>(std::move(text))) {}
Layout::Layout(std::vector<Layout> items) : value(std::make_shared<const std::vector<Layout>>(std::move(items))) {}
Layout::Layout(std::vector<LayoutEntry> entries)
    : value(std::make_shared<const std::vector<LayoutEntry>>(std::move(entries))) {}

Layout Layout::Parse(std::string_view text) {
  try {
    constexpr bool kThrows = true, kComments = true;
    return Json::Read(nlohmann::json::parse(text, nullptr, kThrows, kComments));
  } catch (const nlohmann::json::exception& error) {
    throw FormatError(error.what());
  }
}

bool Layout::IsNone() const { return std::holds_alternative<std::nullptr_t>(value); }
bool Layout::IsNumber() const {
  return std::holds_alternative<int64_t>(value) || std::holds_alternative<double>(value);
}
bool Layout::IsText() const { return std::holds_alternative<Part<std::string>>(value); }
bool Layout::IsRecord() const { return std::holds_alternative<Part<std::vector<LayoutEntry>>>(value); }
bool Layout::IsList() const { return std::holds_alternative<Part<std::vector<Layout>>>(value); }
size_t Layout::Size() const { return Items().size(); }

const Layout& Layout::operator[](size_t index) const {
  static const Layout none;
  return index < Size() ? Items()[index] : none;
}

const Layout& Layout::operator[](std::string_view name) const {
  static const Layout none;
  // A linear search is faster than a binary one, as records are short and most names differ in length.
  const auto& entries = Entries();
  const auto found = std::ranges::find(entries, name, &LayoutEntry::name);
  return found != entries.end() ? found->value : none;
}

const std::vector<Layout>& Layout::Items() const {
  static const std::vector<Layout> none;
  const auto* const items = std::get_if<Part<std::vector<Layout>>>(&value);
  return items ? **items : none;
}

const std::vector<LayoutEntry>& Layout::Entries() const {
  static const std::vector<LayoutEntry> none;
  const auto* const entries = std::get_if<Part<std::vector<LayoutEntry>>>(&value);
  return entries ? **entries : none;
}

std::vector<std::string> Layout::Names() const {
  std::vector<std::string> names;
  for (const auto& entry : Entries()) names.push_back(entry.name);
  return names;
}

Layout Layout::Over(const Layout& below) const {
  if (!*this) return below;
  if (!below || !IsRecord()) return *this;
  return Merge(below, *this);
}

Layout Layout::With(std::string_view name, Layout entry) const {
  std::vector<LayoutEntry> entries = Entries();
  const auto place = PlaceOf(entries, name);
  if (place != entries.end() && place->name == name)
    place->value = std::move(entry);
  else
    entries.insert(place, {std::string(name), std::move(entry)});
  return Layout(std::move(entries));
}

Layout Layout::Without(std::string_view name) const {
  if (!(*this)[name]) return *this;
  std::vector<LayoutEntry> rest = Entries();
  Erase(rest, name);
  return Layout(std::move(rest));
}

void Layout::ExpectOnly(std::initializer_list<std::string_view> known) const {
  if (!IsRecord()) ThrowUnreadable();
  for (const auto& entry : Entries()) {
    if (std::ranges::find(known, entry.name) != known.end()) continue;
    std::string names;
    for (const std::string_view each : known) names += ' ' + std::string(each);
    throw FormatError("A layout has the key '" + entry.name + "' where these are known:" + names + ".");
  }
}

void Layout::ThrowUnreadable() const {
  throw FormatError("A layout says " + (*this ? Json::Write(*this).dump() : "nothing") + " where that has no meaning.");
}

double Layout::Number() const {
  if (const auto* const integer = std::get_if<int64_t>(&value)) return static_cast<double>(*integer);
  if (const auto* const number = std::get_if<double>(&value)) return *number;
  ThrowUnreadable();
}

int64_t Layout::Integer() const {
  if (const auto* const integer = std::get_if<int64_t>(&value)) return *integer;
  ThrowUnreadable();
}

bool Layout::Flag() const {
  if (const auto* const flag = std::get_if<bool>(&value)) return *flag;
  ThrowUnreadable();
}

std::string Layout::Text() const {
  if (!IsText()) ThrowUnreadable();
  return *std::get<Part<std::string>>(value);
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

void ReadFrom(const Layout& from, const std::function<void(const Layout&)>& read) {
  thread_local bool isInside = false;
  const std::string path = from.Text();
  if (isInside) throw FormatError("A file that a layout names can't name another: " + path);
  isInside = true;
  const rx::Guard done([] { isInside = false; });
  read(LoadLayout(path));
}

void ReadValue(const Layout& layout, std::string& value) { value = layout.Text(); }
void ReadValue(const Layout& layout, glm::vec2& value) { ReadVector(layout, value); }
void ReadValue(const Layout& layout, glm::vec3& value) { ReadVector(layout, value); }
void ReadValue(const Layout& layout, glm::vec4& value) { ReadVector(layout, value); }

}  // namespace engine
