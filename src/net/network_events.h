// Tells when a failed request is about to be dealt with, for screens that must step aside for the dialog, and when that
// is over. A failure that ends in a restart is never over.
//
// The server refuses what the player asks for by such a failure or inside a reply. Either is a refusal, of which
// screens hear that show what others change meanwhile: see ui/messages/follow_others.h.

#pragma once

#include <memory>

#include "engine/rx/subject.h"

namespace pcommon {
class Error;
}

namespace net {

class NetworkEvents {
 public:
  using Error = std::shared_ptr<const pcommon::Error>;

  static void RaiseError(const Error& error) { Will().OnNext(error); }
  static void CompleteError(const Error& error) { Did().OnNext(error); }
  static void RaiseRefusal() { Refusals().OnNext({}); }
  static rx::Observable<rx::Unit> ObserveRefusal() { return Refusals(); }
  static rx::Observable<Error> ObserveWillNetworkError() { return Will(); }
  static rx::Observable<Error> ObserveDidNetworkError() { return Did(); }

 private:
  static rx::Subject<Error>& Will();
  static rx::Subject<Error>& Did();
  static rx::Subject<rx::Unit>& Refusals();
};

}  // namespace net
