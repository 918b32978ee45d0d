// Counts down the seconds in the text of an alert:
//
//   const auto countdown = std::make_shared<AlertDialogCountdown>(Term("Multiplay/QuitCountdown"));
//   const auto dialog = AlertDialog::Builder([=](auto& view) { return countdown->Start(view); })…BuildOnWindow();
//   countdown->OnCompleted([=] { dialog->Close(); });

#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/rx/disposable.h"

namespace ui {

class AlertDialogView;

class AlertDialogCountdown {
 public:
  static constexpr int ServerErrorDurationSeconds = 5;
  static constexpr int DefaultDurationSeconds = 10;
  static constexpr int PartyDurationSeconds = 5;

  using Text = std::function<std::string(int secondsLeft)>;

  // {0} in the format is replaced by the remaining seconds.
  explicit AlertDialogCountdown(std::string format, int seconds = DefaultDurationSeconds);
  explicit AlertDialogCountdown(Text text, int seconds = DefaultDurationSeconds);

  // Starts the countdown, once. Disposing the handle stops it.
  rx::Disposable Start(AlertDialogView& view);
  // Sets the single action that runs at the end of the countdown, or at once if it is over.
  void OnCompleted(std::function<void()> action);

 private:
  struct State {
    Text text;
    int left;
    std::function<void()> onCompleted;
    bool isCompleted = false;

    void Complete();
  };
  std::shared_ptr<State> state;  // the clock may outlive the countdown
};

}  // namespace ui
