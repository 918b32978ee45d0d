// Shows a downloadable picture in a RawImage:
//
//   iconLoad = ui::LoadPicture(*icon, path);   // a SerialDisposable, so the next picture cancels this one

#pragma once

#include "assets/loaders/asset_path.h"
#include "engine/rx/disposable.h"

namespace engine {
class RawImage;
}

namespace ui {

// The image is hidden until the picture is loaded. Disposing the result releases the picture. A failure is logged.
rx::Disposable LoadPicture(engine::RawImage& image, const assets::AssetPath& path);

}  // namespace ui
