/*
 * Fades the logo in and out, then hides the screen. The steps last 0.7 + 1 + 0.7 + 0.3 = 2.7 in
 * all.
 */
#include "scene/boot/splash_screen.h"

#include "engine/scene/scene_object.h"
#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"

namespace scene {

SplashScreen::SplashScreen() = default;

engine::Task<> SplashScreen::Play() {
  Object().SetActive(true);
  const auto fade = [this](float from, float to) {
    return engine::Tween::FromTo(from, to, 0.7,
                                 [this](float alpha) { logo->SetColor(logo->Color().WithAlpha(alpha)); });
  };
  // Transparent from the start, so the logo can't flash up before the first fade.
  logo->SetColor(logo->Color().WithAlpha(0));
  engine::Sequence play;
  play.Append(fade(0, 1)).AppendInterval(1).Append(fade(1, 0)).AppendInterval(0.3);
  play.SetTarget(*this).Play();
  rx::CompositeDisposable skip;
  // Killing the sequence ends the wait below, so a skip also hides the screen.
  skip << button->ObserveClick().Subscribe([play](auto) mutable { play.Kill(); });
  co_await play;
  Object().SetActive(false);
}

}  // namespace scene
