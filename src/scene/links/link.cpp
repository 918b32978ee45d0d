#include "scene/links/link.h"

#include <ranges>
#include <vector>

namespace scene {
namespace {

std::vector<std::string> Split(const std::string& text, char separator) {
  std::vector<std::string> pieces;
  for (const auto piece : text | std::views::split(separator)) pieces.emplace_back(piece.begin(), piece.end());
  if (pieces.empty()) pieces.emplace_back();
  return pieces;
}

}  // namespace

std::optional<Link> Link::Read(const std::string& text) {
  if (text.empty()) return std::nullopt;
  const auto pieces = Split(text, '#');
  Link link{pieces[0], {}};
  if (pieces.size() != 2) return link;
  link.parameters.emplace();
  for (const auto& pair : Split(pieces[1], '&')) {
    const auto words = Split(pair, '=');
    if (words.size() < 2 || !link.parameters->try_emplace(words[0], words[1]).second) return std::nullopt;
  }
  return link;
}

bool Link::IsAddress(const std::string& text) { return text.starts_with("http://") || text.starts_with("https://"); }

const std::string* Link::Find(std::string_view key) const {
  if (!parameters) return nullptr;
  const auto found = parameters->find(key);
  return found == parameters->end() ? nullptr : &found->second;
}

}  // namespace scene
