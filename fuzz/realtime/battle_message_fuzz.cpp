// Decodes battle messages of every type. An input is a type code, a flag for arrays, and the message's bytes.

#include "realtime/events/content.h"
#include "support/fuzzer.h"

std::vector<std::string> fuzz::Seeds() {
  std::vector<std::string> seeds;
  for (int code = 0; code < 256; ++code) {
    for (const char isArray : {0, 1})
      seeds.push_back(std::string{static_cast<char>(code), isArray} + std::string(96, 0));
  }
  return seeds;
}

void fuzz::Feed(std::string_view input) {
  if (input.size() < 2) return;
  const auto& type = realtime::FindMessageType(static_cast<uint8_t>(input[0]), input[1] % 2 != 0);
  const auto message = realtime::Message::Deserialize(type, input.substr(2));
  message.ToString();
  const std::string written = message.Serialize();
  Require(realtime::Message::Deserialize(type, written).Serialize() == written, "It isn't read as it was written.");
}
