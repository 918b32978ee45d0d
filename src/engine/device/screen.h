// The screen as the client wants it. Whoever owns the window reads it every frame and brings it about.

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
  ScreenSize display{1920, 1080};         // what the device has
  ScreenSize limit{10000, 10000};         // the client draws no more than that, in the display's shape
  ScreenSize size = display;              // what the client draws
  ScreenArea safeArea{0, 0, 1920, 1080};  // where no notch or corner hides anything
  int targetFrameRate = 60;
  bool maySleep = true;  // dims and locks when the system's settings say so

  void SetDisplay(ScreenSize pixels);
  void SetLimit(ScreenSize pixels);
  // Frees all of it; the window of a device with a notch corrects the safe area afterwards.
  void SetSize(ScreenSize pixels) {
    size = pixels;
    safeArea = {0, 0, static_cast<float>(pixels.width), static_cast<float>(pixels.height)};
  }
};

}  // namespace engine
