// What tells the player how loud sounds and voices are now.

#pragma once

#include <functional>

namespace ui {

enum class TestSound { Se, Voice };

void Play(TestSound sound);
// Whoever has the sounds plays them from now on: "test_se" and "test_voice". Until then it is quiet.
void UseTestSounds(std::function<void(TestSound)> player);

}  // namespace ui
