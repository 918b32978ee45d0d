/*
 * Encodes and decodes the fields that need more than a raw copy: counted texts, names of fixed
 * size, and times. The reader keeps a view of the unread bytes, and each read cuts its part off
 * the front through Take, which checks the length first. As nothing in the data names a field,
 * values must be read in the order in which they were written.
 */
#include "features/gvg/war/rules/protocol/wire.h"

#include <cmath>

#include "engine/errors.h"
#include "engine/text/characters.h"
#include "features/gvg/war/rules/constants.h"

namespace gvg {
namespace {

// Replaces invalid UTF-8 with replacement characters. Cuts the text at `limit` bytes without splitting a character.
std::string WholeCharacters(std::string_view bytes, size_t limit = std::string::npos) {
  std::string text;
  for (size_t at = 0; at < bytes.size();) {
    const size_t before = text.size();
    engine::AppendCharacter(text, engine::NextCharacter(bytes, at));
    // The limit is checked after appending, because a replacement character can be longer than the
    // invalid byte. With a limit of 255 and 254 bytes so far, a three-byte character would make
    // 257, so the 254 bytes are returned.
    if (text.size() > limit) return text.substr(0, before);
  }
  return text;
}

}  // namespace

void WireWriter::Write(const std::string& text) {
  Write(static_cast<int32_t>(text.size()));
  WriteBytes(text);
}

void WireWriter::Write(const ShortText& value) {
  // The cut keeps the size within its one-byte count; 256 bytes would otherwise be announced as 0.
  const auto text = WholeCharacters(value.text, UINT8_MAX);
  Write(static_cast<uint8_t>(text.size()));
  WriteBytes(text);
}

void WireWriter::Write(const RoomName& value) {
  // No count is written, so another length would shift all later fields for the reader.
  if (value.text.size() != kMultiplayRoomIdLen) throw engine::ArgumentError("A room's name has 32 bytes.", "roomName");
  WriteBytes(value.text);
}

std::string_view WireReader::Take(size_t count) {
  if (count > rest.size()) throw engine::FormatError("The war message ends before its last field.");
  const auto taken = rest.substr(0, count);
  rest.remove_prefix(count);
  return taken;
}

size_t WireReader::NextCount() {
  const auto count = Next<int32_t>();
  // As each element takes at least a byte, a count above the remaining bytes can't be right. It is
  // refused here, before a list starts to grow.
  if (count < 0 || std::cmp_greater(count, rest.size())) {
    throw engine::FormatError("The war message has a count of " + std::to_string(count) + " that it can't hold.");
  }
  return count;
}

void WireReader::Read(std::string& text) { text = WholeCharacters(Take(NextCount())); }
void WireReader::Read(ShortText& value) { value.text = WholeCharacters(Take(Next<uint8_t>())); }
void WireReader::Read(RoomName& value) { value.text = Take(kMultiplayRoomIdLen); }
void WireReader::Read(TrailingText& value) { value.text = WholeCharacters(TakeRest()); }

// 62 bits are ticks, and two bits are the kind of time. The ticks of local times are in UTC.
void WireReader::Read(engine::DateTime& time) {
  constexpr uint64_t kLocal = uint64_t{1} << 63, kTicks = (uint64_t{1} << 62) - 1;
  const auto packed = Next<uint64_t>();
  time = engine::DateTime(static_cast<int64_t>(packed & kTicks));
  if (!(packed & kLocal)) return;
  // Rounding removes the small gap between the two clock readings, so that 539.9999 minutes count
  // as 540. The offset is this machine's current one, not that of the stored date.
  time = time.AddMinutes(std::round((engine::DateTime::LocalNow() - engine::DateTime::UtcNow()).TotalMinutes()));
}

}  // namespace gvg
