// Converts the server's errors to texts for players.

#pragma once

#include <cstdint>
#include <string>

#include "app/text/localized_format_string.h"

namespace pcommon {
class Error;
}

namespace net {

struct ProtoError {
  // Defines how the client handles an error.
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
    NotReachable = 9,     // set by the client: the server can't be reached
    NetworkConnect = 10,  // set by the client: the connection was lost
  };

  static app::LocalizedFormatString GetDialogTitle(int64_t code);
  // An empty message becomes a general one.
  static app::LocalizedFormatString GetDialogBody(const std::string& message);
  static app::LocalizedFormatString GetDialogBodyWithErrorCode(const std::string& message, int64_t code);
  // Joins the two with an empty line between them.
  static app::LocalizedFormatString Concat(const std::string& title, const std::string& body);
};

// Finds the text for an error code. Codes without a text share a general one.
struct ErrorFormatter {
  std::string pattern;  // the text's term, with {0} for the code
  std::string Format(const pcommon::Error& error) const;

  static ErrorFormatter Api();
  static ErrorFormatter Multiplay();  // for the realtime service
};

}  // namespace net
