// Functions of the operating system. This default does nothing.

#pragma once

#include <string>
#include <string_view>

namespace engine {

class OperatingSystem {
 public:
  virtual ~OperatingSystem() = default;

  // Opens a page in the browser, or starts a mail. Addresses come from servers and web pages, so other schemes than
  // http, https and mailto are refused and logged.
  void OpenAddress(std::string_view address);

  // Shows a short message over the screen, replacing the previous one. Returns false if the system doesn't support it.
  virtual bool ShowToast(std::string_view /*text*/) { return false; }
  virtual void CopyToClipboard(std::string_view /*text*/) {}

  // The app store's review dialog.
  virtual bool CanAskForReview() const { return false; }
  virtual void AskForReview() {}

 protected:
  virtual void Open(const std::string& /*address*/) {}
};

}  // namespace engine
