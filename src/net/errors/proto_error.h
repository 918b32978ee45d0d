// The server's error reports as the player reads them.

#pragma once

#include <cstdint>
#include <string>

#include "app/text/localized_format_string.h"

namespace pcommon {
class Error;
}

namespace net {

struct ProtoError {
  // What a report's `level` asks for.
  enum class Level : int32_t {
    Panic = 0,
    ClientUpdate = 1,
    Maintenance = 2,
    NotifyOnly = 3,
    Unauthorized = 4,
    MasterUpdate = 5,
    ResourceUpdate = 6,
    RedirectField = 7,
    NotifyAndBreakImmediately = 8,
    NotReachable = 9,     // made by the client: there is no network
    NetworkConnect = 10,  // made by the client: the connection broke
  };

  static app::LocalizedFormatString GetDialogTitle(int64_t code);
  // An empty message is replaced by a general one.
  static app::LocalizedFormatString GetDialogBody(const std::string& message);
  static app::LocalizedFormatString GetDialogBodyWithErrorCode(const std::string& message, int64_t code);
  // One text, a blank line between the two.
  static app::LocalizedFormatString Concat(const std::string& title, const std::string& body);
};

// Finds the text of an error by its code; codes without one share a general text.
struct ErrorFormatter {
  std::string pattern;  // the term, with {0} for the code
  std::string Format(const pcommon::Error& error) const;

  static ErrorFormatter Api();
  static ErrorFormatter Multiplay();  // for the realtime service
};

}  // namespace net
