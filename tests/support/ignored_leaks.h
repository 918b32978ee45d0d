#pragma once

#include <sanitizer/lsan_interface.h>

namespace support {

// LeakSanitizer ignores what this thread allocates meanwhile. For libraries that are unloaded before the check, which
// tests/main.cpp therefore can't name.
#if __has_feature(address_sanitizer)
using IgnoredLeaks = __lsan::ScopedDisabler;
#else
struct [[maybe_unused]] IgnoredLeaks {};
#endif

}  // namespace support
