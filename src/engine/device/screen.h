// Screen settings that the client wants. The owner of the window reads and applies them each frame.

#pragma once

namespace engine {

struct ScreenSize {
  int width = 0;
  int height = 0;
  bool operator==(const ScreenSize&) const = default;
};

// In pixels, from the lower left corner.
struct ScreenArea {
  float x = 0;
  float y = 0;
  float width = 0;
  float height = 0;
  bool operator==(const ScreenArea&) const = default;
};

struct Screen {
  ScreenSize display{1920, 1080};         // the device's resolution
  ScreenSize limit{10000, 10000};         // the maximum to draw, with the display's aspect ratio
  ScreenSize size = display;              // the resolution that the client draws
  ScreenArea safeArea{0, 0, 1920, 1080};  // the part without notches and rounded corners
  int targetFrameRate = 60;
  bool maySleep = true;  // false keeps the screen from dimming and locking

  void SetDisplay(ScreenSize pixels);
  void SetLimit(ScreenSize pixels);
  // Marks the whole screen as safe; on a device with a notch the window corrects that afterwards.
  void SetSize(ScreenSize pixels) {
    size = pixels;
    safeArea = {0, 0, static_cast<float>(pixels.width), static_cast<float>(pixels.height)};
  }
};

}  // namespace engine
