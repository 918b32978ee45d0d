/*
 * Reads a resource through a callback and turns format errors into a log entry and false.
 */
#include "figures/data/preset.h"

#include "engine/errors.h"
#include "engine/log.h"

namespace figures {

bool TryReadResource(const std::string& path, const std::function<void(const engine::Layout&)>& read) {
  try {
    const engine::Layout layout = engine::LoadLayout(path);
    // Thrown to share the handler below; exceptions of other types pass through to the caller.
    if (!layout) throw engine::FormatError("There is no such resource.");
    read(layout);
    return true;
  } catch (const engine::FormatError& error) {
    engine::LogError(path + " can't be read and is replaced by its defaults: " + error.what());
    return false;
  }
}

}  // namespace figures
