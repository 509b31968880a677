// Export mark of the library's classes, and the door through which tests reach private operations.
#pragma once

#ifdef KELDRA_BUILD
#define KELDRA_API __attribute__((visibility("default")))
#else
#define KELDRA_API
#endif

// A class names this as its friend; the test of the class specialises it.
template <class T>
struct KeldraTestAccess;
