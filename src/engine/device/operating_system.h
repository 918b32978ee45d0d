// What the client asks the system around it to do. This one does nothing.

#pragma once

#include <string>
#include <string_view>

namespace engine {

class OperatingSystem {
 public:
  virtual ~OperatingSystem() = default;

  // Shows a page in the browser or begins a mail. Addresses come from servers and pages, so anything but http, https
  // and mailto is refused and logged.
  void OpenAddress(std::string_view address);

  // A short message over whatever is on the screen, in place of the one before. False if the system has no such thing.
  virtual bool ShowToast(std::string_view /*text*/) { return false; }
  virtual void CopyToClipboard(std::string_view /*text*/) {}

  // The store's own review sheet.
  virtual bool CanAskForReview() const { return false; }
  virtual void AskForReview() {}

 protected:
  virtual void Open(const std::string& /*address*/) {}
};

}  // namespace engine
