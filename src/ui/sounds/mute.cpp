#include "ui/sounds/mute.h"

#include <utility>

namespace ui {
namespace {

std::function<rx::Disposable()>& Muting() {
  static std::function<rx::Disposable()> mute;
  return mute;
}

}  // namespace

rx::Guard Mute() { return Muting() ? rx::Guard(Muting()()) : rx::Guard(); }

void UseMute(std::function<rx::Disposable()> mute) { Muting() = std::move(mute); }

}  // namespace ui
