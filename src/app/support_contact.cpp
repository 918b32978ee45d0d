#include "app/support_contact.h"

#include "app/accounts/owner.h"
#include "app/build_information/build_information.h"
#include "app/stored_data/stored_context.h"
#include "engine/device/operating_system.h"
#include "engine/device/services.h"
#include "engine/log.h"
#include "engine/net/url.h"
#include "engine/text/blank.h"
#include "engine/text/format.h"
#include "engine/text/localization.h"
#include "puser/player.pb.h"

namespace app {
namespace {

std::string Text(std::string_view term) { return engine::Translate(term).value_or(""); }

std::string CreateSupportBody() {
  const auto player = StoredContext::Instance().Get<puser::Player>();
  return engine::Format(Text("SupportEmailBody"), player ? player->nickname() : "", Owner::GetDigest(),
                        BuildInformation::Instance().version, "Android");
}

// Mail programs expect CRLF line endings.
std::string WithMailLineBreaks(const std::string& text) {
  std::string lines;
  for (size_t i = 0; i < text.size(); ++i) {
    const bool isPair = text[i] == '\r' && i + 1 < text.size() && text[i + 1] == '\n';
    if (isPair) ++i;
    if (text[i] == '\r' || text[i] == '\n')
      lines += "\r\n";
    else
      lines += text[i];
  }
  return lines;
}

}  // namespace

std::optional<std::string> TryGetSupportUrl() {
  const auto page = Text("SupportUrl");
  if (engine::IsBlank(page)) return std::nullopt;
  return page;
}

void ContactSupport() {
  if (const auto page = TryGetSupportUrl()) return engine::AppServices().system->OpenAddress(*page);
  ComposeMail(Text("SupportEmailAddress"), Text("SupportEmailTitle"), CreateSupportBody());
}

std::optional<std::string> FaqAddress(std::string_view query) {
  const auto page = Text("FAQUrl");
  if (!engine::IsBlank(page)) return page + "?q=" + engine::EscapeUrl(query);
  engine::LogError("Dose not support help q=" + std::string(query) + ".");
  return std::nullopt;
}

void ComposeMail(const std::string& address, std::string_view subject, const std::string& body) {
  engine::AppServices().system->OpenAddress("mailto:" + address + "?subject=" + engine::EscapeUrl(subject) +
                                            "&body=" + engine::EscapeUrl(WithMailLineBreaks(body)));
}

}  // namespace app
