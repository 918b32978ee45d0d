/*
 * Holds the parts of the format that don't depend on a message's type: string lengths, element
 * counts and the bounds check. Reading goes through Take, which shortens the view of the remaining
 * bytes, so reads must follow the order of the writes. A length, count or kind that doesn't fit
 * ends in a FormatError.
 */
#include "realtime/events/message_protocol.h"

namespace realtime {

void MessageWriter::WriteText(const std::string& text) {
  // The length is written in groups of seven bits, lowest first; the high bit is set if another group follows.
  auto length = static_cast<uint32_t>(text.size());
  // The cast keeps the low eight bits, so each byte carries seven bits of the length and the flag.
  // A length of 300 becomes 0xAC, 0x02.
  for (; length >= 0x80; length >>= 7) bytes += static_cast<char>(length | 0x80);
  bytes += static_cast<char>(length);
  bytes += text;
}

// Counts are signed 16-bit numbers, so 32767 elements are the most.
void MessageWriter::WriteCount(size_t count) {
  constexpr size_t most = std::numeric_limits<int16_t>::max();
  if (count > most) {
    throw engine::ArgumentError("An array of " + std::to_string(count) + " elements does not fit into a message, " +
                                    std::to_string(most) + " do.",
                                "message");
  }
  Write(static_cast<int16_t>(count));
}

// The result points into the caller's bytes and isn't a copy.
std::string_view MessageReader::Take(size_t count) {
  if (count > rest.size()) {
    throw engine::FormatError("The message ends early: " + std::to_string(count) + " more bytes are needed, " +
                              std::to_string(rest.size()) + " are left.");
  }
  const auto taken = rest.substr(0, count);
  rest.remove_prefix(count);
  return taken;
}

std::string_view MessageReader::ReadText() {
  uint32_t length = 0;
  // Five groups of seven bits cover a 32-bit length. 0xAC, 0x02 gives 0x2C + (2 << 7) = 300.
  for (int shift = 0; shift < 35; shift += 7) {
    const auto group = static_cast<uint8_t>(Take(1)[0]);
    length |= static_cast<uint32_t>(group & 0x7F) << shift;
    if (group < 0x80) return Take(length);
  }
  throw engine::FormatError("The length of a string in the message has too many digits.");
}

size_t MessageReader::ReadCount() {
  int16_t count = 0;
  Read(count);
  // Each element needs at least one byte: reject larger counts before allocating memory for them.
  if (count < 0 || static_cast<size_t>(count) > rest.size()) {
    throw engine::FormatError("The message has an array of " + std::to_string(count) + " elements, but only " +
                              std::to_string(rest.size()) + " bytes are left.");
  }
  return static_cast<size_t>(count);
}

void MessageReader::ThrowUnknownAlternative(size_t chosen) {
  throw engine::FormatError("The message has a value of the unknown kind " + std::to_string(chosen) + ".");
}

}  // namespace realtime
