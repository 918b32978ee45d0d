#include "net/user_agent.h"

#include <algorithm>

#include "engine/device/device.h"
#include "engine/io/ignore_case.h"

namespace net {
namespace {

// Removes the separator ";" from a part.
std::string Clean(std::string text) {
  constexpr std::string_view kMarks = " `!#$%&'+,-.^_|~/[]";
  std::erase_if(text, [&](unsigned char c) {
    return !(c < 128 && std::isalnum(c)) && kMarks.find(static_cast<char>(c)) == std::string_view::npos;
  });
  return text;
}

// Extracts the first number with a point, such as "5.10.0"; returns "." if there is none.
std::string Version(std::string_view text) {
  constexpr std::string_view kDigits = "0123456789", kRest = ".0123456789";
  for (auto dot = text.find('.'); dot != text.npos; dot = text.find('.', dot + 1)) {
    const auto begin = text.find_last_not_of(kDigits, dot - 1) + 1;
    const auto end = std::min(text.find_first_not_of(kRest, dot), text.size());
    if (dot > 0 && begin < dot && end > dot + 1) return std::string(text.substr(begin, end - begin));
  }
  return ".";
}

}  // namespace

std::string UserAgent(const engine::Device& device) {
  const std::string description = device.SystemDescription();
  std::string system = description.substr(0, description.find(' '));
  std::ranges::transform(system, system.begin(), engine::LowerAscii);
  return Clean(system) + ';' + Clean(device.Model()) + ';' + Clean(Version(description));
}

}  // namespace net
