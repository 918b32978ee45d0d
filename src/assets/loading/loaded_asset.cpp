/*
 * Turns an asset's text into a layout, or into a scene object that others copy.
 */
#include "assets/loading/loaded_asset.h"

#include <nlohmann/json.hpp>

#include "engine/errors.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_world.h"

namespace assets {

using engine::Layout;
using engine::SceneObject;

Layout LoadedAsset::Content() const {
  try {
    // An asset without a name gets that of its file.
    return Layout::Parse(source->content).Over(Layout::Parse(nlohmann::json({{"name", source->name}}).dump()));
  } catch (const engine::FormatError& problem) {
    // Adds the path, so that the error names the asset.
    throw engine::FormatError(source->path + " can't be read: " + problem.what());
  }
}

std::shared_ptr<const SceneObject> LoadedAsset::BuildOriginal() const {
  const engine::BuildOptions options{&engine::SceneWorld::Current().Shelf(), source->name,
                                     Layout::Parse(source->content)};
  SceneObject& original = engine::Build<SceneObject>(options);
  // The object lives in the scene world, so the pointer destroys it through a weak handle, which
  // is empty if the object is already gone.
  return {&original, [handle = engine::Weak(original)](const SceneObject*) {
            if (handle) handle->Destroy();
          }};
}

}  // namespace assets
