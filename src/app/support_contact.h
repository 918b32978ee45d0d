// Contacts the operator's support: by its web page, or by mail.

#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace app {

// The address of the support page; nothing for languages without one.
std::optional<std::string> TryGetSupportUrl();
// Opens the support page. Languages without one get a mail that names the player and the client's version.
void ContactSupport();
// The address of the FAQ's search results. Nothing, with a log entry, for languages without a FAQ.
std::optional<std::string> FaqAddress(std::string_view query);

void ComposeMail(const std::string& address, std::string_view subject, const std::string& body);

}  // namespace app
