// Emits before and after a failed request is handled, so that screens can make way for the dialog. If the failure
// restarts the client, the second event never comes.
//
// The server may also refuse a request within a successful reply. Screens that show data of other players observe both
// kinds of refusal: see ui/messages/follow_others.h.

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
