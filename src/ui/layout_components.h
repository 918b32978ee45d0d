// The classes of this module that layouts name by "@type".

#pragma once

namespace ui {

// When the client starts. Views that may be shown without it, as in tests, call it themselves.
void RegisterLayoutComponents();

}  // namespace ui
