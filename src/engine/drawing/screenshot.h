// Pictures of what cameras see: taken, made smaller, and kept as files.
//
//   const auto picture = TakePicture({&camera});
//   Resize(*picture, 480, 270, Scaling::Smooth);
//   SaveScreenshot(*picture, "ScreenShot", "shot_", PictureFormat::PNG);

#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/render_texture.h"
#include "engine/values/rect.h"

namespace engine {

class Camera;

enum class PictureFormat { JPG, PNG };
enum class Scaling { Point, Smooth };

// As large as the screen, or as the part of it in `area`, which counts like ScreenRect(). Cameras of hidden objects
// show nothing.
RenderTexturePtr TakePicture(const std::vector<Camera*>& cameras, const std::optional<Rect>& area = {});

// Draws what the camera sees over its target, if it has one. The client's cameras do so on Render().
void DrawIntoTarget(Camera& camera);

// Uses all processors, and takes until it is done.
void Resize(RenderTexture& picture, int width, int height, Scaling scaling);

// The picture as a file of that format; move in one that is no longer needed. Throws when it can't be made.
std::string Encode(RenderTexture picture, PictureFormat format);

// Writes it into a folder among the client's own, with the time in its name. None if there is nothing to write or no
// folder; a failure is logged.
std::optional<std::filesystem::path> SaveScreenshot(const RenderTexture& picture, const std::string& directory,
                                                    std::string_view name, PictureFormat format);

}  // namespace engine
