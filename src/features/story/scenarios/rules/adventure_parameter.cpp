#include "features/story/scenarios/rules/adventure_parameter.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "puser/player.pb.h"

namespace story {

bool ScenarioParameters::Holds(const std::string& condition) const {
  const bool isNegated = condition.starts_with('!');
  const auto found = values.find(condition.substr(isNegated ? 1 : 0));
  return (found != values.end() && found->second == "true") != isNegated;
}

// Replaces all names in one pass, so that braces in a value, such as a nickname, stay as they are.
std::string ScenarioParameters::Fill(std::string_view text) const {
  constexpr size_t kLongest = 100'000;  // a value that contains itself twice would take gigabytes after 30 repetitions
  std::string filled;
  for (size_t at = 0; at < text.size(); ++at) {
    if (filled.size() > kLongest) throw engine::FormatError("A text is too long with its parameters.");
    const size_t close = text[at] == '{' ? text.find('}', at) : std::string_view::npos;
    const auto found =
        close == std::string_view::npos ? values.end() : values.find(text.substr(at + 1, close - at - 1));
    if (found == values.end()) {
      filled += text[at];
    } else {
      filled += found->second;
      at = close;
    }
  }
  return filled;
}

void AdventureParameter::InjectInitial(ScenarioParameters& parameters) {
  if (const auto player = app::StoredContext::Instance().Get<puser::Player>())
    parameters.SetText("player_name", player->nickname());
}

}  // namespace story
