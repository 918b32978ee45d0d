// Answers the client's error dialogs as a test wants, and records them:
//
//   const auto dialogs = support::FakeErrorDialogs::Use();
//   dialogs->answers = {AlertButton::Negative};          // later dialogs get the positive button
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

struct FakeErrorDialogs : net::ErrorDialogs, std::enable_shared_from_this<FakeErrorDialogs> {
  static std::shared_ptr<FakeErrorDialogs> Use() {
    const auto dialogs = std::make_shared<FakeErrorDialogs>();
    ErrorDialogs::Use(dialogs);
    return dialogs;
  }

  std::deque<std::optional<net::AlertButton>> answers;  // with none, the dialog stays open
  std::vector<std::string> shown;                       // their bodies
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
    const Opened opened(shared_from_this());
    co_await engine::NextFrame();
    if (!answer) co_await engine::Never();
    co_return *answer;
  }
  void SoftReset() override { ++softResets; }
  void Jump(std::string_view scene) override { jumps.emplace_back(scene); }

 private:
  // An open dialog may outlive the test's own reference.
  struct Opened {
    const std::shared_ptr<FakeErrorDialogs> dialogs;
    explicit Opened(std::shared_ptr<FakeErrorDialogs> owner) : dialogs(std::move(owner)) { ++dialogs->open; }
    ~Opened() { --dialogs->open; }
  };
};

}  // namespace support
