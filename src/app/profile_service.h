// Keeps the latest timings of each kind of work, to report why it was slow:
//
//   ProfileService::SendLastLog(ProfileSubject::SceneTransition, [&chat](const auto& headline, const auto& message) {
//     chat.Post("#client", headline + "\n" + message).Forget();
//   });

#pragma once

#include "app/time_logger.h"

namespace app {

enum class ProfileSubject { SceneTransition = 1, Others };

struct ProfileService {
  using Reporter = std::function<void(const std::string& headline, const std::string& message)>;

  // Replaces the subject's earlier timings.
  static void Keep(ProfileSubject subject, std::string headline, const TimeLogger& times);
  // Reports the timings as a code block for a chat. Does nothing if the subject has none.
  static void SendLastLog(ProfileSubject subject, const Reporter& report);
};

}  // namespace app
