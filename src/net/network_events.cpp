#include "net/network_events.h"

namespace net {

rx::Subject<NetworkEvents::Error>& NetworkEvents::Will() {
  static rx::Subject<Error> will;
  return will;
}

rx::Subject<NetworkEvents::Error>& NetworkEvents::Did() {
  static rx::Subject<Error> did;
  return did;
}

rx::Subject<rx::Unit>& NetworkEvents::Refusals() {
  static rx::Subject<rx::Unit> refusals;
  return refusals;
}

}  // namespace net
