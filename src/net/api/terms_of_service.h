// The documents that players must accept, and their answers. No server supports this yet: the documents are empty and
// nothing is accepted. The title screen uses the revisions in "/etc" instead.

#pragma once

#include <cstdint>
#include <string>

#include "engine/rx/sources.h"

namespace net {

struct Terms {
  bool app = false, tradelaw = false, currency = false, privacypolicy = false;
  int32_t usepolicyRev = 0, tradelawRev = 0, currencyRev = 0, privacypolicyRev = 0;
};

struct Agreement {
  int32_t revision = 0;
  std::string type, body, title;
};

struct TermsOfService {
  static rx::Observable<Terms> GetStatus() { return rx::Return(Terms()); }
  static rx::Observable<Terms> Agree() { return rx::Return(Terms()); }

  static rx::Observable<Agreement> UsePolicy() { return rx::Return(Agreement()); }
  static rx::Observable<Agreement> TradeLaw() { return rx::Return(Agreement()); }
  static rx::Observable<Agreement> PrivacyPolicy() { return rx::Return(Agreement()); }
  static rx::Observable<Agreement> Currency() { return rx::Return(Agreement()); }
};

}  // namespace net
