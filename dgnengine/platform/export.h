// Export mark of the platform layer.
#pragma once

#ifdef DGNPLATFORM_BUILD
#define PLATFORM_API __attribute__((visibility("default")))
#else
#define PLATFORM_API
#endif
