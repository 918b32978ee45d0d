// Sample sounds for the volume settings.

#pragma once

namespace ui {

enum class TestSound { Se, Voice };

void Play(TestSound sound);

}  // namespace ui
