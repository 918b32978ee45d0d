// What tells the player how loud sounds and voices are now.

#pragma once

namespace ui {

enum class TestSound { Se, Voice };

void Play(TestSound sound);

}  // namespace ui
