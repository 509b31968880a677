#pragma once

class IKeldraInternalLib;

namespace platform {

// Deletes the result caches that this service made.
void DropResultCaches(const IKeldraInternalLib* maker);

}  // namespace platform
