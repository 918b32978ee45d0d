// Registers this module's components that layouts name in "@type".

#pragma once

namespace ui {

// Called when the client starts. Tests of views that need these components call it, too.
void RegisterLayoutComponents();

}  // namespace ui
