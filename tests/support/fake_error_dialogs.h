// A player who answers the client's error dialogs by a script:
//
//   const auto dialogs = support::FakeErrorDialogs::Use();
//   dialogs->answers = {AlertButton::Negative};          // then the positive button, again and again
//   …
//   EXPECT_THAT(dialogs->shown, ElementsAre("ServerError/BodyNetwork"));

#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/task/waits.h"
#include "net/errors/error_dialogs.h"

namespace support {

struct FakeErrorDialogs : net::ErrorDialogs {
  static std::shared_ptr<FakeErrorDialogs> Use() {
    const auto dialogs = std::make_shared<FakeErrorDialogs>();
    ErrorDialogs::Use(dialogs);
    return dialogs;
  }

  std::deque<std::optional<net::AlertButton>> answers;  // none: stays open
  std::vector<std::string> shown;                       // the bodies
  std::vector<net::Alert> alerts;
  int open = 0;
  int softResets = 0;
  std::vector<std::string> jumps;

  engine::Task<net::AlertButton> Show(net::Alert alert) override {
    shown.push_back(alert.body);
    alerts.push_back(alert);
    std::optional<net::AlertButton> answer = net::AlertButton::Positive;
    if (!answers.empty()) {
      answer = answers.front();
      answers.pop_front();
    }
    const Opened opened(open);
    co_await engine::NextFrame();
    if (!answer) co_await engine::Never();
    co_return *answer;
  }
  void SoftReset() override { ++softResets; }
  void Jump(std::string_view scene) override { jumps.emplace_back(scene); }

 private:
  struct Opened {
    int& open;
    explicit Opened(int& open) : open(++open) {}
    ~Opened() { --open; }
  };
};

}  // namespace support
