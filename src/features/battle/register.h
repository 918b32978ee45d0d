#pragma once

namespace battle {

// Registers the scenes of this area and the classes that its layouts name. Call it once, before the first scene.
void Register();

}  // namespace battle
