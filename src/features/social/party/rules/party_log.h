// The log level of the party client. To see its messages: PartyLog::level = PartyLogLevel::Debug.

#pragma once

#include <cstdint>
#include <string>

namespace social::party {

enum class PartyLogLevel : int32_t { None, Error, Warning, Info, Debug };

struct PartyLog {
  static inline PartyLogLevel level = PartyLogLevel::Error;

  static bool OrHigher(PartyLogLevel wanted) { return level >= wanted; }
  static void Warning(const std::string& text);
  static void Debug(const std::string& text);
};

}  // namespace social::party
