// The binary format of battle messages, shared with the battle server: the members in the order of their declaration,
// little-endian, without padding. Strings and arrays begin with their length.
//
// The protocol of the realtime service uses it, too. There a map is an array of pairs, and a variant begins with the
// index of its alternative.

#pragma once

#include <bit>
#include <cstdint>
#include <cstring>
#include <limits>
#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/errors.h"
#include "realtime/events/fields.h"

namespace realtime {

// Numbers are copied as they lie in memory, so the format is right only on a little-endian
// machine.
static_assert(std::endian::native == std::endian::little);

// Enums count as numbers and travel in their underlying type, so changing that type changes the
// format.
template <class T>
constexpr bool IsNumber = std::is_arithmetic_v<T> || std::is_enum_v<T>;

template <class T>
constexpr bool IsMap = false;
template <class K, class V>
constexpr bool IsMap<std::map<K, V>> = true;
template <class T>
constexpr bool IsVariant = false;
template <class... T>
constexpr bool IsVariant<std::variant<T...>> = true;

// Appends values to one buffer, choosing the encoding by their static type. The branches here and
// in MessageReader must mirror each other.
class MessageWriter {
 public:
  // Moves the buffer out, so call it once, after the last Write.
  std::string Take() { return std::move(bytes); }

  template <class T>
  void Write(const T& value) {
    if constexpr (IsNumber<T>) {
      bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    } else if constexpr (std::is_same_v<T, std::string>) {
      WriteText(value);
    } else if constexpr (IsArray<T>) {
      WriteCount(value.size());
      for (const auto& element : value) Write(element);
    } else if constexpr (IsMap<T>) {
      WriteCount(value.size());
      for (const auto& [key, element] : value) Write(key), Write(element);
    } else if constexpr (IsVariant<T>) {
      // The index is the position in the variant's declaration: reordering the alternatives of
      // Content would change the format. std::monostate is empty and adds nothing after its index.
      Write(static_cast<uint8_t>(value.index()));
      std::visit([this](const auto& alternative) { this->Write(alternative); }, value);
    } else if constexpr (requires { value.WriteTo(*this); }) {
      // Message takes this branch: it has a code to write first, and ReadNew calls its counterpart
      // ReadFrom.
      value.WriteTo(*this);
    } else if constexpr (!std::is_empty_v<T>) {
      // Check runs before any member of this struct is written; Read can run it only once the
      // members are filled.
      if constexpr (requires { value.Check(); }) value.Check();
      VisitFields(value, [this](const auto&... fields) { (this->Write(fields), ...); });
    }
  }

 private:
  void WriteText(const std::string& text);
  void WriteCount(size_t count);

  std::string bytes;
};

// Reads untrusted bytes: any input results in a message or an error.
class MessageReader {
 public:
  // Keeps only a view: the bytes must outlive the reader.
  explicit MessageReader(std::string_view bytes) : rest(bytes) {}

  template <class T>
  void Read(T& value) {
    if constexpr (std::is_same_v<T, bool>) {
      // Any byte but 0 counts as true; copying, say, a 2 into a bool would be undefined behavior.
      value = Take(1)[0] != 0;
    } else if constexpr (IsNumber<T>) {
      // Copied bytewise, as the source may be unaligned. An enum can end up with a number that has
      // no name.
      std::memcpy(&value, Take(sizeof value).data(), sizeof value);
    } else if constexpr (std::is_same_v<T, std::string>) {
      value = ReadText();
    } else if constexpr (IsArray<T>) {
      value.resize(ReadCount());
      for (auto& element : value) Read(element);
    } else if constexpr (IsMap<T>) {
      for (auto count = ReadCount(); count > 0; --count) {
        // The key is read first, as it was written first. A repeated key keeps its last value.
        const auto key = ReadNew<typename T::key_type>();
        value[key] = ReadNew<typename T::mapped_type>();
      }
    } else if constexpr (IsVariant<T>) {
      ReadAlternative(value, ReadNew<uint8_t>(), std::make_index_sequence<std::variant_size_v<T>>());
    } else if constexpr (!std::is_empty_v<T>) {
      VisitFields(value, [this](auto&... fields) { (this->Read(fields), ...); });
      if constexpr (requires { value.Check(); }) value.Check();
    }
  }

  template <class T>
  T ReadNew() {
    // Message has no default constructor, so it is built by ReadFrom instead of being filled in.
    if constexpr (requires { T::ReadFrom(*this); }) {
      return T::ReadFrom(*this);
    } else {
      T value{};
      Read(value);
      return value;
    }
  }

 private:
  template <class T, size_t... Index>
  void ReadAlternative(T& value, size_t chosen, std::index_sequence<Index...>) {
    // The fold stops at the first match, so just one alternative is read; the comma with true
    // makes that match count.
    const bool known =
        ((chosen == Index && (value.template emplace<Index>(ReadNew<std::variant_alternative_t<Index, T>>()), true)) ||
         ...);
    if (!known) ThrowUnknownAlternative(chosen);
  }
  [[noreturn]] static void ThrowUnknownAlternative(size_t chosen);

  std::string_view Take(size_t count);
  std::string_view ReadText();
  size_t ReadCount();

  std::string_view rest;
};

template <class T>
std::string Serialize(const T& message) {
  MessageWriter writer;
  writer.Write(message);
  return writer.Take();
}

// Ignores bytes after the last member.
template <class T>
T Deserialize(std::string_view bytes) {
  T message{};
  MessageReader(bytes).Read(message);
  return message;
}

}  // namespace realtime
