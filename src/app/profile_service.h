// The last times of each kind of work, for whoever asks why it was slow:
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

  // Takes the place of the subject's earlier times.
  static void Keep(ProfileSubject subject, std::string headline, const TimeLogger& times);
  // As a block of code for a chat. Nothing happens if there are no times of that subject.
  static void SendLastLog(ProfileSubject subject, const Reporter& report);
};

}  // namespace app
