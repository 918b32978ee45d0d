// An asset in memory, shared by everybody who uses it:
//
//   const engine::TexturePtr icon = loaded->As<engine::Texture>();
//
// Every type that layouts can contain can be an asset: textures, sprites, materials, a feature's own records. A file
// "ExitButton.prefab" contains a layout; it becomes a SceneObject to be copied with Instantiate().

#pragma once

#include <map>
#include <memory>

#include "engine/graphics/image_file.h"
#include "engine/io/asset.h"
#include "engine/io/file_in_use.h"
#include "engine/ui/layout_values.h"

namespace engine {
class SceneObject;
}

namespace assets {

class LoadedAsset {
 public:
  // `file` is that of its bundle; empty for built-in resources.
  LoadedAsset(engine::AssetPointer source, std::filesystem::path file)
      : source(std::move(source)), file(std::move(file)) {}

  const engine::AssetPointer& Source() const { return source; }

  // Converts the asset to a T at the first call. The result is shared and exists as long as there are references to it.
  // Throws FormatError if the content isn't a T.
  template <class T>
  std::shared_ptr<const T> As() {
    if constexpr (std::is_same_v<T, engine::Asset>) {
      return source;
    } else {
      static const char type = 0;
      auto& known = read[&type];
      if (!known) {
        const engine::FileInUse mark(file);
        known = Read<T>();
      }
      return std::static_pointer_cast<const T>(known);
    }
  }

 private:
  template <class T>
  std::shared_ptr<const T> Read() const {
    if constexpr (std::is_same_v<T, engine::SceneObject>) {
      return BuildOriginal();
    } else {
      if constexpr (std::is_same_v<T, engine::Texture>) {
        if (engine::IsImageType(source->type)) return engine::DecodeTexture(source->name, source->content);
      } else if constexpr (std::is_same_v<T, engine::Sprite>) {
        if (engine::IsImageType(source->type)) return engine::Sprite::Of(Read<engine::Texture>());
      }
      std::shared_ptr<const T> value;
      Content().Read(value);
      return value;
    }
  }
  engine::Layout Content() const;
  std::shared_ptr<const engine::SceneObject> BuildOriginal() const;

  engine::AssetPointer source;
  const std::filesystem::path file;
  std::map<const void*, std::shared_ptr<const void>> read;  // by type
};

}  // namespace assets
