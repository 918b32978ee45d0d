// Takes pictures of what cameras see, scales them, and saves them as files:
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

// Captures the screen, or the part in `area`, which has the units of ScreenRect(). Cameras on hidden objects show
// nothing.
RenderTexturePtr TakePicture(const std::vector<Camera*>& cameras, const std::optional<Rect>& area = {});

// Draws the camera's picture over its target, if it has one. Camera::Render() calls this in the client.
void DrawIntoTarget(Camera& camera);

// Uses all processors and returns when it is done.
void Resize(RenderTexture& picture, int width, int height, Scaling scaling);

// Encodes a picture; move it in if it isn't needed any more. Throws if encoding fails.
std::string Encode(RenderTexture picture, PictureFormat format);

// Saves a picture in a folder of the client's files, with the time in its name. None if the picture is empty or the
// folder is missing; failures are logged.
std::optional<std::filesystem::path> SaveScreenshot(const RenderTexture& picture, const std::string& directory,
                                                    std::string_view name, PictureFormat format);

}  // namespace engine
