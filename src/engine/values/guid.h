// A globally unique identifier with 128 bits.

#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class Guid {
 public:
  constexpr Guid() = default;  // all zero
  constexpr explicit Guid(const std::array<uint8_t, 16>& bytes) : bytes(bytes) {}

  // Creates a random, unpredictable identifier.
  static Guid New();
  // Reads 32 hexadecimal digits, with or without the hyphens.
  static std::optional<Guid> Parse(std::string_view text);

  // In the order of the text.
  constexpr const std::array<uint8_t, 16>& Bytes() const { return bytes; }
  constexpr bool IsEmpty() const { return *this == Guid(); }

  // Writes 36 characters: lower-case digits in groups of 8, 4, 4, 4 and 12.
  std::string ToString() const;

  constexpr auto operator<=>(const Guid&) const = default;

 private:
  std::array<uint8_t, 16> bytes{};
};

}  // namespace engine
