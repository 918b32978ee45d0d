// Ways to get help: the operator's pages, or a mail to the support.

#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace app {

// None in languages that have no support page.
std::optional<std::string> TryGetSupportUrl();
// Opens the support's page; in languages without one a mail that says who writes from which version.
void ContactSupport();
// The frequently asked questions that answer a search. None, which is logged, in languages without such a page.
std::optional<std::string> FaqAddress(std::string_view query);

void ComposeMail(const std::string& address, std::string_view subject, const std::string& body);

}  // namespace app
