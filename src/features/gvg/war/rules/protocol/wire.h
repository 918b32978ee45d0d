// Reads and writes the binary format of the war's frames and snapshots: values in a fixed order, little-endian, without
// tags. Texts and lists begin with an int32 count.
//
// A plain struct is transmitted as its members in order. Other structs define one function for both directions:
//
//   static void Fields(auto& self, auto& wire) { wire(self.ok); if (self.ok) wire(self.playerNo); }

#pragma once

#include <array>
#include <bit>
#include <cstring>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/values/date_time.h"
#include "realtime/events/fields.h"

namespace gvg {

static_assert(std::endian::native == std::endian::little);

// Texts with other length formats.
struct ShortText {  // a one-byte count; longer texts are cut
  std::string text;
};
struct RoomName {  // always 32 bytes
  std::string text;
};
struct TrailingText {  // without a count, to the end of the message
  std::string text;
};

template <class T>
concept WireNumber = std::is_arithmetic_v<T> || std::is_enum_v<T>;

class WireWriter {
 public:
  void operator()(const auto&... values) { (Write(values), ...); }
  void WriteBytes(std::string_view raw) { bytes += raw; }
  std::string Take() { return std::move(bytes); }

 private:
  void Write(const std::string& text);
  void Write(const ShortText& value);
  void Write(const RoomName& value);
  void Write(const TrailingText& value) { WriteBytes(value.text); }
  void Write(engine::DateTime time) { Write(time.Ticks()); }

  template <class T>
  void Write(const std::vector<T>& list) {
    Write(static_cast<int32_t>(list.size()));
    for (const auto& element : list) Write(element);
  }
  template <class T, size_t Size>
  void Write(const std::array<T, Size>& list) {
    for (const auto& element : list) Write(element);
  }
  // Allowed only at the end of a message.
  template <class T>
  void Write(const std::optional<T>& value) {
    if (value) Write(*value);
  }
  template <class T>
  void Write(const T& value) {
    if constexpr (WireNumber<T>) {
      bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    } else if constexpr (requires { value.WriteTo(*this); }) {
      value.WriteTo(*this);
    } else if constexpr (requires { T::Fields(value, *this); }) {
      T::Fields(value, *this);
    } else if constexpr (!std::is_empty_v<T>) {
      realtime::VisitFields(value, [this](const auto&... fields) { (*this)(fields...); });
    }
  }

  std::string bytes;
};

// Validates its input: a message that ends too early, or a count beyond its end, throws FormatError.
class WireReader {
 public:
  explicit WireReader(std::string_view bytes) : rest(bytes) {}

  void operator()(auto&... values) { (Read(values), ...); }
  template <class T>
  T Next() {
    T value{};
    Read(value);
    return value;
  }
  // Reads an int32 count of elements that have at least a byte each.
  size_t NextCount();
  std::string_view Take(size_t count);
  std::string_view TakeRest() { return Take(rest.size()); }
  bool IsAtEnd() const { return rest.empty(); }

 private:
  void Read(bool& value) { value = Take(1)[0] != 0; }
  void Read(std::string& text);
  void Read(ShortText& value);
  void Read(RoomName& value);
  void Read(TrailingText& value);
  void Read(engine::DateTime& time);

  template <class T>
  void Read(std::vector<T>& list) {
    for (size_t count = NextCount(); count > 0; --count) list.push_back(Next<T>());
  }
  template <class T, size_t Size>
  void Read(std::array<T, Size>& list) {
    for (auto& element : list) Read(element);
  }
  template <class T>
  void Read(std::optional<T>& value) {
    if (!IsAtEnd()) value = Next<T>();
  }
  template <class T>
  void Read(T& value) {
    if constexpr (WireNumber<T>) {
      std::memcpy(&value, Take(sizeof value).data(), sizeof value);
    } else if constexpr (requires { value.ReadFrom(*this); }) {
      value.ReadFrom(*this);
    } else if constexpr (requires { T::Fields(value, *this); }) {
      T::Fields(value, *this);
    } else if constexpr (!std::is_empty_v<T>) {
      realtime::VisitFields(value, [this](auto&... fields) { (*this)(fields...); });
    }
  }

  std::string_view rest;
};

std::string ToBytes(const auto&... values) {
  WireWriter writer;
  writer(values...);
  return writer.Take();
}

// Ignores bytes after the value.
template <class T>
T FromBytes(std::string_view bytes) {
  return WireReader(bytes).Next<T>();
}

}  // namespace gvg
