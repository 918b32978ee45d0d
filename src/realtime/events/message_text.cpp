/*
 * Renders an array's elements for the log, repeating the text around "#" for each element, or
 * joining them with commas if the pattern has no "#".
 */
#include "realtime/events/message_text.h"

namespace realtime {

std::string ArrayText::ToString(std::string_view pattern) const {
  const auto place = pattern.find('#');
  std::string text;
  for (const auto& element : elements) {
    if (place != std::string_view::npos) {
      text.append(pattern.substr(0, place)).append(element).append(pattern.substr(place + 1));
    } else {
      text += (&element == elements.data() ? "" : ",") + element;
    }
  }
  return text;
}

}  // namespace realtime
